/*
 * Keeps the display mode of goods lists in local storage and renders every component that uses it
 * again when it changes.
 */
import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { localStorage } from '@/base/storage'
import { constKeys } from '@/base/storageKeys'

export type DisplayMode = 'grid' | 'list'

const { subscribe, notify } = createListeners()
/**
 * A missing or unknown stored value counts as 'grid'.
 */
const read = (): DisplayMode =>
  localStorage.getItem(constKeys.SEARCH_DISPLAY_MODE) === 'list' ? 'list' : 'grid'

/** Whether goods lists show cards or rows. All lists share the setting. */
export function useDisplayMode(): [mode: DisplayMode, toggle: () => void] {
  const mode = useSyncExternalStore(subscribe, read)
  return [
    mode,
    () => {
      localStorage.setItem(constKeys.SEARCH_DISPLAY_MODE, mode === 'grid' ? 'list' : 'grid')
      // Must follow the write, because subscribers read the storage again when notified.
      notify()
    },
  ]
}
