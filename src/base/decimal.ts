import { Decimal } from 'decimal.js'

// Calculates in decimal, so that 0.1 + 0.2 is 0.3. The results are ordinary numbers.

export type Amount = number | string | null | undefined

const isEmpty = (value: unknown): value is null | undefined | '' =>
  value === null || value === undefined || value === ''
const toDecimal = (value: Amount) => new Decimal(isEmpty(value) ? 0 : value)
// `+ 0` turns -0 into 0.
const toNumber = (value: Decimal) => value.toNumber() + 0

export const addition = (a: Amount, b: Amount) => toNumber(toDecimal(a).plus(toDecimal(b)))
export const subtraction = (a: Amount, b: Amount) => toNumber(toDecimal(a).minus(toDecimal(b)))
export const multiplication = (a: Amount, b: Amount) => toNumber(toDecimal(a).times(toDecimal(b)))

/**
 * Returns a space if the divisor is missing or the number 0, since screens show the result without a check. The string
 * "0" gives `Infinity`.
 */
export const division = (dividend: Amount, divisor: Amount): number | ' ' =>
  divisor ? toNumber(toDecimal(dividend).div(divisor)) : ' '

export const isFinite = (value: number | string) => new Decimal(value).isFinite()

/** Rounds half away from zero, and removes trailing zeros. */
export const formatDecimal = (value: Amount, decimals = 2) =>
  toDecimal(value).toDecimalPlaces(decimals).toString()

export const formatDecimalToNumber = (value: Amount, decimals = 2) =>
  toNumber(toDecimal(value).toDecimalPlaces(decimals))

export const removeTrailingZeros = (value: Amount) => toDecimal(value).toString()

const thousands = /^[^\d.]*[1-9]\d*([,、'’\s])\d{3}(\1\d{3})*(?!\d)/

/**
 * Normalises an entered number to digits and a decimal point: members also enter １２, 12,5, 1,000 and 1 000. With
 * `hasDecimalComma`, 1,250 means 1.25.
 */
export function normalizeNumberInput(typed: string, hasDecimalComma = false): string {
  const text = typed.normalize('NFKC')
  return (hasDecimalComma ? text.replace(/\.(?=\d{3}.*,)/g, '') : text)
    .replace(thousands, (digits, separator) =>
      hasDecimalComma && separator === ',' ? digits : digits.replaceAll(separator, ''),
    )
    .replaceAll(',', '.')
}

/** Parses an amount that a member entered. Returns `undefined` if there is any other text. */
export function parseAmount(text: string | null | undefined): number | undefined {
  const typed = normalizeNumberInput(text ?? '').trim()
  if (!/^(\d+\.?\d*|\.\d+)$/.test(typed)) return undefined
  const amount = Number(typed)
  return Number.isFinite(amount) ? amount : undefined
}

/** Characters that change the value of the number before them: 1万 is 10,000, not 1. */
const valueSuffix = /\d\s*([%十百千万萬亿億]|[kw](?![a-z]))/i

/**
 * Parses a number field, ignoring text before and after the number. Returns `undefined` if there is text between
 * digits: 3-4 is not 34.
 */
export function limitDecimal(text: string | null | undefined): number | undefined {
  const typed = normalizeNumberInput(text ?? '')
  return valueSuffix.test(typed) ? undefined : parseAmount(typed.replace(/^[^\d.]+|[^\d.]+$/g, ''))
}

/** Formats a number field after editing. Invalid input stays, so that the member can correct it. */
export const normalizeNumber = (typed: string) => String(limitDecimal(typed) ?? typed.trim())

/**
 * Formats grams as kilograms with two decimals, without a unit. Returns `whenEmpty` for missing or invalid weights, and
 * `whenZero` for 0. For the exact quotient, use `division(grams, 1000)`.
 */
export function formatKg(grams: Amount, whenEmpty: string, whenZero = whenEmpty): string {
  const weight = isEmpty(grams) ? NaN : Number(grams)
  if (!Number.isFinite(weight)) return whenEmpty
  return weight === 0 ? whenZero : new Decimal(weight).div(1000).toFixed(2)
}

/** Formats an amount from the back end. Returns `whenEmpty` if the amount is missing, but not if it is 0. */
export const amountOr = (amount: Amount, whenEmpty: string) => (isEmpty(amount) ? whenEmpty : String(amount))

/** For tenants' code only: returns the amount unchanged. To convert amounts, use `currencyMath.ts`. */
export const getCurrencyNum = <Value>(amount: Value) => amount
export const getCurrencySymbol = () => '¥'
