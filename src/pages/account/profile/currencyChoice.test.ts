import { currencyOptions } from './currencyChoice'

const rate = (toCurrencyCode: string, exchangeRate: number | string, fromCurrencyCode = 'CNY') => ({
  fromCurrencyCode,
  toCurrencyCode,
  exchangeRate,
})

test.each([
  [
    'against the currency in force',
    [rate('USD', 0.14), rate('TWD', '4.5')],
    'USD',
    'TWD',
    ['TWD (1 USD = 32.1429 TWD)', 'USD (1 USD = 1 USD)'],
  ],
  ['from yuan', [rate('TWD', 4.35)], 'CNY', 'CNY', ['CNY (1 CNY = 1 CNY)', 'TWD (1 CNY = 4.35 TWD)']],
  ['without a rate of its own', [rate('USD', 0.14)], 'TWD', undefined, ['USD (1 TWD = 0.14 USD)']],
  ['no way from yuan', [rate('EUR', 0.9, 'USD')], 'CNY', undefined, ['EUR']],
])('currencies are offered %s', (_, rates, current, seed, expected) => {
  expect(currencyOptions(rates, current, seed).map(({ text }) => text)).toEqual(expected)
})
