import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { timeLeft } from '@/base/timeLeft'

import { closeOnBrowserBack } from './closeOnBrowserBack'
import { listenForClose } from './listenForClose'

/** Layers of overlays, from bottom to top. Toasts are above all of them. */
export const layers = ['sheet', 'poster', 'loading', 'preview', 'alert', 'actionSheet'] as const
export type Layer = (typeof layers)[number]

export interface OpenOverlay {
  layer: Layer
  /** Order of opening: within a layer, the latest overlay is on top. */
  order: number
  /** Closes the overlay. Without this function, the back button and Escape act on the view below. */
  requestClose?: () => void
  /**
   * Whether the closing animation runs. The view below can be used again, but the second half of a double press on the
   * back button must not close it.
   */
  isLeaving?: boolean
}

let openOverlays: readonly OpenOverlay[] = []
const { subscribe, notify } = createListeners()
let stopListening = () => {}

function setOpenOverlays(next: readonly OpenOverlay[]) {
  openOverlays = next
  // Android calls the listener that was added last first, so ours must be newer than the navigator's.
  stopListening()
  stopListening = openOverlays.length ? listenForClose(closeTopOverlay) : () => {}
  closeOnBrowserBack(Boolean(openOverlays.at(-1)?.requestClose), closeTopOverlay)
  notify()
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
 * Maximum time in ms between the taps of a double tap. Both are aimed at the same view, even if the first tap has
 * closed it.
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

/**
 * Returns whether another overlay covers the one with this `order`. Without an `order`, returns whether any overlay
 * covers the screens.
 */
export const useIsCovered = (order?: number) =>
  useSyncExternalStore(subscribe, () => {
    const active = openOverlays.filter(({ isLeaving }) => !isLeaving)
    if (order === undefined) return active.length > 0
    return active.some((overlay) => overlay.order === order) && active.at(-1)?.order !== order
  })

let blockedUntil = 0
let blockTime = 0

/** Blocks presses for `time` ms after a view has appeared: such presses were aimed at the previous view. */
export function blockPresses(time: number) {
  const until = Date.now() + time
  if (until <= blockedUntil) return
  blockedUntil = until
  blockTime = time
  notify()
  setTimeout(() => {
    if (blockedUntil !== until) return
    blockedUntil = 0
    notify()
  }, time)
}

/** Blocks presses for the same time again, since a press during the block was meant for the previous screen. */
export const extendPressBlock = () => blockPresses(blockTime)

export const useArePressesBlocked = () => useSyncExternalStore(subscribe, () => blockedUntil > 0)
