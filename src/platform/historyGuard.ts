// Web only. Browsers don't reveal the position of the current entry in their history.
// Each entry of the app therefore stores its position in `history.state`.

import { h5Prefix } from '@/base/pagePaths'

interface Position {
  /** Number of the app's entries before this one. */
  before: number
  /**
   * Whether the previous entry belongs to the same document, so that Back fires `popstate` instead of leaving the app.
   */
  isHeard?: boolean
  /**
   * Whether this entry is the guard, an extra entry below the first screen. When Back reaches the guard, the app can
   * close an overlay instead of being left.
   */
  isFloor?: boolean
}

const original = {
  push: window.history.pushState.bind(window.history),
  replace: window.history.replaceState.bind(window.history),
}

/**
 * Whether the entry before this one belongs to the app. For entries without a stored position: those opened by a link
 * or a typed URL.
 */
const isFromApp = () =>
  window.history.length > 1 && document.referrer.startsWith(`${window.location.origin}${h5Prefix}`)
const currentPosition = (): Position => window.history.state?.place ?? { before: isFromApp() ? 1 : 0 }

/** URL of the screen shown last. Guard entries don't change it. */
let lastShownUrl = window.location.href

window.history.pushState = (state, unused, url) => {
  original.push({ ...state, place: { before: currentPosition().before + 1, isHeard: true } }, unused, url)
  lastShownUrl = window.location.href
}
window.history.replaceState = (state, unused, url) => {
  original.replace({ ...state, place: currentPosition() }, unused, url)
  lastShownUrl = window.location.href
}

/**
 * Adds a guard entry below the first screen of a visit. Without it, Back would leave the app instead of closing an
 * overlay.
 */
export function pushHistoryGuard() {
  const place = currentPosition()
  if (place.isHeard) return
  const { state } = window.history
  original.replace({ ...state, place: { ...place, isFloor: true } }, '')
  original.push({ ...state, place: { ...place, isHeard: true } }, '')
}

/**
 * Returns whether Back has reached the guard entry, and turns that entry into a normal one for the last screen: the
 * browser may have no earlier entry to go to.
 */
export function takeHistoryGuard(): boolean {
  const { isFloor, ...place } = currentPosition()
  if (isFloor) original.replace({ ...window.history.state, place }, '', lastShownUrl)
  return Boolean(isFloor)
}

// A visit can begin on a guard entry, for example after a reload.
takeHistoryGuard()

/** Number of the app's history entries before the current one. */
export const historyDepth = () => currentPosition().before
