import { parseList } from './json'
import { localStorage } from './storage'
import { constKeys } from './storageKeys'

// Storage key of the list of keys that `memberStorage` has written, also in earlier runs of the app.
const listKey = 'memberRecords'

/**
 * Keys of a member's records that the stored list may lack: `getDataWithCache` writes the interests, and earlier
 * versions of the app kept no list.
 */
const unlistedKeys = [
  'userLikeInfoData',
  constKeys.SEARCH_HISTORY_KEY,
  constKeys.DISTRIBUTION_MALL_SEARCH_HISTORY_KEY,
  'declarationOrderData',
  'offlineRechargeEmail',
  'offlineRechargeCompanyIdCard',
  'addrData',
]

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
  const records = [...readKeys(), ...unlistedKeys].flatMap((key): [string, string][] => {
    const text = localStorage.getItem(key)
    localStorage.removeItem(key)
    return text === null ? [] : [[key, text]]
  })
  localStorage.removeItem(listKey)
  return records
}
