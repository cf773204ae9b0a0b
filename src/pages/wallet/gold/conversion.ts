import { parseAmount, type Amount } from '@/base/decimal'
import type { ApiResponse } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

import type { Balance } from '../moveAmount'

export interface Direction extends Balance {
  title: string
  ratio: string
  placeholder: string
  maxLength?: number
  tooSmall: string
  insufficient: string
  question: string
}

const now = { reload: true }
const order = (changeAmount: number) => ({ param: { changeAmount, orderDetailRemark: '' } })

/** The two ways between shipping balance and gold. An amount counts in the currency of the balance that it leaves. */
export const directions: Record<'toGold' | 'toBalance', Direction> = {
  toGold: {
    name: 'shippingBalance',
    title: 'goldRecharge.collectionToGold',
    ratio: 'goldRecharge.conversionRatio',
    placeholder: 'goldRecharge.enterRechargeAmount',
    maxLength: 10,
    tooSmall: 'goldRecharge.inputTooSmall',
    insufficient: 'goldRecharge.collectionBalanceInsufficient',
    question: 'goldRecharge.confirmConvertCollection',
    send: (amount) => mallApi.handleQz2App(order(amount)),
    readBalance: async () => {
      const fund = known(await mainApi.queryByCollectionUserId({ param: {} }, now))
      return fund.fundBalance
    },
  },
  toBalance: {
    name: 'gold',
    title: 'goldRecharge.goldToCollection',
    ratio: 'goldRecharge.conversionRatioGoldToCollection',
    placeholder: 'goldRecharge.enterRechargeAmount1',
    tooSmall: 'goldRecharge.enterValidAmount',
    insufficient: 'goldRecharge.goldBalanceInsufficient',
    question: 'goldRecharge.confirmConvertGold',
    send: (amount) => mallApi.handleApp2Qz(order(amount)),
    readBalance: async () => known(await mallApi.queryByUserId({ param: {} }, now)).paymentAmount,
  },
}

function known<Data>({ success, data }: ApiResponse<Data>): Data {
  if (!success || !data) throw new Error('The balance did not load')
  return data
}

/** The text that says why an amount cannot be converted. */
export function refusalOf({ tooSmall, insufficient }: Direction, typed: string, balance: Amount) {
  const amount = parseAmount(typed)
  if (!amount || amount <= 1) return tooSmall
  if (amount > Number(balance || 0)) return insufficient
}
