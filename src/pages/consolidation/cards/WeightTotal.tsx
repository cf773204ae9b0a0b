import { formatKg } from '@/base/decimal'
import { LabelRow } from '@/components/rows/LabelRow'
import { $t } from '@/i18n/language'
import type { Amount } from '@/services/mainApi/types'

interface WeightTotalProps {
  loadingFeeWeight: boolean
  /** In grams. */
  feeWeight?: Amount
  /** In kilograms. */
  totalpagesWeightText: string
}

/** The weight of the parcels, and the weight that is charged. */
export function WeightTotal({ loadingFeeWeight, feeWeight, totalpagesWeightText }: WeightTotalProps) {
  const charged = loadingFeeWeight ? '--.--' : formatKg(feeWeight, totalpagesWeightText)
  return (
    <>
      <LabelRow label={$t('text.inboundWeight')}>{`${totalpagesWeightText} KG`}</LabelRow>
      <LabelRow label={$t('text.feeWeight')}>{`${charged} KG`}</LabelRow>
    </>
  )
}
