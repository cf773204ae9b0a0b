import type { AppState } from '@/config/stateTypes'

// The store is built on the API tables; what these need of its state they read through this reference.
let read: (() => AppState) | undefined

export function setStateReader(reader: () => AppState) {
  read = reader
}

export const readState = () => read?.()
