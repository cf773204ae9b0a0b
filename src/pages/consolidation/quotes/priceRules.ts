import { parseList } from '@/base/json'
import { $t } from '@/i18n/language'

/** One weight band of a route's price list, in kilograms. */
export interface PriceRule {
  minWeight?: number | string
  /** Upper limit. `undefined`, `null` and 0 mean no limit. */
  maxWeight?: number | string | null
  priceType?: number | string
  price?: number | string
  childRule?: PriceRule[] | null
}

const priceTexts: Record<string, string> = {
  0: 'common.unit.kgPrice',
  1: 'common.unit.onePrice',
  2: 'common.unit.per0_1kg',
  3: 'common.unit.per0_5kg',
  99: 'common.unit.orgPrice',
}

const withChildren = (rules: PriceRule[]): PriceRule[] =>
  rules.flatMap((rule) => [rule, ...withChildren(rule.childRule ?? [])])

function intervalText({ minWeight, maxWeight }: PriceRule) {
  if (Number(maxWeight)) return `[${minWeight}-${maxWeight}kg)`
  return $t('common.unit.moreThanOrEqualTo{field}kg', { field: minWeight }) || `≥${minWeight}kg`
}

function priceText({ childRule, priceType, price }: PriceRule, unit: string) {
  if (childRule?.length) return '↓'
  const key = priceTexts[String(priceType)]
  return key ? $t(key, { field: price ?? '', unit }) : ''
}

/** The rows of a price list. Nested weight bands follow their parent. */
export const priceRows = (text: string | null | undefined, unit: string) =>
  withChildren(parseList<PriceRule>(text)).map((rule) => ({
    interval: intervalText(rule),
    price: priceText(rule, unit),
  }))
