/*
 * Converts money between the member's shipping balance and gold. For each of the two sources,
 * `createBalanceTransfer` receives a way to read the balance and a way to list its changes.
 * `directions` combines the resulting functions with the request to send and with the texts and
 * input limits for each direction.
 */
import { unwrapData, type ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import type { BalanceMove } from '@/services/mallApi/types'
import type { RequestOptions } from '@/services/operation'

import { createBalanceTransfer } from '../createBalanceTransfer'

/** Codes of all change types that members see. */
export const allGoldChanges = '13,14,15,16,17,19,20,21,22,23,24'

/**
 * Both change lists read only the first page, so at most 20 changes are available to a transfer.
 */
const page = { pageNo: 0, pageSize: 20 }
const withoutToast = { quiet: true }

/** Loads current data, bypassing the cache. */
const loadCurrent = async <Data>(load: (options: RequestOptions) => Promise<ApiResponse<Data>>) =>
  unwrapData(await load({ ...withoutToast, reload: true, untranslated: true }))

/**
 * Both directions send this same shape. The direction lies only in the endpoint that is called.
 */
const conversionRequest = (changeAmount: number): BalanceMove => ({
  param: { changeAmount, orderDetailRemark: '' },
})

const moveShippingBalance = createBalanceTransfer({
  name: 'conversion to gold',
  insufficient: 'goldRecharge.collectionBalanceInsufficient',
  read: async () =>
    (await loadCurrent((options) => mainApi.queryByCollectionUserId({ param: {} }, options)))?.fundBalance,
  async listChanges() {
    const flows =
      (await loadCurrent((options) => mainApi.getFlowDailyHistory({ param: page }, options)))?.dataList ?? []
    // Reduces the entries to an id and a change. The gold list below does the same from
    // `changePaymentAmount`, so one helper can handle both sources.
    return flows.map(({ id, changeFundBalanceAmount }) => ({ id, change: changeFundBalanceAmount }))
  },
})

const moveGold = createBalanceTransfer({
  name: 'conversion to balance',
  insufficient: 'goldRecharge.goldBalanceInsufficient',
  read: async () =>
    (await loadCurrent((options) => mallApi.queryByUserId({ param: {} }, options)))?.paymentAmount,
  async listChanges() {
    // The gold history is limited to the listed change types, which the request takes as separate
    // codes.
    const param = { ...page, changeTypes: allGoldChanges.split(',') }
    const flows = (await loadCurrent((options) => mallApi.dailyHistory({ param }, options)))?.dataList ?? []
    return flows.map(({ id, changePaymentAmount }) => ({ id, change: changePaymentAmount }))
  },
})

type Confirm = () => Promise<boolean>

/** The conversions between balance and gold. Amounts are in the currency of the balance from which money is taken. */
export const directions = {
  toGold: {
    title: 'goldRecharge.collectionToGold',
    ratio: 'goldRecharge.conversionRatio',
    placeholder: 'goldRecharge.enterRechargeAmount',
    maxLength: 10,
    tooSmall: 'goldRecharge.inputTooSmall',
    question: 'goldRecharge.confirmConvertCollection',
    records: 'BalanceRecord' as const,
    // The request is passed on as a function and is not started here, so the transfer helper
    // decides when to send it, with the balance and the confirmation at hand.
    convert: (amount: number, confirm: Confirm) =>
      moveShippingBalance(
        { amount },
        () => mallApi.handleQz2App(conversionRequest(amount), withoutToast),
        confirm,
      ),
  },
  toBalance: {
    title: 'goldRecharge.goldToCollection',
    ratio: 'goldRecharge.conversionRatioGoldToCollection',
    placeholder: 'goldRecharge.enterRechargeAmount1',
    maxLength: undefined,
    tooSmall: 'goldRecharge.enterValidAmount',
    question: 'goldRecharge.confirmConvertGold',
    records: 'GoldDetailList' as const,
    // Takes the money from gold, so it needs the helper that reads `paymentAmount` and the gold
    // history.
    convert: (amount: number, confirm: Confirm) =>
      moveGold({ amount }, () => mallApi.handleApp2Qz(conversionRequest(amount), withoutToast), confirm),
  },
}

export type Direction = (typeof directions)[keyof typeof directions]
