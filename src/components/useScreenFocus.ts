import { NavigationContext } from '@react-navigation/native'
import { useContext, useSyncExternalStore } from 'react'

/** Whether the screen around this component is on top; `true` outside of any screen. */
export function useScreenFocus(): boolean {
  const screen = useContext(NavigationContext)
  const subscribe = (listener: () => void) => {
    const stops = [screen?.addListener('focus', listener), screen?.addListener('blur', listener)]
    return () => stops.forEach((stop) => stop?.())
  }
  return useSyncExternalStore(subscribe, () => screen?.isFocused() ?? true)
}
