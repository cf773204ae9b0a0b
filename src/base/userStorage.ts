import { parseRecord } from './json'
import { localStorage } from './storage'

// Small choices of the member that the next visit takes up again.

const key = 'userStorage'

export const getUserStorage = () => (parseRecord(localStorage.getItem(key)) ?? {}) as Record<string, string>

export const getUserStorageByKey = (name: string): string => getUserStorage()[name] || ''

export const setUserStorage = (choices: Record<string, string>) =>
  localStorage.setItem(key, JSON.stringify({ ...getUserStorage(), ...choices }))

export const setUserStorageByKey = (name: string, value: string) => setUserStorage({ [name]: value })

/** Under this name lies the code of the logistics service last used for an address. */
export const logisticServiceOf = (addressId: number | string | undefined) =>
  `user-select-express-${addressId ?? ''}`
