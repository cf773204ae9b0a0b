import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'

import { useScreenFocus } from './useScreenFocus'

/**
 * Calls `onForeground` when the app or the browser tab returns to the foreground with this screen on top. Its data may
 * have been changed on another device.
 */
export function useOnForeground(onFront: () => void) {
  const focused = useScreenFocus()
  const comeBack = useEffectEvent(onFront)
  useEffect(() => {
    if (!focused) return
    const front = AppState.addEventListener('change', (state) => state === 'active' && comeBack())
    return () => front.remove()
  }, [focused])
}
