import { useEffect, useEffectEvent, useRef } from 'react'

import { useScreenFocus } from './useScreenFocus'

/** Runs whenever the member comes back to the screen, not when it first shows. */
export function useOnRefocus(onReturn: () => void) {
  const focused = useScreenFocus()
  const away = useRef(false)
  const comeBack = useEffectEvent(onReturn)
  useEffect(() => {
    if (focused && away.current) comeBack()
    away.current = !focused
  }, [focused])
}
