import { createEarlyAnswers } from '@/base/earlyAnswers'
import { isOn } from '@/base/json'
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

// Nobody has asked for them by himself: whoever needs them says what is missing.
const answers = createEarlyAnswers((query: ReturnType<typeof activeRates>) =>
  accountOperations.getMallShopRate(query, { quiet: true }),
)

export const askForShopRates = () => (getShopId() ? answers.askAhead(activeRates()) : undefined)

/** What one yuan is in the shop's other currencies. Rejects with why that is not known. */
export async function readShopRates(): Promise<ShopCurrencyRate[]> {
  if (!getShopId()) throw new Error('店铺ID不存在')
  const reply = await answers.ask(activeRates())
  const rates = reply?.data?.currencyRateDTOList
  if (!reply?.success || !rates) throw new Error(reply?.msg || '获取币种列表失败')
  return rates.filter((rate) => isOn(rate.activeFlag) && !isOn(rate.deleteFlag))
}
