/*
 * Checks conversions from yuan, back to yuan and between two currencies, all against one small
 * list of rates.
 */
import {
  convertAmount,
  convertCurrencyAmount,
  convertOrgAmount,
  effectiveCurrency,
  getCurrencyRate,
  hasCurrencyRate,
} from './currencyMath'

const rate = (fromCurrencyCode: string, toCurrencyCode: string, exchangeRate: number | string) => ({
  fromCurrencyCode,
  toCurrencyCode,
  exchangeRate,
})
/**
 * HKD has the rate 0, which counts as missing, and AUD has no entry at all.
 */
const rates = [
  rate('CNY', 'TWD', '4.5'),
  rate('CNY', 'USD', 0.1389),
  rate('CNY', 'JPY', 20),
  rate('CNY', 'KRW', 190),
  rate('CNY', 'HKD', 0),
  rate('EUR', 'CNY', 8),
  rate('GBP', 'CNY', 10),
]

// Taiwan dollars are rounded up: 10.01 × 4.5 = 45.045 becomes 46, while exactly 45 stays.
test.each([
  // yuan, display currency, displayed amount
  [10.01, 'TWD', 46],
  [10, 'TWD', 45],
  [100, 'USD', 13.89],
  ['12.5', 'JPY', 250],
  ['abc', 'USD', 0],
  [null, 'USD', 0],
  ['12.5', 'CNY', 12.5],
  [100, 'HKD', 100],
  [100, 'AUD', 100],
])('shows %p yuan in %s as %d', (yuan, currency, shown) =>
  expect(convertAmount(yuan, currency, rates)).toBe(shown),
)

test('shows amounts in yuan if the selected currency has no rate', () => {
  expect(['TWD', 'HKD', 'AUD', null].map((code) => effectiveCurrency(code, rates))).toEqual([
    'TWD',
    'CNY',
    'CNY',
    'CNY',
  ])
  expect(hasCurrencyRate('TWD', 'AUD', rates)).toBe(false)
})

// 13.8 / 0.1389 = 99.352… is cut to 99.35. 65.55 / 4.37 is exactly 15, but a floating-point result
// just below it would be cut to 14.99.
test('rounds down when it converts back to yuan', () => {
  expect(convertOrgAmount(13.89, 'USD', rates)).toBe(100)
  expect(convertOrgAmount(13.8, 'USD', rates)).toBe(99.35)
  expect(convertOrgAmount(65.55, 'TWD', [rate('CNY', 'TWD', 4.37)])).toBe(15)
  expect(convertOrgAmount(13.8, 'AUD', rates)).toBe(13.8)
})

// The rows cover each way to find a rate: direct, inverse, the four routes through yuan, equal
// currencies and none. For KRW, 100000 / 190 = 526.32, whereas the displayed rate 0.01 would give
// 1000.
test.each([
  // from, to, amount, displayed rate (rounded), converted amount (from the exact rate)
  ['CNY', 'USD', 100, 0.14, 13.89],
  ['KRW', 'CNY', 100000, 0.01, 526.32],
  ['TWD', 'CNY', 1000, 0.22, 222.22],
  ['JPY', 'USD', 10000, 0.01, 69.45],
  ['EUR', 'JPY', 2, 160, 320],
  ['EUR', 'GBP', 100, 0.8, 80],
  ['USD', 'EUR', 100, 0.9, 89.99],
  ['USD', 'USD', 1.005, 1, 1.01],
  ['TWD', 'AUD', 5, 1, 5],
])('converts %s to %s', (from, to, amount, shownRate, converted) => {
  expect(getCurrencyRate(from, to, rates)).toBe(shownRate)
  expect(convertCurrencyAmount(from, to, amount, rates)).toBe(converted)
})
