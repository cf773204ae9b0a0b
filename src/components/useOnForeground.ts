import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'

import { useScreenFocus } from './useScreenFocus'

/**
 * Runs when the member comes back to the app, or to the browser's tab, and finds this screen on top: what stands here may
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
