import { NavigationContext } from '@react-navigation/native'
import { useContext, useEffect, useRef } from 'react'

/**
 * Tells after a wait whether the member is still on this screen: `if (isScreenActive()) navigation.goBack()`. Who has left,
 * or has opened another screen, is neither led on nor asked anything.
 */
export function useScreenActiveCheck(): () => boolean {
  const screen = useContext(NavigationContext)
  const mounted = useRef(false)
  useEffect(() => {
    mounted.current = true
    return () => void (mounted.current = false)
  }, [])
  return () => mounted.current && (screen?.isFocused() ?? true)
}
