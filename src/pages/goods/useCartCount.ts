import { useEffect, useEffectEvent, useState } from 'react'

import { keepSession } from '@/base/session'
import { useLatest } from '@/components/useLatest'
import { mallApi } from '@/services/mallApi'
import { useAppState } from '@/store/useAppState'

import type { Market } from './market'

/** How many lines lie in the member's cart; 0 while that is not known. `refresh` asks again. */
export function useCartCount({ origin }: Market) {
  const isSignedIn = useAppState((state) => Boolean(state.user.id))
  const [count, setCount] = useState(0)
  const start = useLatest()

  async function refresh() {
    if (!isSignedIn) return setCount(0)
    const isLatest = start()
    const isSameSession = keepSession()
    try {
      const { data } = await mallApi.tbGlobalItemsToCartList({ param: { pageNo: 0, origin, pageSize: 10 } })
      if (data && isLatest() && isSameSession()) setCount(data.totalRecord ?? 0)
    } catch (error) {
      console.warn('The cart was not counted:', String(error))
    }
  }
  const open = useEffectEvent(() => void refresh())
  useEffect(() => open(), [isSignedIn])

  return { count, refresh }
}
