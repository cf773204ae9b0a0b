import type { AppState } from '@/config/stateTypes'

// The store imports the API. These references let the API read the store without a circular import.
let read: (() => AppState) | undefined
let loadShop: (() => Promise<boolean>) | undefined

export function setStateReader(reader: () => AppState) {
  read = reader
}

export const readState = () => read?.()

export function setShopLoader(loader: () => Promise<boolean>) {
  loadShop = loader
}

/** Loads the shop's record if it is missing. */
export const ensureShop = async () => Boolean(await loadShop?.())
