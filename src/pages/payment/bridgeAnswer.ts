import type { AppPayResult } from '@/platform/payments'
import { hasAnswered } from '@/utils/otherApp'

export interface BridgeAnswer extends AppPayResult {
  /** The member has returned, but the payment app has sent no result. */
  hasNoResult?: boolean
}

export const resultOrReturn = async (payment: Promise<AppPayResult>): Promise<BridgeAnswer> =>
  (await hasAnswered(payment)) ? payment : { hasNoResult: true }
