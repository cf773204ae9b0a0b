import type { KeyValueStore } from './storageTypes'

/**
 * Values that could not be stored, because the browser's storage is full or blocked. They are valid until the tab is
 * reloaded.
 */
const unkept = new Map<string, string>()

function openStore() {
  try {
    return window.localStorage
  } catch (error) {
    console.warn('The browser keeps nothing for this page:', String(error))
  }
}

const store = openStore()

export const localStorage: KeyValueStore = {
  getItem: (key) => unkept.get(key) ?? store?.getItem(key) ?? null,
  setItem(key, text, { orOlder = false } = {}) {
    unkept.delete(key)
    try {
      if (store) return store.setItem(key, text)
    } catch (error) {
      console.error('Failed to write storage:', error)
      if (!orOlder) store?.removeItem(key)
    }
    unkept.set(key, text)
  },
  removeItem(key) {
    unkept.delete(key)
    store?.removeItem(key)
  },
  clear() {
    try {
      store?.clear()
      unkept.clear()
      return true
    } catch (error) {
      console.error('Failed to clear storage:', error)
      return false
    }
  },
}
