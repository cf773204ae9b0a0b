import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { timeLeft } from '@/base/timeLeft'

import { closeOnBrowserBack } from './closeOnBrowserBack'
import { listenForClose } from './listenForClose'

/** Hosts at the root, from bottom to top. Toasts are above them all. */
export const layers = ['sheet', 'poster', 'loading', 'preview', 'alert', 'actionSheet'] as const
export type Layer = (typeof layers)[number]

export interface OpenOverlay {
  layer: Layer
  /** Order of opening: within a layer, the latest overlay is on top. */
  order: number
  /** Without it, the back button and Escape act on what is below. */
  requestClose?: () => void
  /**
   * Closing: what is below can be used again, but the second half of a double press on the back button must not close
   * it.
   */
  isLeaving?: boolean
}

let openOverlays: readonly OpenOverlay[] = []
const { subscribe, tell } = createListeners()
let stopListening = () => {}

function setOpenOverlays(next: readonly OpenOverlay[]) {
  openOverlays = next
  // The listener added last is called first, so ours must be newer than the navigator's.
  stopListening()
  stopListening = openOverlays.length ? listenForClose(closeTopOverlay) : () => {}
  closeOnBrowserBack(Boolean(openOverlays.at(-1)?.requestClose), closeTopOverlay)
  tell()
}

let lastOrder = 0
export const nextOrder = () => ++lastOrder

/** Adds an overlay; returns a function that removes it. */
export function addOverlay(overlay: OpenOverlay) {
  const rank = ({ layer, order }: OpenOverlay) => layers.indexOf(layer) * 1e9 + order
  setOpenOverlays([...openOverlays, overlay].sort((one, other) => rank(one) - rank(other)))
  return () => setOpenOverlays(openOverlays.filter((other) => other !== overlay))
}

/**
 * Time in ms in which a second tap belongs to the first: it was aimed at the same view, even if that has just closed.
 */
export const doubleTapMs = 350

let lastClosing = 0

/** Closes the topmost overlay that can be closed. Returns `false` if there is none. */
function closeTopOverlay(): boolean {
  if (openOverlays.some(({ isLeaving }) => isLeaving) && timeLeft(doubleTapMs, lastClosing)) return true
  const top = openOverlays.findLast(({ requestClose }) => requestClose)
  if (!top) return false
  lastClosing = Date.now()
  top.requestClose?.()
  return true
}

/** Whether another overlay covers the one with this `order`; without an `order`, whether any covers the screens. */
export const useIsCovered = (order?: number) =>
  useSyncExternalStore(subscribe, () => {
    const active = openOverlays.filter(({ isLeaving }) => !isLeaving)
    if (order === undefined) return active.length > 0
    return active.some((overlay) => overlay.order === order) && active.at(-1)?.order !== order
  })

let blockedUntil = 0
let blockTime = 0

/** Blocks presses for `time` ms after a view has appeared: they were aimed at the one before. */
export function blockPresses(time: number) {
  const until = Date.now() + time
  if (until <= blockedUntil) return
  blockedUntil = until
  blockTime = time
  tell()
  setTimeout(() => {
    if (blockedUntil !== until) return
    blockedUntil = 0
    tell()
  }, time)
}

/** Restarts the block: a tap during it was meant for the former screen. */
export const extendPressBlock = () => blockPresses(blockTime)

export const useArePressesBlocked = () => useSyncExternalStore(subscribe, () => blockedUntil > 0)
