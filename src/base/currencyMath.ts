import { type Amount, division, formatDecimalToNumber, multiplication } from './decimal'

// Amounts come from the back end in yuan (CNY). The shop publishes rates, nearly always from CNY.

export interface CurrencyRate {
  fromCurrencyCode: string
  toCurrencyCode: string
  /** One unit of the first currency in units of the second. */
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

/** The symbol of a currency, else its code. */
export const symbolOfCurrency = (code: string) => currencySymbolMap[code] ?? code

// Texts such as "12.5元" count as the number they start with; what is no number counts as 0.
function readAmount(amount: Amount): number {
  const value = typeof amount === 'string' ? parseFloat(amount) : amount
  return typeof value === 'number' && !Number.isNaN(value) ? value : 0
}

/** A usable rate as the list has it, or 0. */
function listedRate(from: string, to: string, rates: CurrencyRate[]): number {
  const entry = rates.find((rate) => rate.fromCurrencyCode === from && rate.toCurrencyCode === to)
  const rate = Number(entry?.exchangeRate)
  return rate > 0 && rate < Infinity ? rate : 0
}

/** The rate as a fraction, so that only the converted amount is rounded. */
function findRate(from: string, to: string, rates: CurrencyRate[]): [times: number, per: number] | undefined {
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

/** Whether an amount can be converted; without a rate it stays as it is and must keep its own symbol. */
export const hasCurrencyRate = (from: string, to: string, rates: CurrencyRate[]) =>
  findRate(from, to, rates) !== undefined

/** The currency in which yuan amounts really show: the chosen one, or CNY while its rate is not known. */
export const effectiveCurrency = (chosen: string | null | undefined, rates: CurrencyRate[]) =>
  chosen && listedRate('CNY', chosen, rates) ? chosen : 'CNY'

/** A yuan amount in the display currency. Taiwan dollars are whole, rounded up. */
export function convertAmount(amount: Amount, displayCurrency: string, rates: CurrencyRate[]): number {
  const value = readAmount(amount)
  const rate = displayCurrency === 'CNY' ? 0 : listedRate('CNY', displayCurrency, rates)
  if (!rate) return value
  const converted = multiplication(value, rate)
  return displayCurrency === 'TWD' ? Math.ceil(converted) : formatDecimalToNumber(converted)
}

/** An amount in the display currency as yuan, with two decimals and never rounded up. */
export function convertOrgAmount(amount: Amount, displayCurrency: string, rates: CurrencyRate[]): number {
  const value = readAmount(amount)
  const rate = displayCurrency === 'CNY' ? 0 : listedRate('CNY', displayCurrency, rates)
  return rate ? Math.trunc(division(multiplication(value, 100), rate) as number) / 100 : value
}

/** The rate between two currencies as it is shown, with two decimals. To convert, use `convertCurrencyAmount`. */
export function getCurrencyRate(from: string, to: string, rates: CurrencyRate[]): number {
  const [times, per] = findRate(from, to, rates) ?? [1, 1]
  return formatDecimalToNumber(division(times, per) as number)
}

export function convertCurrencyAmount(
  from: string,
  to: string,
  amount: Amount,
  rates: CurrencyRate[],
): number {
  const [times, per] = findRate(from, to, rates) ?? [1, 1]
  return formatDecimalToNumber(division(multiplication(readAmount(amount), times), per) as number)
}
