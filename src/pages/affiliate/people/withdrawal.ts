import { parseAmount, type Amount } from '@/base/decimal'
import type { ApiResponse } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'

/** "0": to the shipping balance; "1": to Alipay, once the shop has agreed. */
export type Way = '0' | '1'

const quietly = { quiet: true }

/** Asks for the withdrawal. Whoever calls tells the member how it went. */
export function sendWithdrawal(extractAmount: number, way: Way): Promise<ApiResponse> {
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

export async function readCommission(): Promise<Amount> {
  const reply = await mainApi.queryByCollectionUserId({ param: {} }, { reload: true })
  if (!reply.success || !reply.data) throw new Error('The commission did not load')
  return reply.data.commission
}

/** The text that says why an amount cannot be withdrawn. */
export function amountRefusal(typed: string, commission: Amount): string | undefined {
  const amount = parseAmount(typed)
  if (!amount) return 'common.formCheck.pleaseEnterOrSelectCorrectAmount'
  if (amount > Number(commission ?? Infinity)) {
    return 'common.formCheck.pleaseEnterWithdrawAmountLessThanBalance'
  }
}
