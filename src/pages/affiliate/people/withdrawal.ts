import { subtraction } from '@/base/decimal'
import { createBalanceTransfer } from '@/pages/wallet/createBalanceTransfer'
import { unwrapData, type ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'

/** Target of a withdrawal. "0": the balance. "1": Alipay, after the shop's approval. */
export type WithdrawalMethod = '0' | '1'

const withoutToast = { quiet: true }

function sendWithdrawal(extractAmount: number, way: WithdrawalMethod): Promise<ApiResponse> {
  if (way === '0') return mainApi.applyToBalance({ param: { extractAmount } }, withoutToast)
  const application = {
    extractType: '1',
    extractAmount,
    extractServiceFeeAmount: '',
    extractRealAmount: extractAmount,
    extractRemarks: '',
  }
  return mainApi.withdrawalApply({ param: application }, withoutToast)
}

const moveCommission = createBalanceTransfer<{ amount: number; way: WithdrawalMethod }>({
  name: 'withdrawal of commission',
  insufficient: 'common.formCheck.pleaseEnterWithdrawAmountLessThanBalance',
  async read() {
    const fund = unwrapData(
      await mainApi.queryByCollectionUserId({ param: {} }, { ...withoutToast, reload: true }),
    )
    // If the commission is unknown, the back end has to check the amount.
    return fund?.commission ?? Infinity
  },
  async listChanges() {
    const param = { pageNo: 0, pageSize: 20 }
    try {
      const options = { ...withoutToast, untranslated: true }
      const withdrawals = unwrapData(await mallApi.queryWithdrawalList({ param }, options))?.dataList ?? []
      return withdrawals.map(({ id, extractAmount }) => ({ id, change: subtraction(0, extractAmount) }))
    } catch (reason) {
      // The list of withdrawals comes from the mall's back end, but shops without a mall have withdrawals, too.
      console.warn('Failed to load the withdrawals:', String(reason))
      return undefined
    }
  },
})

/** Withdraws commission, without duplicates after a lost response. The caller shows the result. */
export const withdrawCommission = (amount: number, way: WithdrawalMethod, isReady: () => Promise<boolean>) =>
  moveCommission({ amount, way }, () => sendWithdrawal(amount, way), isReady)
