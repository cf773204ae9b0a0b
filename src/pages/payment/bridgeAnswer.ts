import type { AppPayResult } from '@/platform/payments'
import { hasAnswered } from '@/utils/otherApp'

export interface BridgeAnswer extends AppPayResult {
  /** The member is back, and nothing is known about the payment. */
  isUnanswered?: boolean
}

export const orReturn = async (payment: Promise<AppPayResult>): Promise<BridgeAnswer> =>
  (await hasAnswered(payment)) ? payment : { isUnanswered: true }
