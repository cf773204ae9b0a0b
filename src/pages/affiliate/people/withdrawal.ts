import { subtraction } from '@/base/decimal'
import { createBalanceTransfer } from '@/pages/wallet/createBalanceTransfer'
import { unwrapData, type ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

/** "0": to the shipping balance; "1": to Alipay, once the shop has agreed. */
export type Way = '0' | '1'

const quietly = { quiet: true }

function sendWithdrawal(extractAmount: number, way: Way): Promise<ApiResponse> {
  if (way === '0') return mainApi.applyToBalance({ param: { extractAmount } }, quietly)
  const application = {
    extractType: '1',
    extractAmount,
    extractServiceFeeAmount: '',
    extractRealAmount: extractAmount,
    extractRemarks: '',
  }
  return mainApi.withdrawalApply({ param: application }, quietly)
}

const moveCommission = createBalanceTransfer<{ amount: number; way: Way }>({
  name: 'withdrawal of commission',
  insufficient: 'common.formCheck.pleaseEnterWithdrawAmountLessThanBalance',
  async read() {
    const fund = unwrapData(
      await mainApi.queryByCollectionUserId({ param: {} }, { ...quietly, reload: true }),
    )
    // Where the shop does not say how much there is, it decides itself.
    return fund?.commission ?? Infinity
  },
  async listChanges() {
    const param = { pageNo: 0, pageSize: 20 }
    try {
      const withdrawals = unwrapData(await mallApi.queryWithdrawalList({ param }, quietly))?.dataList ?? []
      return withdrawals.map(({ id, extractAmount }) => ({ id, change: subtraction(0, extractAmount) }))
    } catch (reason) {
      // The mall keeps the list, and a withdrawal needs no mall: a shop may have none.
      console.warn('The withdrawals are not known:', String(reason))
      return undefined
    }
  },
})

/** Takes an amount out of the commission, once. Whoever calls tells the member how it went. */
export const withdrawCommission = (amount: number, way: Way, isReady: () => Promise<boolean>) =>
  moveCommission({ amount, way }, () => sendWithdrawal(amount, way), isReady)
