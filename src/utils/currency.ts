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
  const chosen = selectedCurrencyCode || 'CNY'
  // Without a rate amounts stay in yuan, and so must the symbol in front of them.
  const shown = effectiveCurrency(chosen, currencyList)
  return {
    selectedCurrencyCode: chosen,
    currencyList,
    getCurrencySymbol: () => symbolOfCurrency(shown),
    /** A yuan amount in the display currency. */
    convertAmount: (amount: Amount) => convertAmount(amount, chosen, currencyList),
    /** An amount in the display currency in yuan. */
    convertOrgAmount: (amount: Amount) => convertOrgAmount(amount, chosen, currencyList),
    convertCurrencyAmount: (from: string, to: string, amount: Amount) =>
      convertCurrencyAmount(from, to, amount, currencyList),
    /** For display only: it is rounded. */
    getCurrencyRate: (from: string, to: string) => getCurrencyRate(from, to, currencyList),
    /** Without a rate an amount must keep its own symbol, and a ratio reads "-". */
    hasCurrencyRate: (from: string, to: string) => hasCurrencyRate(from, to, currencyList),
  }
}

/** Amounts in the currency that the member has chosen. */
export function useCurrencyRate() {
  const selectedCurrencyCode = useAppSelector((state) => state.app.selectedCurrencyCode)
  const currencyList = useAppSelector((state) => state.app.currencyList)
  return currencyRate({ selectedCurrencyCode, currencyList })
}

/** The same for code that is no screen, as of this moment. */
export const currencyRateNow = () => currencyRate(getStore().app)

/** For so long whoever moves money waits for the rates. */
const patience = 5000

/** Today's rates: none where the shop has none, nothing where they are not known in time. */
export async function loadExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const tooLong = new Promise<undefined>((end) => setTimeout(end, patience))
  return Promise.race([loadShopRates(), tooLong]).catch(
    (error) => void console.warn('The rates of today are not known:', String(error)),
  )
}

export const showRates = (rates: ShopCurrencyRate[]) =>
  void store.dispatch(fetchCurrencyList.fulfilled(rates, 'renewal'))

/** Where money is about to move: the rates that screens convert with may be days old. */
export async function refreshExchangeRates(): Promise<ShopCurrencyRate[] | undefined> {
  const rates = await loadExchangeRates()
  if (rates) showRates(rates)
  return rates
}

function useShopCurrency(signs = currencySymbolMap) {
  const shopInfor = useAppSelector((state) => state.app.shopInfor)
  const nowCurrencyCode: string = shopInfor.defaultCurrencyCode || 'CNY'
  return {
    nowCurrencyCode,
    // A shop whose record has not come may have any currency.
    nowCurrencySymbol:
      shopInfor.offiaccountFollowData && (signs[nowCurrencyCode] ?? shopInfor.defaultCurrencySymbol),
    shopInfor,
  }
}

/** The shop's own currency, to label amounts that the shop states; nothing is converted. */
export const useCurrency = () => useShopCurrency()

const shortSigns = { ...currencySymbolMap, USD: '$', TWD: '$' }

/**
 * The same with the short sign, "$" instead of "NT$": on cards of fees, coupons, goods values, balance movements
 * and gold, where amounts of one currency stand close together.
 */
export const useShortCurrency = () => useShopCurrency(shortSigns)
