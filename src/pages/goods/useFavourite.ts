import { useEffect, useState, useSyncExternalStore } from 'react'

import { useOnRefocus } from '@/components/useOnRefocus'
import type { Id } from '@/services/mainApi/types'
import { useAppSelector } from '@/store/hooks'
import { openSignIn } from '@/utils/signInPrompt'

import { createFavourite, type FavouriteDetails } from './favourite'

/**
 * Returns whether an item is a favourite or a store is followed, and a function that toggles it. For visitors, the
 * function opens the sign-in.
 *
 * `const [isFavourite, toggle] = useFavourite({ itemShopId })`
 */
export function useFavourite({
  itemId,
  itemShopId,
}: {
  itemId?: Id
  itemShopId?: Id
}): [isFavourite: boolean, toggle: (details?: FavouriteDetails) => void] {
  const { id, memberCode } = useAppSelector((state) => state.user)
  const [favourite] = useState(createFavourite)
  const isFavourite = useSyncExternalStore(favourite.subscribe, favourite.get)

  useEffect(() => {
    const target = itemId ? { collectType: 1 as const, itemId } : { collectType: 2 as const, itemShopId }
    const isReady = id && memberCode && (itemId || itemShopId)
    favourite.setTarget(isReady ? { memberCode, platformType: 'tbGlobal', ...target } : undefined)
  }, [favourite, id, memberCode, itemId, itemShopId])

  useOnRefocus(favourite.refresh)

  return [isFavourite, (details) => (id ? favourite.toggle(details) : openSignIn())]
}
