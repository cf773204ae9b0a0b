import { parseRecord } from './json'
import { localStorage } from './storage'

// The member's choices, which are preselected at the next visit. They stay on the device after a sign-out.

const key = 'userStorage'

export const getUserStorage = () => (parseRecord(localStorage.getItem(key)) ?? {}) as Record<string, string>

export const getUserStorageByKey = (name: string): string => getUserStorage()[name] || ''

export const setUserStorage = (choices: Record<string, string>) =>
  localStorage.setItem(key, JSON.stringify({ ...getUserStorage(), ...choices }))

export const setUserStorageByKey = (name: string, value: string) => setUserStorage({ [name]: value })

/** Key of the logistics service that was last used for an address. */
export const logisticServiceKey = (addressId: number | string | undefined) =>
  `user-select-express-${addressId ?? ''}`
