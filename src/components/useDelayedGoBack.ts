import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef } from 'react'

import { saveGetback } from '@/utils/navigation'

/** Goes back after a delay in which the member can read the result, unless they have left the screen by then. */
export function useDelayedGoBack() {
  const navigation = useNavigation()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  return (wait = 1000) => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      if (navigation.isFocused()) saveGetback(navigation)
    }, wait)
  }
}
