import { NavigationContext } from '@react-navigation/native'
import { useContext, useEffect, useRef } from 'react'

/**
 * Returns a function that checks, after an `await`, whether the member is still on this screen: `if (isScreenActive())
 * navigation.goBack()`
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
