import type { AppState } from '@/config/stateTypes'

// The store is built on the API tables; what these need of it they reach through these references.
let read: (() => AppState) | undefined
let loadShop: (() => Promise<boolean>) | undefined

export function setStateReader(reader: () => AppState) {
  read = reader
}

export const readState = () => read?.()

export function setShopLoader(loader: () => Promise<boolean>) {
  loadShop = loader
}

/** Asks for the shop's record if the start has not brought it. */
export const ensureShop = async () => Boolean(await loadShop?.())
