import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { localStorage } from '@/base/storage'
import { constKeys } from '@/base/storageKeys'

export type DisplayMode = 'grid' | 'list'

const { subscribe, tell } = createListeners()
const read = (): DisplayMode =>
  localStorage.getItem(constKeys.SEARCH_DISPLAY_MODE) === 'list' ? 'list' : 'grid'

/** Whether lists of goods show cards or rows. One choice for all of them. */
export function useDisplayMode(): [mode: DisplayMode, toggle: () => void] {
  const mode = useSyncExternalStore(subscribe, read)
  return [
    mode,
    () => {
      localStorage.setItem(constKeys.SEARCH_DISPLAY_MODE, mode === 'grid' ? 'list' : 'grid')
      tell()
    },
  ]
}
