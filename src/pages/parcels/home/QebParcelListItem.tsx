/*
 * Draws one parcel as a card with a selection circle, its number and state, a collapsible block of
 * details and action buttons. Whether it is selected comes from the parent, and the card reports
 * taps through callbacks; its own state is the expanded flag and the progress of photos and
 * cancellation. Being in storage decides whether the parcel can be selected and whether its
 * warehouse is shown, while the forecast status decides whether it can be deleted. A deletion
 * passes through an alert, then the request, then a callback for success or failure.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { notifyListsChanged } from '@/utils/notifyListsChanged'

import { cancelForecast } from '../goodsLines/declaration'
import { forecast, isInStorage, openParcelDetail, type FormattedPackage } from '../model'
import { CopyNumber, Fact, numberOf, ParcelFacts, noValue, warehouseOf } from './ParcelFacts'
import { PillButton } from './PillButton'
import { useStoragePhotos } from './useStoragePhotos'

interface QebParcelListItemProps {
  itemData: FormattedPackage
  /**
   * Controlled by the parent. A tap does not change it here.
   */
  checked: boolean
  /**
   * `checked` is the value before the tap, so true asks the parent to remove the parcel from the
   * selection.
   */
  onRadioClick: (checked: boolean, parcel: FormattedPackage) => void
  onEditItem: (parcel: FormattedPackage) => void
  /**
   * Receives a copy of the parcel with the status "CANCEL" and a matching state name. The object
   * in `itemData` stays unchanged.
   */
  onCancelSuccess: (parcel: FormattedPackage) => void
  /**
   * Called after a failed cancellation: the parcel may have arrived, or its forecast may have been deleted elsewhere.
   */
  onCancelFailed: () => void
}

/**
 * The forecast and storage states have fixed texts. Other states use the name that came with the
 * parcel, where an empty `packageStatusName` gives way to `stateName`.
 */
const stateOf = (parcel: FormattedPackage) => {
  // The strict comparison needs a string, so a status that arrives as a number is converted first.
  if (String(parcel.packageStatus) === forecast) return $t('text.notInStorage')
  if (isInStorage(parcel)) return $t('text.inStorage')
  return getTransfersTextByKey(parcel.packageStatusName || parcel.stateName)
}

export function QebParcelListItem(props: QebParcelListItemProps) {
  const { itemData: parcel, checked, onRadioClick, onEditItem } = props
  const [expanded, setExpanded] = useState(false)
  const [isLoadingPhotos, openPhotos] = useStoragePhotos(parcel)
  const [isCancelling, confirmCancel] = useCancelling(props)
  const stored = isInStorage(parcel)
  // Also names the checkbox for screen readers. If it is empty, the card shows `noValue` in its
  // place.
  const number = numberOf(parcel)
  // A non-empty `tailWaybillNo` means the last leg. If it is missing or empty, the optional length
  // is undefined or 0, and the first leg is shown.
  const leg = $t(parcel.tailWaybillNo?.length ? 'text.lastLeg' : 'text.firstLeg')

  // The circle of a parcel outside storage is dimmed but not disabled, so a tap still reaches the
  // handler, which explains that the parcel cannot be selected.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Press
          role="checkbox"
          aria-checked={checked}
          label={number}
          onPress={() =>
            stored ? onRadioClick(checked, parcel) : showToast($t('text.cannotSelectCurrentPackage'))
          }
          style={styles.circleArea}
        >
          <View style={!stored && styles.circleOff}>
            <CheckCircle isSelected={checked} />
          </View>
        </Press>
        <View style={styles.numberArea}>
          <Txt style={styles.leg}>{`${leg}${$t('text.waybill')}`}</Txt>
          <View style={styles.numberLine}>
            <Txt numberOfLines={1} style={styles.number}>
              {number || noValue}
            </Txt>
            <CopyNumber parcel={parcel} />
          </View>
        </View>
        <Txt style={[type.strong, stored && styles.stored]}>{stateOf(parcel)}</Txt>
      </View>

      <ParcelFacts
        parcel={parcel}
        warehouse={stored ? warehouseOf(parcel) : noValue}
        isWarehouseBlue={stored}
      >
        {expanded ? <Details parcel={parcel} /> : null}
        {parcel.ibReceiptTime ? (
          <Fact wide label={$t('text.daysToWarehouse')}>
            {parcel.ibReceiptTime}
          </Fact>
        ) : null}
      </ParcelFacts>
      {expanded ? (
        <View style={styles.detailLine}>
          <Txt style={styles.leg}>{$t('text.packageDetails')}</Txt>
          <Press small role="link" onPress={() => openParcelDetail(parcel)}>
            <Txt style={styles.link}>{$t('text.clickToView')}</Txt>
          </Press>
        </View>
      ) : null}

      <View style={styles.actions}>
        <PillButton
          text={$t(expanded ? 'text.collapse' : 'text.expand')}
          onPress={() => setExpanded(!expanded)}
        />
        <PillButton text={$t('text.image')} busy={isLoadingPhotos} onPress={openPhotos} />
        <PillButton text={$t('text.modify')} onPress={() => onEditItem(parcel)} />
        {String(parcel.packageStatus) === forecast ? (
          <PillButton danger text={$t('text.delete')} busy={isCancelling} onPress={confirmCancel} />
        ) : null}
      </View>
    </View>
  )
}

/**
 * Mounted only while the card is expanded.
 */
function Details({ parcel }: { parcel: FormattedPackage }) {
  const { totalItemQty, itemPrice, totalAmount, length, width, height, remark } = parcel
  // Pairs of label and value that are joined into one text. `??` replaces only null and undefined,
  // so a quantity of 0 is shown as 0 and not as `noValue`.
  const goods = [
    [$t('text.quantity'), totalItemQty],
    [$t('text.unitPrice'), itemPrice],
    [$t('text.totalPrice'), totalAmount],
  ]
  // Sizes that are missing or 0 are printed as 0, so a length of 30, no width and a height of 10
  // give "(30*0*10)cm".
  return (
    <>
      <Fact wide lines={3} label={$t('text.cargoInfo')}>
        {goods.map(([label, value]) => `${label}:${value ?? noValue}`).join(' ')}
      </Fact>
      <Fact wide label={$t('text.volume')}>
        {`(${[length, width, height].map((size) => size || '0').join('*')})cm`}
      </Fact>
      <Fact wide lines={5} label={$t('text.storageRemark')}>
        {getTransfersTextByKey(remark) || noValue}
      </Fact>
    </>
  )
}

/**
 * Returns a busy flag and a function that opens the confirmation. Nothing is sent until the member
 * confirms.
 */
function useCancelling({ itemData: parcel, onCancelSuccess, onCancelFailed }: QebParcelListItemProps) {
  // The flag covers the request alone. It is not set while the alert is open, because `run` wraps
  // only `cancel`.
  const [busy, run] = useBusy()
  // A reply with data reports success and returns. A reply without data and a thrown error both
  // show a message and then fall through to `onCancelFailed` at the end.
  const cancel = async () => {
    // `finally` notifies the lists after a failed request too, and passes the error on to the
    // `catch` below.
    try {
      // The home screen may contain another list with this forecast.
      const reply = await cancelForecast(parcel.id).finally(notifyListsChanged)
      if (reply.data) {
        const stateName = $t('text.cancelForecast')
        // The spread comes first, so the new status and state name override those of the parcel.
        onCancelSuccess({ ...parcel, packageStatus: 'CANCEL', stateName })
        return showToast(stateName)
      }
      showError(reply, 'cart.deleteFailed')
    } catch (error) {
      showError(error)
    }
    onCancelFailed()
  }
  // The promise can be ignored in the button's handler, since `cancel` handles a failed request
  // itself.
  const confirm = () =>
    showAlert($t('text.prompt'), $t('text.confirmCancelForecast'), [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.sure'), onPress: () => void run(cancel) },
    ])
  // Without `as const` the result would be an array type, and both elements would have the union
  // of the two types.
  return [busy, confirm] as const
}

/**
 * The circle's press area has the full touch target size. Its negative margins let it reach into
 * the card's padding, so the larger area does not push the number aside as much.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  circleArea: {
    width: touchTarget,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    margin: -space.m,
    marginRight: -space.s,
  },
  circleOff: { opacity: 0.4 },
  numberArea: { flex: 1 },
  leg: { fontSize: tpx(11), lineHeight: tpx(16), color: colors.textFaint },
  numberLine: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  number: { ...type.strong, flexShrink: 1 },
  stored: { color: '#FF9800' },
  detailLine: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  link: { ...type.body, color: '#4aa4f8' },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
})
