import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef } from 'react'

import { saveGetback } from '@/utils/navigation'

/** Goes back after a moment in which the member reads what was done, unless they have left by then. */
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
