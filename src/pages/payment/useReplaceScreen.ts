import { useNavigation } from '@react-navigation/native'
import { useState } from 'react'

import type { ReplaceScreen } from './paymentFlow'

/**
 * Returns a function that replaces this screen, even if another one covers it. The function is stable across renders.
 */
export function useReplaceScreen(): ReplaceScreen {
  const navigation = useNavigation()
  const [leave] = useState((): ReplaceScreen => (action) => {
    navigation.dispatch({ ...action, target: navigation.getState()?.key })
  })
  return leave
}
