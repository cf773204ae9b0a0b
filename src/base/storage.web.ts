import type { KeyValueStore } from './storageTypes'

function attempt<Result>(what: string, work: (store: Storage) => Result, otherwise: Result): Result {
  try {
    return work(window.localStorage)
  } catch (error) {
    console.error(`Failed to ${what}:`, error)
    return otherwise
  }
}

export const localStorage: KeyValueStore = {
  getItem: (key) => attempt('read storage', (store) => store.getItem(key), null),
  setItem: (key, text) => attempt('write storage', (store) => store.setItem(key, text), undefined),
  removeItem: (key) => attempt('remove from storage', (store) => store.removeItem(key), undefined),
  clear: () =>
    attempt(
      'clear storage',
      (store) => {
        store.clear()
        return true
      },
      false,
    ),
}
