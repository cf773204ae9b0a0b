import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'

import { useOnRefocus } from './useOnRefocus'
import { useScreenFocus } from './useScreenFocus'

/**
 * Calls `refresh` when the member returns to the screen, and on `notifyListsChanged` while they are there. For lists
 * and counts of parcels or orders.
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
