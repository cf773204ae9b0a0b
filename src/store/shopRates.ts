import { createPrefetcher } from '@/base/prefetcher'
import { parseFlag } from '@/base/json'
import { getShopId } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { accountOperations } from '@/services/mallApi/account'

const activeRates = () => ({
  param: {
    pageNo: 0,
    pageSize: 100,
    activeFlag: true,
    fromCurrencyCode: 'CNY',
    dealerShopId: getShopId(),
  },
})

// `quiet` hides error toasts: screens that need the exchange rates show the error themselves.
const ratesPrefetcher = createPrefetcher((query: ReturnType<typeof activeRates>) =>
  accountOperations.getMallShopRate(query, { quiet: true }),
)

export const prefetchShopRates = () => (getShopId() ? ratesPrefetcher.prefetch(activeRates()) : undefined)

/** Loads the exchange rates from yuan to the shop's other currencies. Rejects with the reason if they fail to load. */
export async function loadShopRates(): Promise<ShopCurrencyRate[]> {
  if (!getShopId()) throw new Error('店铺ID不存在')
  const reply = await ratesPrefetcher.load(activeRates())
  const rates = reply?.data?.currencyRateDTOList
  if (!reply?.success || !rates) throw new Error(reply?.msg || '获取币种列表失败')
  return rates.filter((rate) => parseFlag(rate.activeFlag) && !parseFlag(rate.deleteFlag))
}
