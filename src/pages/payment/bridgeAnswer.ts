import type { AppPayResult } from '@/platform/payments'
import { hasAnswered } from '@/utils/otherApp'

export interface BridgeAnswer extends AppPayResult {
  /** The member has returned, but the payment app has sent no result. */
  isUnanswered?: boolean
}

export const orReturn = async (payment: Promise<AppPayResult>): Promise<BridgeAnswer> =>
  (await hasAnswered(payment)) ? payment : { isUnanswered: true }
