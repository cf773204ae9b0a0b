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
    let wasInBackground = AppState.currentState === 'background'
    const subscription = AppState.addEventListener('change', (state) => {
      // iOS: phone calls and system dialogs only make the app "inactive".
      if (state === 'background') wasInBackground = true
      if (state !== 'active' || !wasInBackground) return
      wasInBackground = false
      notify()
    })
    return () => subscription.remove()
  }, [focused])
}
