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

/** State of a favourite button. Optimistic: a tap shows at once, and is rolled back if its request fails. */
export function createFavourite() {
  let key: FavouriteKey | undefined
  let isShown = false
  /** State at the back end; `undefined` while unknown. */
  let isFavourite: boolean | undefined
  let latestTap = 0
  let sending: Promise<unknown> = Promise.resolve()
  const { subscribe, notify } = createListeners()

  const show = (next = false) => {
    isShown = next
    notify()
  }

  const loadState = async (target: FavouriteKey) => {
    const reply = await retryOnce((options) => mallApi.isNewCollect(target, { ...options, quiet: true }))
    return Boolean(unwrapData(reply)?.isFavorited)
  }

  async function check(target: FavouriteKey) {
    try {
      const state = await loadState(target)
      if (target === key) isFavourite = state
    } catch (error) {
      console.warn('Failed to load the state of a favourite:', String(error))
    }
  }

  /** Loads the state and shows it, unless the member has tapped the button since `tapBefore`. */
  async function update(target: FavouriteKey, tapBefore: number) {
    await check(target)
    if (tapBefore === latestTap) show(isFavourite)
  }

  async function send(tap: number, target: FavouriteKey, isOn: boolean, details: FavouriteDetails) {
    if (target === key && isFavourite === undefined) await check(target)
    // Nothing to send: the member tapped before the state had loaded, and the item is a favourite already.
    if (target === key && isFavourite === isOn) return
    try {
      const reply = await sendOrVerify(
        () => (isOn ? mallApi.addNewCollect({ ...details, ...target }) : mallApi.cancelNewCollect(target)),
        async () => (await loadState(target)) === isOn,
      )
      if (target !== key) return
      if (reply.success) isFavourite = isOn
      else if (tap === latestTap) show(isFavourite)
    } catch (error) {
      if (target !== key) return
      showError(error)
      if (tap === latestTap) show(isFavourite)
    }
  }

  return {
    get: () => isShown,
    subscribe,
    /** Switches the button to another item or store, or to `undefined` for visitors. */
    setTarget(next: FavouriteKey | undefined) {
      key = next
      latestTap++
      isFavourite = undefined
      show(false)
      if (!next) return
      const updated = update(next, latestTap)
      sending = sending.then(() => updated)
    },
    /** Loads the state again: the member may have changed it on another screen. */
    refresh() {
      const [target, tapBefore] = [key, latestTap]
      if (target) sending = sending.then(() => update(target, tapBefore))
    },
    toggle(details: FavouriteDetails = {}) {
      if (!key) return
      const [tap, target, isOn] = [++latestTap, key, !isShown]
      show(isOn)
      const isSameSession = createSessionCheck()
      // Sends the taps one after the other, so that the last one wins. Drops those of a member who has signed out.
      sending = sending.then(() => (isSameSession() ? send(tap, target, isOn, details) : undefined))
    },
  }
}
