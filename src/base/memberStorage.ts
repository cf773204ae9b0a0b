import { parseList } from './json'
import { localStorage } from './storage'

// Storage key of the list of keys that `memberStorage` has written, also in earlier runs of the app.
const listKey = 'memberRecords'

/** Key of the member's interests. `getDataWithCache` writes them, so their key is not in the stored list. */
const interestsKey = 'userLikeInfoData'

const readKeys = () => parseList<string>(localStorage.getItem(listKey))

/**
 * Storage for everything that belongs to one member: drafts, selections, consents, personal data in responses. Used like
 * `localStorage`, but emptied when their session ends.
 */
export const memberStorage = {
  getItem: (key: string) => localStorage.getItem(key),
  setItem(key: string, text: string) {
    const keys = readKeys()
    if (!keys.includes(key)) {
      // If storage is full, keep the former list: a sign-out needs it to remove this member's records.
      localStorage.setItem(listKey, JSON.stringify([...keys, key]), { keepOldIfFull: true })
    }
    localStorage.setItem(key, text)
  },
  removeItem: (key: string) => localStorage.removeItem(key),
}

/** Empties the member's storage and returns its records. */
export function takeMemberRecords(): [key: string, text: string][] {
  const records = [...readKeys(), interestsKey].flatMap((key): [string, string][] => {
    const text = localStorage.getItem(key)
    localStorage.removeItem(key)
    return text === null ? [] : [[key, text]]
  })
  localStorage.removeItem(listKey)
  return records
}
