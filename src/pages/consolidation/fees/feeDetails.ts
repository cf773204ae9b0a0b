import { parseList, parseRecord, withoutNulls } from '@/base/json'

type Amount = number | string | null

/** One parcel of a freight fee. Weights are in grams, lengths in centimetres. */
export interface FreightFeePackage {
  firstWaybillNo?: string
  length?: Amount
  width?: Amount
  height?: Amount
  volume?: Amount
  grossWeight?: Amount
  throwWeight?: Amount
  calcFeeThrowWeight?: Amount
  throwWeightFormula?: string
}

/** One entry of the freight fee. */
export interface FreightFeeDetail {
  productName?: string
  freightFee?: Amount
  feeWeight?: Amount
  waybillNoList?: string[]
  feeCalModeName?: string
  feeCalStrategyName?: string
  totalWeight?: Amount
  memberPackageList?: FreightFeePackage[]
  calcFeeThrowWeight?: Amount
  calcFeeBatchNo?: string
  payFlag?: unknown
  payNo?: string
  payTime?: string
}

/** One parcel that is too heavy, too long or made of difficult material. */
export interface OverAmountPackage {
  waybillNo?: string
  length?: Amount
  width?: Amount
  height?: Amount
  grossWeight?: Amount
  throwWeight?: Amount
  throwWeightFormula?: string
  overAmount?: Amount
}

export interface OverAmountDetail {
  productName?: string
  overAmount?: Amount
  packageItemList?: OverAmountPackage[]
}

export const parseFreightFees = (text?: string | null) => parseList<FreightFeeDetail>(text, withoutNulls)

export function parseOverAmounts(text?: string | null): OverAmountDetail[] {
  const list = parseRecord<{ detailList: OverAmountDetail[] }>(text, withoutNulls)?.detailList
  return Array.isArray(list) ? list : []
}

const toKilograms = (grams: Amount | undefined) => {
  const number = grams === null || grams === '' || grams === undefined ? NaN : Number(grams)
  return Number.isNaN(number) ? undefined : (number / 1000).toFixed(2)
}

/** Formats a weight in kilograms. Empty string if the weight is unknown, but not if it is 0. */
export function weightWithUnit(grams: Amount | undefined, unit: string): string {
  const kilograms = toKilograms(grams)
  return kilograms === undefined ? '' : `${kilograms} ${unit}`
}

/** Formats a weight in kilograms. Returns "-" if the weight is unknown or 0. */
export function weightOrDash(grams: Amount | undefined): string {
  const kilograms = toKilograms(grams)
  return kilograms === undefined || Number(grams) === 0 ? '-' : `${kilograms} kg`
}

export const sizesText = (sizes: { length?: Amount; width?: Amount; height?: Amount }, separator: string) =>
  [sizes.length, sizes.width, sizes.height].map((size) => size ?? '').join(separator)
