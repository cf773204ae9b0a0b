import * as Crypto from 'expo-crypto'
import * as SecureStore from 'expo-secure-store'
import { AppState } from 'react-native'
import { createMMKV, deleteMMKV, existsMMKV, type MMKV } from 'react-native-mmkv'

import { $emit } from './events'
import type { KeyValueStore } from './storageTypes'

const storeId = 'member'
const keyName = 'member-store-key'
// The encryption key is readable after the first unlock of the device. It is never copied to another device.
const keychainOptions = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/** Opens the encrypted store. It contains tokens, so its key is in the platform's secure store. */
function openStore(): MMKV | undefined {
  try {
    let key = SecureStore.getItem(keyName, keychainOptions)
    if (!key) {
      // An existing store can't be decrypted without its key: the member has to sign in again.
      if (existsMMKV(storeId)) deleteMMKV(storeId)
      // 16 random bytes in hexadecimal: 32 characters, the longest key that the store accepts.
      key = Array.from(Crypto.getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('')
      SecureStore.setItem(keyName, key, keychainOptions)
    }
    return createMMKV({ id: storeId, encryptionKey: key, encryptionType: 'AES-256' })
  } catch (error) {
    console.error('Failed to open storage:', error)
  }
}

let store = openStore()
/**
 * Changes that could not be stored, because the secure store failed or the device is full; `null` for removed values.
 * They are valid until the app is closed.
 */
const unsaved = new Map<string, string | null>()

if (!store) {
  const retry = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return
    store = openStore()
    // The device is unlocked, so an unreadable encryption key is lost. The next attempt creates a new key.
    if (!store) return void SecureStore.deleteItemAsync(keyName).catch(() => {})
    retry.remove()
    for (const [key, text] of [...unsaved]) {
      if (text === null) localStorage.removeItem(key)
      else localStorage.setItem(key, text)
    }
    $emit('storage-opened')
  })
}

/** Returns whether `work` succeeded. */
function attempt(action: string, work: (store: MMKV) => void): boolean {
  if (!store) return false
  try {
    work(store)
    return true
  } catch (error) {
    console.error(`Failed to ${action}:`, error)
    return false
  }
}

export const localStorage: KeyValueStore = {
  getItem(key) {
    let text = unsaved.get(key)
    if (text === undefined) attempt('read storage', (store) => (text = store.getString(`@${key}`)))
    return text ?? null
  },
  setItem(key, text, { keepOldIfFull = false } = {}) {
    if (attempt('write storage', (store) => store.set(`@${key}`, text))) return void unsaved.delete(key)
    if (!keepOldIfFull) localStorage.removeItem(key)
    unsaved.set(key, text)
  },
  removeItem(key) {
    if (attempt('remove from storage', (store) => store.remove(`@${key}`))) unsaved.delete(key)
    else unsaved.set(key, null)
  },
  clear() {
    const isClear = attempt('clear storage', (store) => store.clearAll())
    if (isClear) unsaved.clear()
    return isClear
  },
}
