import { addition, subtraction, type Amount } from '@/base/decimal'
import { requireSameSession } from '@/base/session'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'

/** A balance of the member from which money can be transferred. */
interface Balance {
  /** Identifies transfers from this balance among the pending requests. */
  name: string
  /** Loads the current amount of the balance. */
  read: () => Promise<Amount>
  /** Loads the latest changes, newest first; outgoing amounts are negative. `undefined` if there is no list. */
  listChanges: () => Promise<{ id: string | number; change: Amount }[] | undefined>
  /** Translation key of the error if the balance is too low. */
  insufficient: string
}

interface Current {
  balance: Amount
  entries: Awaited<ReturnType<Balance['listChanges']>>
}

interface Snapshot {
  balance: Amount
  known?: string[]
}

/**
 * Rules for `createIdempotentSubmit`. A transfer has arrived if the list of changes has a new entry with its amount, or
 * if the balance has decreased by its amount without an entry.
 */
function transferRules<Input extends { amount: number }>({ read, listChanges }: Balance) {
  const entries = newEntryRules({
    list: async () => (await listChanges()) ?? [],
    idOf: ({ id }) => id,
    find: (added) => added,
  })
  return {
    async load(_: Input): Promise<Current> {
      const [balance, entries] = await Promise.all([read(), listChanges()])
      return { balance, entries }
    },
    toSnapshot: (current: Current): Snapshot => ({
      balance: current.balance,
      known: current.entries && entries.toSnapshot(current.entries),
    }),
    find(current: Current, snapshot: Snapshot, { amount }: Input) {
      // Back ends round to cents.
      const matches = (change: Amount) => Math.abs(addition(change, amount)) < 0.01
      if (!current.entries || !snapshot.known) {
        const change = subtraction(current.balance, snapshot.balance)
        if (matches(change)) return true
        if (change !== 0) throw new Error('The balance has changed for an unknown reason')
        return undefined
      }
      const changes = (entries.find(current.entries, snapshot.known, undefined) ?? []).map(
        ({ change }) => change,
      )
      const unlisted = changes.reduce<number>(subtraction, subtraction(current.balance, snapshot.balance))
      if (changes.some(matches) || matches(unlisted)) return true
      if (unlisted < 0) throw new Error('The balance has decreased without an entry in the list')
      return undefined
    },
  }
}

/**
 * Creates a function that moves money out of a balance, without duplicates after a lost response. It resolves to
 * `undefined` if the member does not `confirm`.
 *
 * `await move({ amount }, () => api.move(…))`
 */
export function createBalanceTransfer<Input extends { amount: number }>(balance: Balance) {
  const add = createIdempotentSubmit({ key: balance.name, ...transferRules<Input>(balance) })

  return async function move(
    input: Input,
    send: () => Promise<ApiResponse>,
    confirm = async () => true,
  ): Promise<SubmitResult | undefined> {
    try {
      // Recheck the balance, since the amount on the screen may be out of date.
      const isCovered =
        input.amount <= Number((await requireSameSession(retryOnce(() => balance.read()))) || 0)
      if (isCovered && !(await requireSameSession(confirm()))) return undefined
      // If the balance is too low, an earlier attempt may have moved the money: report that one first.
      return await add(input, isCovered ? send : async () => ({ msg: $t(balance.insufficient) }))
    } catch (reason) {
      return { outcome: 'failed', reason }
    }
  }
}
