import { useNavigation } from '@react-navigation/native'
import { useState } from 'react'

import type { Leave } from './payRoads'

/** Moves on from this screen itself, also while another one lies on top of it. The function stays the same. */
export function useLeave(): Leave {
  const navigation = useNavigation()
  const [leave] = useState((): Leave => (action) => {
    navigation.dispatch({ ...action, target: navigation.getState()?.key })
  })
  return leave
}
