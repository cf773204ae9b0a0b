import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'

import { useScreenFocus } from './useScreenFocus'

/**
 * Calls `onForeground` when the app or the browser tab returns to the foreground with this screen on top. The data of
 * the screen may have been changed on another device.
 */
export function useOnForeground(onForeground: () => void) {
  const focused = useScreenFocus()
  const notify = useEffectEvent(onForeground)
  useEffect(() => {
    if (!focused) return
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && notify())
    return () => subscription.remove()
  }, [focused])
}
