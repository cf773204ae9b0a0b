import { subtraction, type Amount } from '@/base/decimal'
import { isSignedOut, type ApiResponse } from '@/services/envelope'

/** Money of the member's that can be moved elsewhere. */
export interface Balance<Way extends unknown[] = []> {
  send: (amount: number, ...way: Way) => Promise<ApiResponse>
  /** What it holds at this moment; rejects when that cannot be had. */
  readBalance: () => Promise<Amount>
}

export interface Outcome {
  /** Whether money is known to have moved: by this try, or by an earlier one whose reply was lost. */
  moved: boolean
  reply?: ApiResponse
  /** The reply of this try was lost. */
  error?: unknown
}

/**
 * Moves amounts out of a balance, each once. After a lost reply the balance tells whether the money has moved. While
 * that is not certain, the next try looks first, and sends nothing if it has.
 */
export function createMover<Way extends unknown[]>({ send, readBalance }: Balance<Way>) {
  /** What the balance holds once the move in doubt has taken effect. */
  let expected: number | undefined

  async function hasMoved() {
    if (expected === undefined || Number((await readBalance()) || 0) !== expected) return false
    expected = undefined
    return true
  }

  return async function move(amount: number, balance: Amount, ...way: Way): Promise<Outcome> {
    try {
      if (await hasMoved()) return { moved: true }
    } catch (error) {
      return { moved: false, error }
    }
    expected = subtraction(balance, amount)
    try {
      const reply = await send(amount, ...way)
      expected = undefined
      return { moved: Boolean(reply.success), reply }
    } catch (error) {
      if (isSignedOut(error)) expected = undefined
      return { moved: await hasMoved().catch(() => false), error }
    }
  }
}
