import { Decimal } from 'decimal.js'

// Amounts are computed exactly in decimal and handed back as ordinary numbers: 0.1 + 0.2 is 0.3.

export type Amount = number | string | null | undefined

const isEmpty = (value: unknown): value is null | undefined | '' =>
  value === null || value === undefined || value === ''
const toDecimal = (value: Amount) => new Decimal(isEmpty(value) ? 0 : value)
// Adding 0 turns "-0" into 0.
const toNumber = (value: Decimal) => value.toNumber() + 0

export const addition = (a: Amount, b: Amount) => toNumber(toDecimal(a).plus(toDecimal(b)))
export const subtraction = (a: Amount, b: Amount) => toNumber(toDecimal(a).minus(toDecimal(b)))
export const multiplication = (a: Amount, b: Amount) => toNumber(toDecimal(a).times(toDecimal(b)))

/** Without a divisor the result is a blank, which screens show as it is. */
export const division = (dividend: Amount, divisor: Amount): number | ' ' =>
  divisor ? toNumber(toDecimal(dividend).div(divisor)) : ' '

export const isFinite = (value: number | string) => new Decimal(value).isFinite()

/** Rounded, halves away from zero, and written without trailing zeros. */
export const formatDecimal = (value: Amount, decimals = 2) =>
  toDecimal(value).toDecimalPlaces(decimals).toString()

export const formatDecimalToNumber = (value: Amount, decimals = 2) =>
  toNumber(toDecimal(value).toDecimalPlaces(decimals))

export const removeTrailingZeros = (value: Amount) => toDecimal(value).toString()

const thousands = /^[^\d.]*[1-9]\d*([,、'’\s])\d{3}(\1\d{3})*(?!\d)/

/**
 * A typed number as computers write it. Members write １２, 12,5, 1,000 and 1 000; with a decimal comma, 1,250 is one and
 * a quarter.
 */
export function plainNumber(typed: string, hasDecimalComma = false): string {
  const text = typed.normalize('NFKC')
  return (hasDecimalComma ? text.replace(/\.(?=\d{3}.*,)/g, '') : text)
    .replace(thousands, (parted, mark) =>
      hasDecimalComma && mark === ',' ? parted : parted.replaceAll(mark, ''),
    )
    .replaceAll(',', '.')
}

/** Reads an amount that a member typed: digits with at most one point, nothing else. */
export function parseAmount(text: string | null | undefined): number | undefined {
  const typed = plainNumber(text ?? '').trim()
  if (!/^(\d+\.?\d*|\.\d+)$/.test(typed)) return undefined
  const amount = Number(typed)
  return Number.isFinite(amount) ? amount : undefined
}

/** What makes another number of the one before it: 1万 is not 1. */
const multiples = /\d\s*([%十百千万萬亿億]|[kw](?![a-z]))/i

/** The amount of a number field, whatever stands around it. What stands between digits makes it none: 3-4 is not 34. */
export function limitDecimal(text: string | null | undefined): number | undefined {
  const typed = plainNumber(text ?? '')
  return multiples.test(typed) ? undefined : parseAmount(typed.replace(/^[^\d.]+|[^\d.]+$/g, ''))
}

/** What a number field shows once the member has left it: the number, or else what he typed, for him to correct. */
export const normalizeNumber = (typed: string) => String(limitDecimal(typed) ?? typed.trim())

/**
 * Grams as kilograms with two decimals, without a unit. `whenEmpty` stands for a missing or unreadable weight
 * and for 0, unless 0 has a text of its own. For the exact quotient use `division(grams, 1000)`.
 */
export function formatKg(grams: Amount, whenEmpty: string, whenZero = whenEmpty): string {
  const weight = isEmpty(grams) ? NaN : Number(grams)
  if (!Number.isFinite(weight)) return whenEmpty
  return weight === 0 ? whenZero : new Decimal(weight).div(1000).toFixed(2)
}

/** An amount as the back end gives it. Nothing to pay is an amount, too. */
export const amountOr = (amount: Amount, whenEmpty: string) => (isEmpty(amount) ? whenEmpty : String(amount))

/** Stands between an amount and its display; amounts in a chosen currency come from the currency functions. */
export const getCurrencyNum = <Value>(amount: Value) => amount
export const getCurrencySymbol = () => '¥'
