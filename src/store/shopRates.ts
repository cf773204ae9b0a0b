import { createEarlyAnswers } from '@/base/earlyAnswers'
import { getShopId } from '@/config/site'
import { accountOperations } from '@/services/mallApi/account'

const answers = createEarlyAnswers(accountOperations.getMallShopRate)
const activeRates = () => ({
  param: {
    pageNo: 0,
    pageSize: 100,
    activeFlag: true,
    fromCurrencyCode: 'CNY',
    dealerShopId: getShopId(),
  },
})

export const askForShopRates = () => (getShopId() ? answers.askAhead(activeRates()) : undefined)
/** What one yuan is in the shop's other currencies. */
export const readShopRates = () => answers.ask(activeRates())
