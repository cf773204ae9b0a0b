import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'

import { useOnRefocus } from './useOnRefocus'
import { useScreenFocus } from './useScreenFocus'

/**
 * Runs when the member comes back to a list or count of parcels or orders, and when something that changes it ends only
 * after they are back (`notifyListsChanged`).
 */
export function useOnListsChanged(refresh: () => void) {
  const focused = useScreenFocus()
  const refreshNow = useEffectEvent(refresh)
  useOnRefocus(refresh)
  useEffect(
    () => (focused ? $on('create-collection-order-success', () => refreshNow()) : undefined),
    [focused],
  )
}
