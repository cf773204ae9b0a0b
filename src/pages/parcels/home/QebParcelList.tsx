/*
 * Draws a searchable parcel list with a warehouse filter, status tabs and a bar that sums up the
 * selected parcels. One call of `useHomeParcels` holds the state, and its result is handed whole
 * to the header, the summary and the rows, so they share one selection object. Taps travel back
 * through that result: a row calls `pick`, the summary calls `pickAll`, and the header calls
 * `consolidate`. The edit form is opened by storing a parcel id, and closing it loads the list
 * again.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { addition, division, formatDecimal } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { LiveRegion } from '@/components/LiveRegion'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { shoppingUrl } from '@/config/site'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { useAppSelector } from '@/store/hooks'
import { urlToPage } from '@/utils/linkAction'

import { DeclarationEditItemFormComp } from '../goodsLines/DeclarationEditItemFormComp'
import { splitFormatNumber, type FormattedPackage } from '../model'
import { ParcelSearch } from '../ParcelSearch'
import { useIsPicked, usePicked } from '../list/selection'
import { HomeRows } from './HomeRows'
import { homeTabOptions } from './homeTabs'
import { PillButton } from './PillButton'
import { QebParcelListItem } from './QebParcelListItem'
import { QebWrap } from './QebWrap'
import { useHomeParcels, type HomeParcels } from './useHomeParcels'

/** Parcel list on the shop's home screen. Members can search it and select parcels for a shipping order. */
export default function QebParcelList() {
  // Serves as the key of `Parcels`, so a change of member remounts it. Tab, filters, rows and
  // selection then start afresh, and nothing of the previous member stays on screen.
  const memberId = useAppSelector((state) => state.user.id)
  return (
    <QebWrap nologinText={$t('text.loginToQueryCollectionInfo')}>
      <Parcels key={memberId} />
    </QebWrap>
  )
}

/**
 * `QebWrap` renders this only once there is a member id, so the requests that `useHomeParcels`
 * starts on mounting are not sent for visitors.
 */
function Parcels() {
  const parcels = useHomeParcels()
  // Id of the parcel in the edit form. The form is visible as long as this is set.
  const [editedId, setEditedId] = useState<Id>()
  const { counts, list, reload, setTab, tab } = parcels
  // Takes no result from the form, so the list is loaded again whether or not something was saved.
  // `reload` also empties the selection.
  const closeEditor = () => {
    setEditedId(undefined)
    reload()
  }
  // A retry uses `refresh`, which keeps the selection, while closing the form or cancelling a
  // forecast uses `reload`, which starts over at the first page.
  return (
    <View style={styles.widget}>
      <View style={styles.panel}>
        <Header parcels={parcels} />
        <Summary parcels={parcels} />
        <BarTab
          type="line"
          activeColor={colors.accent}
          defaultColor={colors.textSoft}
          options={homeTabOptions(counts)}
          current={tab}
          onCurrentChange={setTab}
        />
      </View>
      <HomeRows
        list={list}
        onRetry={parcels.refresh}
        renderRow={(parcel) => <Row parcel={parcel} parcels={parcels} onEdit={setEditedId} />}
        emptyAction={
          <PillButton
            large
            text={$t('text.goShopping')}
            onPress={() => urlToPage({ type: 'appPage', value: shoppingUrl })}
          />
        }
      />
      <DeclarationEditItemFormComp visible={Boolean(editedId)} id={editedId} onClose={closeEditor} />
    </View>
  )
}

/**
 * Until the warehouses have loaded, or if none matches the filter, the filter shows the text for
 * all warehouses.
 */
function Header({ parcels }: { parcels: HomeParcels }) {
  // `chooseWarehouse` is undefined while an earlier tap is still being handled. This disables the
  // filter, so a second sheet cannot be requested meanwhile.
  const { chooseWarehouse, consolidate, search, selection, warehouse } = parcels
  // With nothing selected the submit button is disabled, so `consolidate` is not called from here
  // for an empty selection.
  const isEmpty = !Object.keys(usePicked(selection).parcels).length
  return (
    <>
      <View style={styles.line}>
        <Press disabled={!chooseWarehouse} onPress={chooseWarehouse} style={styles.warehouse}>
          <Picture
            source={loadImage('warehouse')}
            fit="contain"
            tint={colors.textSoft}
            style={styles.smallIcon}
          />
          <Txt numberOfLines={1} style={styles.warehouseText}>
            {warehouse?.label ?? $t('text.allWarehouses')}
          </Txt>
          <Picture
            source={loadImage('arrowDown')}
            fit="contain"
            tint={colors.textSoft}
            style={styles.arrow}
          />
        </Press>
        <PrimaryButton
          text={$t('text.initiateCollection')}
          disabled={isEmpty}
          onPress={consolidate}
          style={styles.submit}
        />
      </View>
      <ParcelSearch placeholder={$t('text.pleaseEnterDomesticTrackingNumber')} onSearch={search} />
    </>
  )
}

/**
 * Count and weight come from the selection itself and not from the loaded rows.
 */
function Summary({ parcels: { pickAll, selection } }: { parcels: HomeParcels }) {
  const { parcels, all } = usePicked(selection)
  const picked = Object.values(parcels)
  // A gross weight that is missing or not numeric counts as 0, because `Number` gives NaN and `||
  // 0` replaces it. Without this, one such parcel would spoil the whole sum. Weights of 1500,
  // undefined and 500 add up to 2000.
  const grams = picked.reduce((sum, { grossWeight }) => addition(sum, Number(grossWeight) || 0), 0)
  // Converts grams to kilograms and splits the text, so that the whole part can have its own
  // style. 2000 g reads "2.00KG", since "00" fills in when there are no decimals.
  const [whole, decimals] = splitFormatNumber(formatDecimal(division(grams, 1000)))
  return (
    <View style={styles.summary}>
      <Press role="checkbox" aria-checked={all} onPress={() => void pickAll()} style={styles.all}>
        <CheckCircle isSelected={all} />
        <Txt>{$t('text.selectAll')}</Txt>
      </Press>
      <LiveRegion style={styles.sums}>
        <Txt style={styles.sum}>
          {`${$t('text.selectedItems', { field: String(picked.length) })} ${$t('text.totalWeight')} `}
          <Txt style={styles.whole}>{whole}</Txt>
          {`.${decimals || '00'}KG`}
        </Txt>
        <Txt style={styles.tip}>{$t('text.submitCollectionNotifyAfterPacking')}</Txt>
      </LiveRegion>
    </View>
  )
}

interface RowProps {
  parcel: FormattedPackage
  /**
   * The shared state of the whole list, from which the row takes its selection and callbacks.
   */
  parcels: HomeParcels
  onEdit: (id: Id) => void
}

/**
 * Connects one parcel to the shared state. Both outcomes of a cancellation load the list again:
 * after a success the row is outdated, and after a failure it may be. This also drops the other
 * selected parcels.
 */
function Row({ parcel, parcels, onEdit }: RowProps) {
  const checked = useIsPicked(parcels.selection, parcel)
  return (
    <QebParcelListItem
      itemData={parcel}
      checked={checked}
      onRadioClick={parcels.pick}
      onEditItem={({ id }) => onEdit(id)}
      onCancelSuccess={parcels.reload}
      onCancelFailed={parcels.reload}
    />
  )
}

/**
 * The panel has no bottom padding, so the tab bar sits on its lower edge.
 */
const styles = StyleSheet.create({
  widget: { gap: space.m, padding: space.m },
  panel: {
    gap: space.s,
    padding: space.m,
    paddingBottom: 0,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  warehouse: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: touchTarget,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  warehouseText: { ...type.body, flex: 1 },
  smallIcon: { width: tpx(14), height: tpx(14) },
  arrow: { width: tpx(10), height: tpx(10) },
  submit: { paddingHorizontal: space.l },
  summary: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  all: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  sums: { flex: 1, alignItems: 'flex-end' },
  sum: { ...type.caption, textAlign: 'right', color: colors.textSoft },
  whole: { ...type.subtitle, color: colors.accent },
  tip: { fontSize: tpx(11), lineHeight: tpx(15), textAlign: 'right', color: colors.textFaint },
})
