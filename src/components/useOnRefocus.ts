import { useEffect, useEffectEvent, useRef } from 'react'

import { useScreenFocus } from './useScreenFocus'

/** Calls `onReturn` whenever the member returns to the screen, but not when it is opened. */
export function useOnRefocus(onReturn: () => void) {
  const focused = useScreenFocus()
  const away = useRef(false)
  const comeBack = useEffectEvent(onReturn)
  useEffect(() => {
    if (focused && away.current) comeBack()
    away.current = !focused
  }, [focused])
}
