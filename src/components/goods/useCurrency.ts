import { useAppState } from '@/store/useAppState'

const currencySymbolMap: Record<string, string | undefined> = { USD: '$', TWD: '$', CNY: '¥' }

/** The shop's own currency, to label amounts that the shop states; nothing is converted. */
export function useCurrency() {
  const shopInfor = useAppState((state) => state.app.shopInfor)
  const nowCurrencyCode: string = shopInfor.defaultCurrencyCode || 'CNY'
  return {
    nowCurrencyCode,
    nowCurrencySymbol: currencySymbolMap[nowCurrencyCode],
    currencySymbolMap,
    shopInfor,
  }
}
