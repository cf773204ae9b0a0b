// For browsers only. They do not tell a page where in its history it stands: each entry notes that for itself.

import { h5Prefix } from '@/base/pagePaths'

interface Place {
  /** How many of the shop's pages lie before this one. */
  before: number
  /** The entry beneath is of the same page, which so hears of a step back. */
  isHeard?: boolean
  /** Lies beneath the first screen, to give Back a step to take. */
  isFloor?: boolean
}

const own = {
  push: window.history.pushState.bind(window.history),
  replace: window.history.replaceState.bind(window.history),
}

/** An address that a link or a member has opened has no note yet. In a window of its own nothing lies before it. */
const isFromShop = () =>
  window.history.length > 1 && document.referrer.startsWith(`${window.location.origin}${h5Prefix}`)
const here = (): Place => window.history.state?.place ?? { before: isFromShop() ? 1 : 0 }

/** The address on which the member was last, floors apart. */
let shown = window.location.href

window.history.pushState = (state, unused, address) => {
  own.push({ ...state, place: { before: here().before + 1, isHeard: true } }, unused, address)
  shown = window.location.href
}
window.history.replaceState = (state, unused, address) => {
  own.replace({ ...state, place: here() }, unused, address)
  shown = window.location.href
}

/**
 * From the first entry of a visit, Back would leave the page for good: a second entry on top of it gives Back a step to
 * take.
 */
export function pushHistoryGuard() {
  const place = here()
  if (place.isHeard) return
  const { state } = window.history
  own.replace({ ...state, place: { ...place, isFloor: true } }, '')
  own.push({ ...state, place: { ...place, isHeard: true } }, '')
}

/**
 * Whether Back has led to the floor. It is none any longer: where the browser has nothing beneath, the member stays on
 * it with the screen that he has seen last.
 */
export function takeHistoryGuard(): boolean {
  const { isFloor, ...place } = here()
  if (isFloor) own.replace({ ...window.history.state, place }, '', shown)
  return Boolean(isFloor)
}

// Who has come straight to a floor sees its screen.
takeHistoryGuard()

/** How many of the shop's pages lie before this one. */
export const historyDepth = () => here().before
