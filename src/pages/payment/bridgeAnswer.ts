import type { AppPayResult } from '@/platform/payments'
import { hasResponded } from '@/utils/otherApp'

export interface BridgeAnswer extends AppPayResult {
  /** The member has returned, but the payment app has sent no result. */
  hasNoResult?: boolean
}

export const resultOrReturn = async (payment: Promise<AppPayResult>): Promise<BridgeAnswer> =>
  (await hasResponded(payment)) ? payment : { hasNoResult: true }
