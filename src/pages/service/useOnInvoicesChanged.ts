import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useOnRefocus } from '@/components/useOnRefocus'

/**
 * Loads a list again when the member comes back to it, and once more when a form that they left too early is through
 * after all.
 */
export function useOnInvoicesChanged(event: 'invoice-filed' | 'invoice-titles-changed', reload: () => void) {
  const isScreenActive = useScreenActiveCheck()
  const hear = useEffectEvent(() => {
    if (isScreenActive()) reload()
  })
  useOnRefocus(reload)
  useEffect(() => $on(event, () => hear()), [event])
}
