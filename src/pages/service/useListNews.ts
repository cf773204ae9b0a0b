import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'
import { useIsHere } from '@/components/useIsHere'
import { useReturn } from '@/components/useReturn'

/**
 * Loads a list again when the member comes back to it, and once more when a form that they left too early is through
 * after all.
 */
export function useListNews(event: 'invoice-filed' | 'invoice-titles-changed', reload: () => void) {
  const isHere = useIsHere()
  const hear = useEffectEvent(() => {
    if (isHere()) reload()
  })
  useReturn(reload)
  useEffect(() => $on(event, () => hear()), [event])
}
