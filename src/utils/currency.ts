import {
  convertAmount,
  convertCurrencyAmount,
  convertOrgAmount,
  currencySymbolMap,
  effectiveCurrency,
  getCurrencyRate,
  hasCurrencyRate,
  symbolOfCurrency,
} from '@/base/currencyMath'
import type { Amount } from '@/base/decimal'
import type { AppSliceState, ShopCurrencyRate } from '@/config/stateTypes'
import { fetchCurrencyList } from '@/store/app'
import { loadShopRates } from '@/store/shopRates'
import { getStore, store } from '@/store/store'
import { useAppSelector } from '@/store/hooks'

function currencyRate({
  selectedCurrencyCode,
  currencyList,
}: Pick<AppSliceState, 'selectedCurrencyCode' | 'currencyList'>) {
  const selectedCode = selectedCurrencyCode || 'CNY'
  // If there is no exchange rate, amounts stay in yuan and need the symbol of yuan.
  const displayCode = effectiveCurrency(selectedCode, currencyList)
  return {
    selectedCurrencyCode: selectedCode,
    currencyList,
    getCurrencySymbol: () => symbolOfCurrency(displayCode),
    /** Converts yuan to the display currency. */
    convertAmount: (amount: Amount) => convertAmount(amount, selectedCode, currencyList),
    /** Converts the display currency to yuan. */
    convertOrgAmount: (amount: Amount) => convertOrgAmount(amount, selectedCode, currencyList),
    convertCurrencyAmount: (from: string, to: string, amount: Amount) =>
      convertCurrencyAmount(from, to, amount, currencyList),
    /** The rate is rounded: use it for display only. */
    getCurrencyRate: (from: string, to: string) => getCurrencyRate(from, to, currencyList),
    /** Whether the exchange rate is known. If not, show amounts with their original symbol, and "-" for the rate. */
    hasCurrencyRate: (from: string, to: string) => hasCurrencyRate(from, to, currencyList),
  }
}

/** Returns functions that convert amounts to the member's display currency. */
export function useCurrencyRate() {
  const selectedCurrencyCode = useAppSelector((state) => state.app.selectedCurrencyCode)
  const currencyList = useAppSelector((state) => state.app.currencyList)
  return currencyRate({ selectedCurrencyCode, currencyList })
}

/** `useCurrencyRate` for code outside components. Call it before each conversion, since the rates may change. */
export const currencyRateNow = () => currencyRate(getStore().app)

/** Time in ms to wait for the exchange rates before a payment. */
const ratesTimeoutMs = 5000

/**
 * Loads today's exchange rates. Resolves to `undefined` after an error or timeout, and to an empty array if the shop
 * has no rates.
 */
export async function loadExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, ratesTimeoutMs))
  return Promise.race([loadShopRates(), timeout]).catch(
    (error) => void console.warn('The exchange rates did not load:', String(error)),
  )
}

export const storeRates = (rates: ShopCurrencyRate[]) =>
  void store.dispatch(fetchCurrencyList.fulfilled(rates, 'renewal'))

/**
 * Loads the exchange rates and updates the store. Call it before a payment, because the stored rates may be days old.
 */
export async function refreshExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const rates = await loadExchangeRates()
  if (rates) storeRates(rates)
  return rates
}

function useShopCurrency(symbols = currencySymbolMap) {
  const shopInfor = useAppSelector((state) => state.app.shopInfor)
  const nowCurrencyCode: string = shopInfor.defaultCurrencyCode || 'CNY'
  return {
    nowCurrencyCode,
    // If the shop's record has not loaded, the shop's currency is unknown.
    nowCurrencySymbol:
      shopInfor.offiaccountFollowData && (symbols[nowCurrencyCode] ?? shopInfor.defaultCurrencySymbol),
    shopInfor,
  }
}

/** Returns the shop's currency, for amounts that need no conversion. */
export const useCurrency = () => useShopCurrency()

const shortSymbols = { ...currencySymbolMap, USD: '$', TWD: '$' }

/**
 * Returns the shop's currency with a short symbol, such as "$" instead of "NT$". For lists with many amounts of one
 * currency, such as fees or coupons.
 */
export const useShortCurrency = () => useShopCurrency(shortSymbols)
