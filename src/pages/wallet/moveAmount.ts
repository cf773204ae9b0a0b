import { subtraction, type Amount } from '@/base/decimal'
import { findMark, isUnderWay, lookUntilAnswered, markSent, removeMark } from '@/base/underWay'
import { isSignedOut, type ApiResponse } from '@/services/envelope'

/** Money of the member's that can be moved elsewhere. */
export interface Balance<Way extends unknown[] = []> {
  /** Tells its moves from those of other balances. */
  name: string
  send: (amount: number, ...way: Way) => Promise<ApiResponse>
  /** What it holds at this moment; rejects when that cannot be had. */
  readBalance: () => Promise<Amount>
}

export interface Outcome {
  /** Whether this money is known to have moved: by this try, or by an earlier one whose reply was lost. */
  moved: boolean
  reply?: ApiResponse
  /** The reply of this try was lost. */
  error?: unknown
}

interface Move {
  amount: number
  way: string
  /** What the balance holds once this has taken effect. */
  expected: number
}

/**
 * Moves amounts out of a balance, each once. After a lost reply the balance tells whether the money has moved. While
 * that is not certain, the next try looks first, and does not send the same again if it has.
 */
export function createMover<Way extends unknown[]>({ name, send, readBalance }: Balance<Way>) {
  let inDoubt: Move | undefined

  /** The move in doubt, if it has taken effect. */
  async function findMoved() {
    const move = inDoubt ?? (isUnderWay(name) ? findMark<Move>(name)?.note : undefined)
    if (!move) return undefined
    const hasMoved = await lookUntilAnswered(
      name,
      async () => Number((await readBalance()) || 0) === move.expected,
    )
    if (!hasMoved) return undefined
    inDoubt = undefined
    return move
  }

  return async function move(amount: number, balance: Amount, ...way: Way): Promise<Outcome> {
    const isThis = (other: Move) => other.amount === amount && other.way === way.join()
    let left = balance
    try {
      const earlier = await findMoved()
      if (earlier && isThis(earlier)) return { moved: true }
      if (earlier) left = earlier.expected
    } catch (error) {
      return { moved: false, error }
    }
    inDoubt = { amount, way: way.join(), expected: subtraction(left, amount) }
    markSent(name, inDoubt)
    try {
      const reply = await send(amount, ...way).finally(() => removeMark(name))
      inDoubt = undefined
      return { moved: Boolean(reply.success), reply }
    } catch (error) {
      if (isSignedOut(error)) inDoubt = undefined
      return { moved: Boolean(await findMoved().catch(() => undefined)), error }
    }
  }
}
