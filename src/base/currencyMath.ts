import { type Amount, division, formatDecimalToNumber, multiplication } from './decimal'

// The back end sends amounts in yuan (CNY). Nearly all exchange rates of a shop are from CNY.

export interface CurrencyRate {
  fromCurrencyCode: string
  toCurrencyCode: string
  /** Price of one unit of `fromCurrencyCode` in `toCurrencyCode`. */
  exchangeRate: number | string
}

export const currencySymbolMap: Record<string, string | undefined> = {
  USD: 'US$',
  TWD: 'NT$',
  CNY: '¥',
  EUR: '€',
  GBP: '£',
  JPY: 'JP¥',
  HKD: 'HK$',
  KRW: '₩',
  SGD: 'S$',
}

/** Returns the symbol of a currency, or its code if there is none. */
export const symbolOfCurrency = (code: string) => currencySymbolMap[code] ?? code

// Parses amounts such as "12.5元" up to the end of the number. Returns 0 for anything that isn't a number.
function readAmount(amount: Amount): number {
  const value = typeof amount === 'string' ? parseFloat(amount) : amount
  return typeof value === 'number' && !Number.isNaN(value) ? value : 0
}

/** Returns the shop's exchange rate, or 0 if it is missing or invalid. */
function listedRate(from: string, to: string, rates: CurrencyRate[]): number {
  const entry = rates.find((rate) => rate.fromCurrencyCode === from && rate.toCurrencyCode === to)
  const rate = Number(entry?.exchangeRate)
  return rate > 0 && rate < Infinity ? rate : 0
}

/** Returns the exchange rate as a fraction, so that only the converted amount is rounded. */
function findRate(
  from: string,
  to: string,
  rates: CurrencyRate[],
): [numerator: number, denominator: number] | undefined {
  if (from === to) return [1, 1]
  const direct = listedRate(from, to, rates)
  if (direct) return [direct, 1]
  const inverse = listedRate(to, from, rates)
  if (inverse) return [1, inverse]

  const fromToYuan = listedRate(from, 'CNY', rates)
  const yuanToFrom = listedRate('CNY', from, rates)
  const yuanToTarget = listedRate('CNY', to, rates)
  const targetToYuan = listedRate(to, 'CNY', rates)
  if (fromToYuan && yuanToTarget) return [multiplication(fromToYuan, yuanToTarget), 1]
  if (yuanToFrom && yuanToTarget) return [yuanToTarget, yuanToFrom]
  if (fromToYuan && targetToYuan) return [fromToYuan, targetToYuan]
  if (yuanToFrom && targetToYuan) return [1, multiplication(yuanToFrom, targetToYuan)]
  return undefined
}

/** Whether there is an exchange rate to convert an amount. If not, show the amount unconverted, with its own symbol. */
export const hasCurrencyRate = (from: string, to: string, rates: CurrencyRate[]) =>
  findRate(from, to, rates) !== undefined

/** Returns the currency in which yuan amounts are shown: the selected one, or CNY if it has no rate. */
export const effectiveCurrency = (selected: string | null | undefined, rates: CurrencyRate[]) =>
  selected && listedRate('CNY', selected, rates) ? selected : 'CNY'

/** Converts yuan to the display currency, if there is a rate. Taiwan dollars are rounded up to whole dollars. */
export function convertAmount(amount: Amount, displayCurrency: string, rates: CurrencyRate[]): number {
  const value = readAmount(amount)
  const rate = displayCurrency === 'CNY' ? 0 : listedRate('CNY', displayCurrency, rates)
  if (!rate) return value
  const converted = multiplication(value, rate)
  return displayCurrency === 'TWD' ? Math.ceil(converted) : formatDecimalToNumber(converted)
}

/** Converts an amount in the display currency to yuan, rounded down to two decimals. */
export function convertOrgAmount(amount: Amount, displayCurrency: string, rates: CurrencyRate[]): number {
  const value = readAmount(amount)
  const rate = displayCurrency === 'CNY' ? 0 : listedRate('CNY', displayCurrency, rates)
  return rate ? Math.trunc(division(multiplication(value, 100), rate) as number) / 100 : value
}

/** Returns the rate for display, with two decimals. To convert amounts, use `convertCurrencyAmount`. */
export function getCurrencyRate(from: string, to: string, rates: CurrencyRate[]): number {
  const [numerator, denominator] = findRate(from, to, rates) ?? [1, 1]
  return formatDecimalToNumber(division(numerator, denominator) as number)
}

export function convertCurrencyAmount(
  from: string,
  to: string,
  amount: Amount,
  rates: CurrencyRate[],
): number {
  const [numerator, denominator] = findRate(from, to, rates) ?? [1, 1]
  return formatDecimalToNumber(division(multiplication(readAmount(amount), numerator), denominator) as number)
}
