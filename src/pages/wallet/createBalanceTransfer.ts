import { addition, subtraction, type Amount } from '@/base/decimal'
import { requireSameSession } from '@/base/session'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

/** Money of the member's that can be moved elsewhere. */
interface Balance {
  /** Tells its moves from others. */
  name: string
  /** What it holds at this moment. */
  read: () => Promise<Amount>
  /** What has come in or, below 0, gone out: the newest first. Nothing where only the balance can tell. */
  listChanges: () => Promise<{ id: string | number; change: Amount }[] | undefined>
  /** Key of the text for more than it holds. */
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
 * A new entry of that amount tells that it has left the balance, and so does the balance itself where the list does not
 * show it, or not yet.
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
      // Back ends book whole cents.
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
 * Moves amounts out of a balance, each once: `await move({ amount }, () => api.move(…))`. Gives nothing where the member
 * does not `confirm` it.
 */
export function createBalanceTransfer<Wish extends { amount: number }>(balance: Balance) {
  const add = createIdempotentSubmit({ key: balance.name, ...asMovement<Wish>(balance) })

  return async function move(
    wish: Wish,
    send: () => Promise<ApiResponse>,
    confirm = async () => true,
  ): Promise<SubmitResult | undefined> {
    try {
      // The screen may show what there was before a refund, or before a payment in another tab.
      const isCovered =
        wish.amount <= Number((await requireSameSession(retryOnce(() => balance.read()))) || 0)
      if (isCovered && !(await requireSameSession(confirm()))) return undefined
      // Where it is not, an earlier try may have taken the money: the member hears of that first.
      return await add(wish, isCovered ? send : async () => ({ msg: $t(balance.insufficient) }))
    } catch (reason) {
      return { outcome: 'failed', reason }
    }
  }
}
