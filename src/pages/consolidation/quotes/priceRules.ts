import { parseList, withoutNulls } from '@/base/json'
import { $t } from '@/i18n/language'

/** One weight band of a route's price list, in kilograms. */
export interface PriceRule {
  minWeight?: number | string
  /** Upper limit. `undefined` and 0 mean no limit. */
  maxWeight?: number | string
  priceType?: number | string
  price?: number | string
  childRule?: PriceRule[] | ''
}

const priceTexts: Record<string, string> = {
  0: 'common.unit.kgPrice',
  1: 'common.unit.onePrice',
  2: 'common.unit.per0_1kg',
  3: 'common.unit.per0_5kg',
  99: 'common.unit.orgPrice',
}

const childrenOf = ({ childRule }: PriceRule) => (Array.isArray(childRule) ? childRule : [])

const withChildren = (rules: PriceRule[]): PriceRule[] =>
  rules.flatMap((rule) => [rule, ...withChildren(childrenOf(rule))])

function intervalText({ minWeight, maxWeight }: PriceRule) {
  const from = minWeight || 0
  if (Number(maxWeight)) return `[${from}-${maxWeight}kg)`
  return $t('common.unit.moreThanOrEqualTo{field}kg', { field: from }) || `≥${from}kg`
}

function priceText(rule: PriceRule, unit: string) {
  if (childrenOf(rule).length) return '↓'
  const { priceType, price } = rule
  const key = priceTexts[String(priceType)]
  return key ? $t(key, { field: price ?? '', unit }) : ''
}

/** The rows of a price list. Nested weight bands follow their parent. */
export const priceRows = (text: string | null | undefined, unit: string) =>
  withChildren(parseList<PriceRule>(text, withoutNulls)).map((rule) => ({
    interval: intervalText(rule),
    price: priceText(rule, unit),
  }))
