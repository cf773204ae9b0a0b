import { useNavigation } from '@react-navigation/native'
import { useState } from 'react'

import type { ReplaceScreen } from './paymentFlow'

/** Moves on from this screen itself, also while another one lies on top of it. The function stays the same. */
export function useReplaceScreen(): ReplaceScreen {
  const navigation = useNavigation()
  const [leave] = useState((): ReplaceScreen => (action) => {
    navigation.dispatch({ ...action, target: navigation.getState()?.key })
  })
  return leave
}
