/*
 * Checks the texts of the currency options, in their order, against small tables of rates.
 */
import { currencyOptions } from './currencyChoice'

const rate = (toCurrencyCode: string, exchangeRate: number | string, fromCurrencyCode = 'CNY') => ({
  fromCurrencyCode,
  toCurrencyCode,
  exchangeRate,
})

// Each row holds a title, the rates, the selected currency, the extra code and the expected texts.
// In the first row TWD is both the extra code and a rate, yet is listed once; its rate is 4.5 /
// 0.14 = 32.1429.
test.each([
  [
    'show their rate to the selected currency',
    [rate('USD', 0.14), rate('TWD', '4.5')],
    'USD',
    'TWD',
    ['TWD (1 USD = 32.1429 TWD)', 'USD (1 USD = 1 USD)'],
  ],
  [
    "show the shop's rates if yuan is selected",
    [rate('TWD', 4.35)],
    'CNY',
    'CNY',
    ['CNY (1 CNY = 1 CNY)', 'TWD (1 CNY = 4.35 TWD)'],
  ],
  [
    'show the exchange rates from yuan if the selected currency has none',
    [rate('USD', 0.14)],
    'TWD',
    undefined,
    ['USD (1 TWD = 0.14 USD)'],
  ],
  ['show no exchange rate if there is none from yuan', [rate('EUR', 0.9, 'USD')], 'CNY', undefined, ['EUR']],
])('currency options %s', (_, rates, current, extraCode, expected) => {
  expect(currencyOptions(rates, current, extraCode).map(({ text }) => text)).toEqual(expected)
})
