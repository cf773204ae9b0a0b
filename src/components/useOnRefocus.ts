import { useEffect, useEffectEvent, useRef } from 'react'

import { useScreenFocus } from './useScreenFocus'

/** Calls `onReturn` whenever the member returns to the screen, but not when it is opened. */
export function useOnRefocus(onReturn: () => void) {
  const focused = useScreenFocus()
  const wasAway = useRef(false)
  const notify = useEffectEvent(onReturn)
  useEffect(() => {
    if (focused && wasAway.current) notify()
    wasAway.current = !focused
  }, [focused])
}
