import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { timeLeft } from '@/base/timeLeft'

import { backCloses } from './backCloses'
import { listenForClose } from './listenForClose'

/** Hosts at the root, from bottom to top. Toasts are above them all. */
export const layers = ['sheet', 'poster', 'loading', 'preview', 'alert', 'actionSheet'] as const
export type Layer = (typeof layers)[number]

export interface OpenOverlay {
  layer: Layer
  /** Order of opening: within a layer, the latest overlay is on top. */
  turn: number
  /** Without it, the back button and Escape act on what is below. */
  requestClose?: () => void
  /**
   * Closing: what is below can be used again, but the second half of a double press on the back button must not close
   * it.
   */
  isLeaving?: boolean
}

let open: readonly OpenOverlay[] = []
const { subscribe, tell } = createListeners()
let stopListening = () => {}

function change(next: readonly OpenOverlay[]) {
  open = next
  // The listener added last is called first, so ours must be newer than the navigator's.
  stopListening()
  stopListening = open.length ? listenForClose(closeTopOverlay) : () => {}
  backCloses(Boolean(open.at(-1)?.requestClose), closeTopOverlay)
  tell()
}

let turns = 0
export const nextTurn = () => ++turns

/** Adds an overlay; returns a function that removes it. */
export function addOverlay(overlay: OpenOverlay) {
  const height = ({ layer, turn }: OpenOverlay) => layers.indexOf(layer) * 1e9 + turn
  change([...open, overlay].sort((one, other) => height(one) - height(other)))
  return () => change(open.filter((other) => other !== overlay))
}

/**
 * Time in ms in which a second tap belongs to the first: it was aimed at the same view, even if that has just closed.
 */
export const doubleTapMs = 350

let lastClosing = 0

/** Closes the topmost overlay that can be closed. Returns `false` if there is none. */
function closeTopOverlay(): boolean {
  if (open.some(({ isLeaving }) => isLeaving) && timeLeft(doubleTapMs, lastClosing)) return true
  const top = open.findLast(({ requestClose }) => requestClose)
  if (!top) return false
  lastClosing = Date.now()
  top.requestClose?.()
  return true
}

/** Whether another overlay covers the one with this `turn`; without `turn`, whether any covers the screens. */
export const useIsCovered = (turn?: number) =>
  useSyncExternalStore(subscribe, () => {
    const staying = open.filter(({ isLeaving }) => !isLeaving)
    if (turn === undefined) return staying.length > 0
    return staying.some((overlay) => overlay.turn === turn) && staying.at(-1)?.turn !== turn
  })

let heldUntil = 0
let holdTime = 0

/** Blocks presses for `time` ms after a view has appeared: they were aimed at the one before. */
export function blockPresses(time: number) {
  const until = Date.now() + time
  if (until <= heldUntil) return
  heldUntil = until
  holdTime = time
  tell()
  setTimeout(() => {
    if (heldUntil !== until) return
    heldUntil = 0
    tell()
  }, time)
}

/** Restarts the block: a tap during it was meant for the former screen. */
export const extendPressBlock = () => blockPresses(holdTime)

export const useArePressesBlocked = () => useSyncExternalStore(subscribe, () => heldUntil > 0)
