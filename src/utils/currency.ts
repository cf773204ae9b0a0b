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
  // Without a rate, amounts stay in yuan and need its symbol.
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
    /** Rounded, so for display only. */
    getCurrencyRate: (from: string, to: string) => getCurrencyRate(from, to, currencyList),
    /** If `false`, show amounts with their original symbol, and "-" for a ratio. */
    hasCurrencyRate: (from: string, to: string) => hasCurrencyRate(from, to, currencyList),
  }
}

/** Converts amounts to the display currency, which the member has selected. */
export function useCurrencyRate() {
  const selectedCurrencyCode = useAppSelector((state) => state.app.selectedCurrencyCode)
  const currencyList = useAppSelector((state) => state.app.currencyList)
  return currencyRate({ selectedCurrencyCode, currencyList })
}

/** `useCurrencyRate` for code outside components. Call it again for each use, since the rates may change. */
export const currencyRateNow = () => currencyRate(getStore().app)

/** Timeout in ms of the exchange rates before a payment. */
const ratesTimeoutMs = 5000

/**
 * Loads today's rates. Resolves to `undefined` after an error or timeout, and to an empty array if the shop has none.
 */
export async function loadExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, ratesTimeoutMs))
  return Promise.race([loadShopRates(), timeout]).catch(
    (error) => void console.warn('The exchange rates did not load:', String(error)),
  )
}

export const showRates = (rates: ShopCurrencyRate[]) =>
  void store.dispatch(fetchCurrencyList.fulfilled(rates, 'renewal'))

/** Call before a payment: the rates in the store may be days old. */
export async function refreshExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const rates = await loadExchangeRates()
  if (rates) showRates(rates)
  return rates
}

function useShopCurrency(symbols = currencySymbolMap) {
  const shopInfor = useAppSelector((state) => state.app.shopInfor)
  const nowCurrencyCode: string = shopInfor.defaultCurrencyCode || 'CNY'
  return {
    nowCurrencyCode,
    // Without the shop's record its currency is unknown.
    nowCurrencySymbol:
      shopInfor.offiaccountFollowData && (symbols[nowCurrencyCode] ?? shopInfor.defaultCurrencySymbol),
    shopInfor,
  }
}

/** The shop's currency, for amounts that are already in it. */
export const useCurrency = () => useShopCurrency()

const shortSymbols = { ...currencySymbolMap, USD: '$', TWD: '$' }

/**
 * The same with a short symbol, "$" instead of "NT$": for lists with many amounts of one currency, such as fees,
 * coupons, goods values, balance changes and gold.
 */
export const useShortCurrency = () => useShopCurrency(shortSymbols)
