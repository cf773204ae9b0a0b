/*
 * Checks `currencyRateNow` against the real store, before and after the rates are set. Each call
 * of `amounts` selects a currency first and then reads the functions anew, because they keep the
 * rates of the moment they were made.
 */
import { setCurrencyList, setSelectedCurrencyCode } from '@/store/app'
import { store } from '@/store/store'

import { currencyRateNow } from './currency'

jest.mock('@/services/mainApi', () => ({}))
jest.mock('@/services/mallApi', () => ({}))

/**
 * Rates per yuan, as a number or a string.
 */
const rates = { TWD: 4.5, USD: '0.1389', JPY: 20 }

test('converts amounts to the selected currency, and shows yuan if it has no rate', () => {
  const amounts = (code: string | null) => {
    store.dispatch(setSelectedCurrencyCode(code))
    const { getCurrencySymbol, convertAmount, convertOrgAmount } = currencyRateNow()
    return [getCurrencySymbol(), convertAmount('100.1'), convertOrgAmount(13.89)]
  }
  expect(amounts('USD')).toEqual(['¥', 100.1, 13.89])
  store.dispatch(
    setCurrencyList(
      Object.entries(rates).map(([toCurrencyCode, exchangeRate]) => ({
        fromCurrencyCode: 'CNY',
        toCurrencyCode,
        exchangeRate,
      })),
    ),
  )
  expect(amounts('USD')).toEqual(['US$', 13.9, 100])
  // 100.1 × 4.5 = 450.45 is rounded up to 451, but 13.89 / 4.5 = 3.0867 is cut to 3.08.
  expect(amounts('TWD')).toEqual(['NT$', 451, 3.08])
  expect(amounts('EUR')).toEqual(['¥', 100.1, 13.89])
  expect(amounts(null)).toEqual(['¥', 100.1, 13.89])
  expect(currencyRateNow().convertCurrencyAmount('TWD', 'CNY', 1000)).toBe(222.22)
})
