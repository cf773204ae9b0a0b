import { parseList } from './json'
import { localStorage } from './storage'

// Its list says which keys hold records of the member. It lies in storage too: what an earlier run has written must
// go as well, though the screen that wrote it may not have been loaded since.
const listKey = 'memberRecords'

/** The member's interests, which the start keeps as it keeps the shop's records. */
const interestsKey = 'userLikeInfoData'

const keysInUse = () => parseList<string>(localStorage.getItem(listKey))

/**
 * Storage for what a member has typed, picked or agreed to, and for answers that are about him: drafts, selections,
 * personal details. Used like `localStorage`; all of it goes when he signs out and when another member signs in.
 */
export const memberStorage = {
  getItem: (key: string) => localStorage.getItem(key),
  setItem(key: string, text: string) {
    const keys = keysInUse()
    if (!keys.includes(key)) {
      // Without the list the next member would find all that it names.
      localStorage.setItem(listKey, JSON.stringify([...keys, key]), { orOlder: true })
    }
    localStorage.setItem(key, text)
  },
  removeItem: (key: string) => localStorage.removeItem(key),
}

/** Empties the member's storage and gives what it held. */
export function takeMemberRecords(): [key: string, text: string][] {
  const records = [...keysInUse(), interestsKey].flatMap((key): [string, string][] => {
    const text = localStorage.getItem(key)
    localStorage.removeItem(key)
    return text === null ? [] : [[key, text]]
  })
  localStorage.removeItem(listKey)
  return records
}
