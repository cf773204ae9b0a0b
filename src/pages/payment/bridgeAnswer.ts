import { AppState } from 'react-native'

import type { AppPayResult } from '@/platform/payments'

export interface BridgeAnswer extends AppPayResult {
  /** The member is back, and nothing is known about the payment. */
  isUnanswered?: boolean
}

/** Bridges answer as the member comes back; some moments later they will not any more. */
const patience = 2000

/** Who comes back from a payment app by the phone's own means leaves its bridge without an answer. */
export function orReturn(payment: Promise<AppPayResult>): Promise<BridgeAnswer> {
  return new Promise((resolve) => {
    let hasLeft = false
    let timer: ReturnType<typeof setTimeout> | undefined
    const listener = AppState.addEventListener('change', (state) => {
      clearTimeout(timer)
      if (state === 'background') hasLeft = true
      else if (state === 'active' && hasLeft) timer = setTimeout(() => end({ isUnanswered: true }), patience)
    })
    const end = (answer: BridgeAnswer) => {
      clearTimeout(timer)
      listener.remove()
      resolve(answer)
    }
    void payment.then(end)
  })
}
