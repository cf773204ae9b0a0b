import { addition, type Amount } from '@/base/decimal'
import { unwrapData } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

/** The member's money for purchase requests. Unknown amounts are `undefined`. */
export interface Funds {
  /** In yuan. */
  gold?: number
  /** Amount in the shop's currency. */
  balance?: number
}

interface Rates {
  hasCurrencyRate: (from: string, to: string) => boolean
  convertCurrencyAmount: (from: string, to: string, amount: Amount) => number
}

const yuan = 'CNY'

/** Loads gold and balance. `reason` is the error if one of them failed to load. */
export async function loadFunds(): Promise<Funds & { reason?: unknown }> {
  const [gold, balance] = await Promise.allSettled([
    mallApi.queryByUserId({ param: {} }).then(unwrapData),
    mainApi.queryByCollectionUserId({ param: {} }).then(unwrapData),
  ])
  const amountOf = <Data>(result: PromiseSettledResult<Data | undefined>, field: keyof Data) =>
    result.status === 'fulfilled' ? Number(result.value?.[field]) || 0 : undefined
  const failed = [gold, balance].find(({ status }) => status === 'rejected') as
    PromiseRejectedResult | undefined
  return {
    gold: amountOf(gold, 'paymentAmount'),
    balance: amountOf(balance, 'fundBalance'),
    reason: failed?.reason,
  }
}

/** Adds gold and balance, in yuan. Without an exchange rate, the balance counts as 0 and the sum is incomplete. */
export function sumOfFunds({ gold, balance }: Funds, shopCurrency: string, rates: Rates) {
  const isConvertible = balance === 0 || rates.hasCurrencyRate(shopCurrency, yuan)
  return {
    sum: addition(gold, isConvertible ? rates.convertCurrencyAmount(shopCurrency, yuan, balance) : 0),
    isKnown: gold !== undefined && balance !== undefined,
    isComplete: gold !== undefined && balance !== undefined && isConvertible,
  }
}
