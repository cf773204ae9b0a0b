import { addition, subtraction, type Amount } from '@/base/decimal'
import { requireSameSession } from '@/base/session'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

/** A balance of the member's, from which money can be moved. */
interface Balance {
  /** Identifies its transfers in the pending requests. */
  name: string
  /** Loads the current amount. */
  read: () => Promise<Amount>
  /** Loads the latest changes, newest first; outgoing amounts are negative. `undefined` if there is no list. */
  listChanges: () => Promise<{ id: string | number; change: Amount }[] | undefined>
  /** Translation key of the error if the balance is too low. */
  insufficient: string
}

interface Now {
  balance: Amount
  entries: Awaited<ReturnType<Balance['listChanges']>>
}

interface Before {
  balance: Amount
  known?: string[]
}

/**
 * Rules for `createIdempotentSubmit`. A transfer has arrived if the list has a new entry of its amount, or if the
 * balance has changed by that amount without an entry.
 */
function asMovement<Wish extends { amount: number }>({ read, listChanges }: Balance) {
  const entries = newEntryRules({
    list: async () => (await listChanges()) ?? [],
    idOf: ({ id }) => id,
    find: (added) => added,
  })
  return {
    async load(_: Wish): Promise<Now> {
      const [balance, entries] = await Promise.all([read(), listChanges()])
      return { balance, entries }
    },
    toSnapshot: (now: Now): Before => ({
      balance: now.balance,
      known: now.entries && entries.toSnapshot(now.entries),
    }),
    find(now: Now, before: Before, { amount }: Wish) {
      // Back ends round to cents.
      const isIt = (change: Amount) => Math.abs(addition(change, amount)) < 0.01
      if (!now.entries || !before.known) {
        const change = subtraction(now.balance, before.balance)
        if (isIt(change)) return true
        if (change !== 0) throw new Error('The balance has changed, and no list says why')
        return undefined
      }
      const changes = (entries.find(now.entries, before.known, undefined) ?? []).map(({ change }) => change)
      const unlisted = changes.reduce<number>(subtraction, subtraction(now.balance, before.balance))
      if (changes.some(isIt) || isIt(unlisted)) return true
      if (unlisted < 0) throw new Error('Money has left, and no entry says why')
      return undefined
    },
  }
}

/**
 * Creates a function that moves money out of a balance, without duplicates after a lost response: `await move({ amount
 * }, () => api.move(…))`. It resolves to `undefined` if the member does not `confirm`.
 */
export function createBalanceTransfer<Wish extends { amount: number }>(balance: Balance) {
  const add = createIdempotentSubmit({ key: balance.name, ...asMovement<Wish>(balance) })

  return async function move(
    wish: Wish,
    send: () => Promise<ApiResponse>,
    confirm = async () => true,
  ): Promise<SubmitResult | undefined> {
    try {
      // The balance on the screen may be out of date.
      const isCovered =
        wish.amount <= Number((await requireSameSession(retryOnce(() => balance.read()))) || 0)
      if (isCovered && !(await requireSameSession(confirm()))) return undefined
      // If the balance is too low, an earlier attempt may have moved the money: report that one first.
      return await add(wish, isCovered ? send : async () => ({ msg: $t(balance.insufficient) }))
    } catch (reason) {
      return { outcome: 'failed', reason }
    }
  }
}
