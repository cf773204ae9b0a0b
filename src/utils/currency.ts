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
import { readShopRates } from '@/store/shopRates'
import { getStore, store } from '@/store/store'
import { useAppState } from '@/store/useAppState'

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
  const selectedCurrencyCode = useAppState((state) => state.app.selectedCurrencyCode)
  const currencyList = useAppState((state) => state.app.currencyList)
  return currencyRate({ selectedCurrencyCode, currencyList })
}

/** The same for code that is no screen, as of this moment. */
export const currencyRateNow = () => currencyRate(getStore().app)

/** For so long a payment waits for the rates at least. */
const patience = 5000

/**
 * Asks for today's rates where money is about to move: those that screens convert with may be days old. Gives none where
 * they do not come in time. They show together with what the `look` beside them finds: an amount that changed by itself
 * would pass for one that the member has agreed to.
 */
export async function renewRates(look?: Promise<unknown>): Promise<ShopCurrencyRate[]> {
  const tooLong = Promise.allSettled([new Promise((end) => setTimeout(end, patience)), look])
  const rates = await Promise.race([readShopRates(), tooLong.then(() => undefined)]).catch((error) =>
    console.warn('The rates of today are not known:', String(error)),
  )
  await look
  if (rates) store.dispatch(fetchCurrencyList.fulfilled(rates, 'renewal'))
  return rates ?? []
}

function useShopCurrency(signs = currencySymbolMap) {
  const shopInfor = useAppState((state) => state.app.shopInfor)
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
