import type { KeyValueStore } from './storageTypes'

/**
 * Values that could not be stored, because the browser's storage is full or blocked. They are valid until the tab is
 * reloaded.
 */
const unsaved = new Map<string, string>()

function openStore() {
  try {
    return window.localStorage
  } catch (error) {
    console.warn('The browser blocks local storage:', String(error))
  }
}

const store = openStore()

export const localStorage: KeyValueStore = {
  getItem: (key) => unsaved.get(key) ?? store?.getItem(key) ?? null,
  setItem(key, text, { keepOldIfFull = false } = {}) {
    unsaved.delete(key)
    try {
      if (store) return store.setItem(key, text)
    } catch (error) {
      console.error('Failed to write storage:', error)
      if (!keepOldIfFull) store?.removeItem(key)
    }
    unsaved.set(key, text)
  },
  removeItem(key) {
    unsaved.delete(key)
    store?.removeItem(key)
  },
  clear() {
    try {
      store?.clear()
      unsaved.clear()
      return true
    } catch (error) {
      console.error('Failed to clear storage:', error)
      return false
    }
  },
}
