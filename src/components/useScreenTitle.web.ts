import { use, useEffect, useRef, type Ref } from 'react'
import type { TextInstance } from 'react-native'

import { InOverlayContext } from './overlays/InOverlayContext'
import { useScreenFocus } from './useScreenFocus'

const appName = document.title

// Phones name an icon on the home screen after the title of the browser tab, unless the page has these tags.
for (const name of ['application-name', 'apple-mobile-web-app-title']) {
  const tag = document.createElement('meta')
  tag.name = name
  tag.content = appName
  document.head.append(tag)
}

/** Title of the screen on top. `undefined` if that screen has none. */
let shown: { title: string; element: HTMLElement } | undefined
/** Element that had the focus when a screen was opened. `undefined` if no title is to be focused. */
let focusedBefore: Element | null | undefined

function update() {
  document.title = shown ? `${shown.title} - ${appName}` : appName
  if (!shown || focusedBefore === undefined) return
  const focused = document.activeElement
  // The member may have moved the focus meanwhile, or the screen has a field with `autoFocus`.
  if (focused === document.body || (focused === focusedBefore && !focused?.matches('input, textarea'))) {
    shown.element.tabIndex = -1
    shown.element.style.outline = 'none'
    shown.element.focus({ preventScroll: true })
  }
  focusedBefore = undefined
}

/** Delays the new title until the navigator has added its history entry: the former entry would get the title, too. */
const scheduleUpdate = () => void setTimeout(update)

/**
 * Shows the title of a screen in the browser tab, too. Assign the returned `ref` to the title: it gets the focus when
 * the screen opens, so that screen readers announce the screen.
 */
export function useScreenTitle(title: string): Ref<TextInstance> | undefined {
  const text = useRef<TextInstance>(null)
  const isInOverlay = use(InOverlayContext)
  const isOnTop = useScreenFocus() && !isInOverlay
  useEffect(() => {
    if (!title || !isOnTop) return
    const current = { title, element: text.current as unknown as HTMLElement }
    shown = current
    scheduleUpdate()
    return () => {
      // The next screen may have set its title already.
      if (shown === current) shown = undefined
      scheduleUpdate()
    }
  }, [title, isOnTop])
  return text
}

/**
 * Focuses the title of the screen that is opening, unless the focus has moved away from `focused` by then. `undefined`:
 * no title gets the focus.
 */
export function focusNextTitle(focused?: Element | null) {
  focusedBefore = focused
}
