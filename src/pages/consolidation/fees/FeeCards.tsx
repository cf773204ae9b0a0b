/*
 * Draws fee breakdowns as cards of labelled rows, for freight fees and for surcharges. An entry
 * card hands its parcels to the caller through onViewPackageDetail, and a parcel card draws one
 * parcel of such a list. The cards keep no state and accept a missing item, for which the labels
 * remain. Weights arrive in grams and are turned into kilograms by the formatters of feeDetails.
 * Unknown values stay blank on the freight cards, but become "-" on the card of a surcharged
 * parcel.
 */
import { StyleSheet } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { useShortCurrency } from '@/utils/currency'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { useLocaleTextTransfer } from '@/utils/localeText'

import {
  sizesText,
  weightOrDash,
  weightWithUnit,
  type FreightFeeDetail,
  type FreightFeePackage,
  type OverAmountDetail,
  type OverAmountPackage,
} from './feeDetails'

/**
 * A function and not a constant, so the text is looked up at each render and not once when the
 * module loads, when the language may not be set.
 */
const unit = () => $t('text.weightUnit') || 'KG'
/**
 * Callers pass the separator they also give to sizesText, so that the label and the three numbers
 * line up in the same order: length, width, height.
 */
const sizesLabel = (separator: string) =>
  ['text.length', 'text.width', 'text.height'].map((key) => `${$t(key)}(cm)`).join(separator)

function ViewButton({ onPress }: { onPress: () => void }) {
  return (
    <Press onPress={onPress} style={styles.view}>
      <Txt style={styles.viewText}>{$t('actions.view')}</Txt>
    </Press>
  )
}

/** One parcel of a freight fee. */
export function MemberPackageDetailItem({ item }: { item?: FreightFeePackage | null }) {
  // A null item becomes an empty record, so the fields below can be read without checks. A gross
  // weight of 1500 shows as 1.50 with the unit and 0 as 0.00, whereas a volume of 0 is left blank.
  const parcel = item ?? {}
  return (
    <Card>
      <LabelRow label={$t('text.trackingNumber')}>{parcel.firstWaybillNo}</LabelRow>
      <LabelRow label={sizesLabel(' x ')}>{sizesText(parcel, ' x ')}</LabelRow>
      <LabelRow label={`${$t('text.volume')}(cm³)`}>{String(parcel.volume || '')}</LabelRow>
      <LabelRow label={`${$t('text.totalWeight')}（kg）`}>
        {weightWithUnit(parcel.grossWeight, unit())}
      </LabelRow>
      <LabelRow label={`${$t('text.throwWeight')}（kg）`}>
        {weightWithUnit(parcel.throwWeight, unit())}
      </LabelRow>
      <LabelRow label={`${$t('text.calcFeeThrowWeight')}（kg）`}>
        {weightWithUnit(parcel.calcFeeThrowWeight, unit())}
      </LabelRow>
      <LabelRow label={$t('text.throwWeightFormula')}>{parcel.throwWeightFormula}</LabelRow>
    </Card>
  )
}

interface FreightFeeDetailItemProps {
  item?: FreightFeeDetail | null
  onViewPackageDetail: (parcels: FreightFeePackage[]) => void
  /** Translates the texts of the entry. Lists pass a function that loads the translations of all entries together. */
  translate?: (text?: string) => string
}

/** One entry of the freight fee. */
export function FreightFeeDetailItem({
  item,
  onViewPackageDetail,
  translate = getTransfersTextByKey,
}: FreightFeeDetailItemProps) {
  // The currency symbol is the one in use for display. It is put after the fee, and trim removes
  // the space that remains if either of the two is missing.
  const { nowCurrencySymbol } = useShortCurrency()
  // The product name passes through transferLocaleText first and its result through translate. A
  // list that loads translations ahead has to collect the name after that first step, or the
  // lookup is made with another text.
  const { transferLocaleText } = useLocaleTextTransfer()
  const fee = item ?? {}
  // The list comes from parsed data, so its type is not guaranteed at run time. Anything but an
  // array gives an empty text instead of a failing map.
  const waybills = Array.isArray(fee.waybillNoList)
    ? fee.waybillNoList.map(getTransfersTextByKey).join(',')
    : ''
  // May be missing or empty. The view button is drawn for a list with entries only, so the
  // callback does not receive an empty one.
  const parcels = fee.memberPackageList
  return (
    <Card>
      <LabelRow label={$t('text.route')}>{translate(transferLocaleText(fee.productName))}</LabelRow>
      <LabelRow label={$t('orderDetail.shippingFee')}>
        {`${fee.freightFee ?? ''} ${nowCurrencySymbol ?? ''}`.trim()}
      </LabelRow>
      <LabelRow label={$t('text.feeWeight')}>{weightWithUnit(fee.feeWeight, unit())}</LabelRow>
      <LabelRow label={$t('text.package')}>{waybills}</LabelRow>
      <LabelRow label={$t('text.feeCalModeName')}>{translate(fee.feeCalModeName)}</LabelRow>
      <LabelRow label={$t('text.feeCalStrategyName')}>{translate(fee.feeCalStrategyName)}</LabelRow>
      <LabelRow
        label={`${$t('text.totalWeight')} (${unit()})`}
        after={parcels?.length ? <ViewButton onPress={() => onViewPackageDetail(parcels)} /> : null}
      >
        {weightWithUnit(fee.totalWeight, unit())}
      </LabelRow>
      <LabelRow label={$t('text.calcFeeThrowWeight')}>
        {weightWithUnit(fee.calcFeeThrowWeight, unit())}
      </LabelRow>
      <LabelRow label={$t('text.calcFeeBatchNo')}>{fee.calcFeeBatchNo}</LabelRow>
      <LabelRow label={$t('text.payFlag')}>{$t(parseFlag(fee.payFlag) ? 'text.yes' : 'text.no')}</LabelRow>
      <LabelRow label={$t('orderDetail.payOrderNumber')}>{fee.payNo}</LabelRow>
      <LabelRow label={$t('text.payTime')}>{fee.payTime}</LabelRow>
    </Card>
  )
}

interface OverAmountDetailItemProps {
  item?: OverAmountDetail | null
  /**
   * Gets the parcel list of the entry as it is, and is called from the view button alone.
   */
  onViewPackageDetail: (parcels: OverAmountPackage[]) => void
}

/** One entry of a surcharge for heavy, long or difficult parcels. */
export function OverAmountDetailItem({ item, onViewPackageDetail }: OverAmountDetailItemProps) {
  const fee = item ?? {}
  // Without parcels the last row keeps its label but has no button. The product name and fee above
  // it do not depend on this list.
  const parcels = fee.packageItemList
  return (
    <Card>
      <LabelRow label={$t('text.productName', { defaultValue: 'Product Name' })} style={styles.lined}>
        {fee.productName}
      </LabelRow>
      <LabelRow
        label={$t('text.fee', { defaultValue: 'Fee' })}
        style={styles.lined}
      >{`${fee.overAmount ?? ''}¥`}</LabelRow>
      <LabelRow label={$t('text.packageInformation', { defaultValue: 'Package Information' })}>
        {parcels?.length ? <ViewButton onPress={() => onViewPackageDetail(parcels)} /> : null}
      </LabelRow>
    </Card>
  )
}

/** One parcel that caused a surcharge. */
export function OverAmountPackageDetailItem({ item }: { item?: OverAmountPackage | null }) {
  const parcel = item ?? {}
  // One side that is not empty or 0 is enough to show the sizes. With a length of 30 and no other
  // side, the text is "30" followed by two separators with nothing between them. Without this
  // check, a parcel with no sizes would show bare separators.
  const hasSize = parcel.length || parcel.width || parcel.height
  // Here a weight of 0 counts as unknown and gives "-", unlike on the freight parcel card, and
  // 2500 gives "2.50 kg". A surcharge of 0 also becomes "-".
  return (
    <Card>
      <LabelRow label={$t('text.trackingPackageNumber')}>{parcel.waybillNo || '-'}</LabelRow>
      <LabelRow label={sizesLabel(' × ')}>{hasSize ? sizesText(parcel, ' × ') : '-'}</LabelRow>
      <LabelRow label={`${$t('text.trueActualWeight')} (kg)`}>{weightOrDash(parcel.grossWeight)}</LabelRow>
      <LabelRow label={`${$t('text.throwWeight')} (kg)`}>{weightOrDash(parcel.throwWeight)}</LabelRow>
      <LabelRow label={$t('text.throwWeightFormula')}>{parcel.throwWeightFormula || '-'}</LabelRow>
      <LabelRow label={$t('text.fee')}>{String(parcel.overAmount || '-')}</LabelRow>
    </Card>
  )
}

/**
 * The lines separate the first two rows of a surcharge entry, and the last row goes without one.
 */
const styles = StyleSheet.create({
  lined: { borderBottomWidth: 1, borderColor: colors.line },
  view: {
    paddingHorizontal: space.m,
    paddingVertical: tpx(4),
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  viewText: { ...type.caption, color: colors.accent },
})
