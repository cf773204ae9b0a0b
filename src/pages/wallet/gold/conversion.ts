import { unwrapData, type ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import type { BalanceMove } from '@/services/mallApi/types'
import type { RequestOptions } from '@/services/operation'

import { createBalanceTransfer } from '../createBalanceTransfer'

/** Codes of all change types that members see. */
export const allGoldChanges = '13,14,15,16,17,19,20,21,22,23,24'

const page = { pageNo: 0, pageSize: 20 }
const quietly = { quiet: true }

/** Loads current data, bypassing the cache. */
const look = async <Data>(ask: (how: RequestOptions) => Promise<ApiResponse<Data>>) =>
  unwrapData(await ask({ ...quietly, reload: true, untranslated: true }))

const order = (changeAmount: number): BalanceMove => ({ param: { changeAmount, orderDetailRemark: '' } })

const moveShippingBalance = createBalanceTransfer({
  name: 'conversion to gold',
  insufficient: 'goldRecharge.collectionBalanceInsufficient',
  read: async () => (await look((how) => mainApi.queryByCollectionUserId({ param: {} }, how)))?.fundBalance,
  async listChanges() {
    const flows = (await look((how) => mainApi.getFlowDailyHistory({ param: page }, how)))?.dataList ?? []
    return flows.map(({ id, changeFundBalanceAmount }) => ({ id, change: changeFundBalanceAmount }))
  },
})

const moveGold = createBalanceTransfer({
  name: 'conversion to balance',
  insufficient: 'goldRecharge.goldBalanceInsufficient',
  read: async () => (await look((how) => mallApi.queryByUserId({ param: {} }, how)))?.paymentAmount,
  async listChanges() {
    const param = { ...page, changeTypes: allGoldChanges.split(',') }
    const flows = (await look((how) => mallApi.dailyHistory({ param }, how)))?.dataList ?? []
    return flows.map(({ id, changePaymentAmount }) => ({ id, change: changePaymentAmount }))
  },
})

type Confirm = () => Promise<boolean>

/** The conversions between balance and gold. Amounts are in the currency of the balance that pays. */
export const directions = {
  toGold: {
    title: 'goldRecharge.collectionToGold',
    ratio: 'goldRecharge.conversionRatio',
    placeholder: 'goldRecharge.enterRechargeAmount',
    maxLength: 10,
    tooSmall: 'goldRecharge.inputTooSmall',
    question: 'goldRecharge.confirmConvertCollection',
    records: 'BalanceRecord' as const,
    convert: (amount: number, confirm: Confirm) =>
      moveShippingBalance({ amount }, () => mallApi.handleQz2App(order(amount), quietly), confirm),
  },
  toBalance: {
    title: 'goldRecharge.goldToCollection',
    ratio: 'goldRecharge.conversionRatioGoldToCollection',
    placeholder: 'goldRecharge.enterRechargeAmount1',
    maxLength: undefined,
    tooSmall: 'goldRecharge.enterValidAmount',
    question: 'goldRecharge.confirmConvertGold',
    records: 'GoldDetailList' as const,
    convert: (amount: number, confirm: Confirm) =>
      moveGold({ amount }, () => mallApi.handleApp2Qz(order(amount), quietly), confirm),
  },
}

export type Direction = (typeof directions)[keyof typeof directions]
