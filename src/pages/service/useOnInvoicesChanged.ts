import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useOnRefocus } from '@/components/useOnRefocus'

/**
 * Reloads a list when the member returns to it, and on `event`: a form may be saved after the member has already
 * returned.
 */
export function useOnInvoicesChanged(event: 'invoice-filed' | 'invoice-titles-changed', reload: () => void) {
  const isScreenActive = useScreenActiveCheck()
  const reloadIfActive = useEffectEvent(() => {
    if (isScreenActive()) reload()
  })
  useOnRefocus(reload)
  useEffect(() => $on(event, () => reloadIfActive()), [event])
}
