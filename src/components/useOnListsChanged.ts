import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'

import { useOnForeground } from './useOnForeground'
import { useOnRefocus } from './useOnRefocus'
import { useScreenFocus } from './useScreenFocus'

/**
 * Calls `refresh` when the member returns to the screen, and on `notifyListsChanged` while they are there. Calls
 * `onForeground` when they return to the app or the browser tab. For lists and counts of parcels or orders.
 */
export function useOnListsChanged(refresh: () => void, onForeground = refresh) {
  const focused = useScreenFocus()
  const refreshNow = useEffectEvent(refresh)
  useOnRefocus(refresh)
  useOnForeground(onForeground)
  useEffect(
    () => (focused ? $on('create-collection-order-success', () => refreshNow()) : undefined),
    [focused],
  )
}
