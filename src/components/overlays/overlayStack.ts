import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { timeLeft } from '@/base/timeLeft'

import { backCloses } from './backCloses'
import { listenForClose } from './listenForClose'

/** The hosts at the root, from below. A toast lies above them all. */
export const layers = ['sheet', 'poster', 'loading', 'preview', 'alert', 'actionSheet'] as const
export type Layer = (typeof layers)[number]

export interface OpenOverlay {
  layer: Layer
  /** Its turn among those drawn: what is drawn later lies above within a layer. */
  turn: number
  /** Absent: the back button and Escape act on what lies below. */
  requestClose?: () => void
  /** On its way out: what lies below is in reach again, but the second half of a double press is not meant for it. */
  isLeaving?: boolean
}

let open: readonly OpenOverlay[] = []
const { subscribe, tell } = createListeners()
let stopListening = () => {}

function change(next: readonly OpenOverlay[]) {
  open = next
  // The listener added last hears the back button first, so ours must be newer than the navigator's.
  stopListening()
  stopListening = open.length ? listenForClose(closeTopOverlay) : () => {}
  backCloses(Boolean(open.at(-1)?.requestClose), closeTopOverlay)
  tell()
}

let turns = 0
export const nextTurn = () => ++turns

/** Puts an overlay in its place; returns what takes it away. */
export function addOverlay(overlay: OpenOverlay) {
  const height = ({ layer, turn }: OpenOverlay) => layers.indexOf(layer) * 1e9 + turn
  change([...open, overlay].sort((one, other) => height(one) - height(other)))
  return () => change(open.filter((other) => other !== overlay))
}

/** Within this time a second tap belongs to the first: to what was there when the member aimed. */
export const doubleTapMs = 350

let lastClosing = 0

/** Asks the topmost overlay that listens to close; false when there is none. */
function closeTopOverlay(): boolean {
  if (open.some(({ isLeaving }) => isLeaving) && timeLeft(doubleTapMs, lastClosing)) return true
  const top = open.findLast(({ requestClose }) => requestClose)
  if (!top) return false
  lastClosing = Date.now()
  top.requestClose?.()
  return true
}

/** Whether something lies over the overlay of this turn; without one, over the screens. */
export const useIsCovered = (turn?: number) =>
  useSyncExternalStore(subscribe, () => {
    const staying = open.filter(({ isLeaving }) => !isLeaving)
    if (turn === undefined) return staying.length > 0
    return staying.some((overlay) => overlay.turn === turn) && staying.at(-1)?.turn !== turn
  })

let heldUntil = 0
let holdTime = 0

/** Keeps presses from what has just come to light, for what is left of a double tap. */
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

/** Who keeps tapping still means what was there before. */
export const extendPressBlock = () => blockPresses(holdTime)

export const useArePressesBlocked = () => useSyncExternalStore(subscribe, () => heldUntil > 0)
