import { createListeners } from '@/base/listeners'
import { createSessionCheck } from '@/base/session'
import { unwrapData } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mallApi } from '@/services/mallApi'
import type { FavoriteItem } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { showError } from '@/utils/errors'

/** Identifies a favourite: the member, and the item or store. */
export type FavouriteKey = Pick<
  FavoriteItem,
  'memberCode' | 'platformType' | 'collectType' | 'itemId' | 'itemShopId'
>
export type FavouriteDetails = Partial<Omit<FavoriteItem, keyof FavouriteKey>> &
  Pick<FavoriteItem, 'itemShopId'>

/** State of a favourite button. A tap shows at once, and is undone if its request fails. */
export function createFavourite() {
  let key: FavouriteKey | undefined
  let isShown = false
  /** State at the back end; `undefined` while unknown. */
  let isKept: boolean | undefined
  let wish = 0
  let sending: Promise<unknown> = Promise.resolve()
  const { subscribe, tell } = createListeners()

  const show = (next = false) => {
    isShown = next
    tell()
  }

  const ask = async (about: FavouriteKey) => {
    const reply = await retryOnce((how) => mallApi.isNewCollect(about, { ...how, quiet: true }))
    return Boolean(unwrapData(reply)?.isFavorited)
  }

  async function check(about: FavouriteKey) {
    const asked = wish
    try {
      const answer = await ask(about)
      if (about !== key) return
      isKept = answer
      if (asked === wish) show(isKept)
    } catch (error) {
      console.warn('Is it a favourite?', String(error))
    }
  }

  async function send(own: number, target: FavouriteKey, keeps: boolean, details: FavouriteDetails) {
    if (target === key && isKept === undefined) await check(target)
    // The star was empty only because its state was unknown: the item is a favourite already.
    if (target === key && isKept === keeps) return
    try {
      const reply = await sendOrVerify(
        () => (keeps ? mallApi.addNewCollect({ ...details, ...target }) : mallApi.cancelNewCollect(target)),
        async () => (await ask(target)) === keeps,
      )
      if (target !== key) return
      if (reply.success) isKept = keeps
      else if (own === wish) show(isKept)
    } catch (error) {
      if (target !== key) return
      showError(error)
      if (own === wish) show(isKept)
    }
  }

  return {
    get: () => isShown,
    subscribe,
    /** Switches to this item or store, or to none if nobody has signed in. */
    follow(next: FavouriteKey | undefined) {
      key = next
      wish++
      isKept = undefined
      show(false)
      if (!next) return
      const checked = check(next)
      sending = sending.then(() => checked)
    },
    toggle(details: FavouriteDetails = {}) {
      if (!key) return
      const [own, target, keeps] = [++wish, key, !isShown]
      show(keeps)
      const isSameSession = createSessionCheck()
      // In order, so that the back end ends up with the last tap. Taps of a former member are dropped.
      sending = sending.then(() => (isSameSession() ? send(own, target, keeps, details) : undefined))
    },
  }
}
