import * as Crypto from 'expo-crypto'
import * as SecureStore from 'expo-secure-store'
import { AppState } from 'react-native'
import { createMMKV, deleteMMKV, existsMMKV, type MMKV } from 'react-native-mmkv'

import { $emit } from './events'
import type { KeyValueStore } from './storageTypes'

const storeId = 'member'
const keyName = 'member-store-key'
// Also while the phone is locked again, but never on another one: a copy of this phone is not signed in.
const onThisPhone = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/** Tokens lie in this store, so it is encrypted with a key that only the platform's secure store knows. */
function openStore(): MMKV | undefined {
  try {
    let key = SecureStore.getItem(keyName, onThisPhone)
    if (!key) {
      // Without its key an older store cannot be read any more: the member signs in again.
      if (existsMMKV(storeId)) deleteMMKV(storeId)
      // 16 random bytes as hexadecimal digits: the store takes exactly 32 characters.
      key = Array.from(Crypto.getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('')
      SecureStore.setItem(keyName, key, onThisPhone)
    }
    return createMMKV({ id: storeId, encryptionKey: key, encryptionType: 'AES-256' })
  } catch (error) {
    console.error('Failed to open storage:', error)
  }
}

let store = openStore()
/**
 * What was written, and removed, while the secure store gave no key or the phone was full. It holds for as long as the app
 * runs: the member can use it all the same.
 */
const waiting = new Map<string, string | null>()

if (!store) {
  const retry = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return
    store = openStore()
    // The phone is unlocked now, so a key that still cannot be read is lost: the next time makes a new one.
    if (!store) return void SecureStore.deleteItemAsync(keyName).catch(() => {})
    retry.remove()
    for (const [key, text] of [...waiting]) {
      if (text === null) localStorage.removeItem(key)
      else localStorage.setItem(key, text)
    }
    $emit('storage-opened')
  })
}

/** Whether that has worked. */
function attempt(what: string, work: (store: MMKV) => void): boolean {
  if (!store) return false
  try {
    work(store)
    return true
  } catch (error) {
    console.error(`Failed to ${what}:`, error)
    return false
  }
}

export const localStorage: KeyValueStore = {
  getItem(key) {
    let text = waiting.get(key)
    if (text === undefined) attempt('read storage', (store) => (text = store.getString(`@${key}`)))
    return text ?? null
  },
  setItem(key, text, { orOlder = false } = {}) {
    if (attempt('write storage', (store) => store.set(`@${key}`, text))) return void waiting.delete(key)
    if (!orOlder) localStorage.removeItem(key)
    waiting.set(key, text)
  },
  removeItem(key) {
    if (attempt('remove from storage', (store) => store.remove(`@${key}`))) waiting.delete(key)
    else waiting.set(key, null)
  },
  clear() {
    const isClear = attempt('clear storage', (store) => store.clearAll())
    if (isClear) waiting.clear()
    return isClear
  },
}
