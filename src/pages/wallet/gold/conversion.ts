import { dataOf } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

import { createMover } from '../createMover'

/** Codes of all kinds of movement that members see. */
export const allGoldChanges = '13,14,15,16,17,19,20,21,22,23,24'

const page = { pageNo: 0, pageSize: 20 }
const quietly = { quiet: true }
const now = { ...quietly, reload: true, untranslated: true }
const order = (changeAmount: number) => ({ param: { changeAmount, orderDetailRemark: '' } })

const moveShippingBalance = createMover({
  name: 'conversion to gold',
  insufficient: 'goldRecharge.collectionBalanceInsufficient',
  read: async () => dataOf(await mainApi.queryByCollectionUserId({ param: {} }, now))?.fundBalance,
  async listChanges() {
    const flows = dataOf(await mainApi.getFlowDailyHistory({ param: page }, now))?.dataList ?? []
    return flows.map(({ id, changeFundBalanceAmount }) => ({ id, change: changeFundBalanceAmount }))
  },
})

const moveGold = createMover({
  name: 'conversion to balance',
  insufficient: 'goldRecharge.goldBalanceInsufficient',
  read: async () => dataOf(await mallApi.queryByUserId({ param: {} }, now))?.paymentAmount,
  async listChanges() {
    const param = { ...page, changeTypes: allGoldChanges.split(',') }
    const flows = dataOf(await mallApi.dailyHistory({ param }, now))?.dataList ?? []
    return flows.map(({ id, changePaymentAmount }) => ({ id, change: changePaymentAmount }))
  },
})

type Confirm = () => Promise<boolean>

/** The two ways between shipping balance and gold. An amount counts in the currency of the balance that it leaves. */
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
