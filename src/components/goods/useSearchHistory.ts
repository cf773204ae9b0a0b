import { useState } from 'react'

import { parseList } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'

export interface SearchHistoryEntry {
  /** Time of the search in ms. */
  id: string
  text: string
  type: 'search'
}

const maxEntries = 20

const readHistory = (key: string) =>
  parseList<SearchHistoryEntry>(memberStorage.getItem(key)).filter((entry) => typeof entry?.text === 'string')

/** Stores the member's searches under `key`: the latest first, without duplicates. */
export function useSearchHistory(key: string) {
  const [entries, setEntries] = useState(() => readHistory(key))
  return {
    entries,
    add(words: string) {
      const text = words.trim()
      // Another open search may have added entries meanwhile.
      const others = readHistory(key).filter((entry) => entry.text !== text)
      const next = [{ id: String(Date.now()), text, type: 'search' as const }, ...others].slice(0, maxEntries)
      memberStorage.setItem(key, JSON.stringify(next))
      setEntries(next)
    },
    clear() {
      memberStorage.removeItem(key)
      setEntries([])
    },
  }
}

export type SearchHistoryState = ReturnType<typeof useSearchHistory>
