import * as Crypto from 'expo-crypto'
import * as SecureStore from 'expo-secure-store'
import { AppState } from 'react-native'
import { createMMKV, deleteMMKV, existsMMKV, type MMKV } from 'react-native-mmkv'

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
/** What was written and removed while the secure store gave no key; the member can use the app all the same. */
const waiting = new Map<string, string | null>()

if (!store) {
  const retry = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return
    store = openStore()
    // The phone is unlocked now, so a key that still cannot be read is lost: the next time makes a new one.
    if (!store) return void SecureStore.deleteItemAsync(keyName).catch(() => {})
    retry.remove()
    for (const [key, text] of waiting) {
      if (text === null) localStorage.removeItem(key)
      else localStorage.setItem(key, text)
    }
    waiting.clear()
  })
}

function attempt<Result>(what: string, work: (store: MMKV) => Result, otherwise: () => Result): Result {
  if (!store) return otherwise()
  try {
    return work(store)
  } catch (error) {
    console.error(`Failed to ${what}:`, error)
    return otherwise()
  }
}

export const localStorage: KeyValueStore = {
  getItem: (key) =>
    attempt(
      'read storage',
      (store) => store.getString(`@${key}`) ?? null,
      () => waiting.get(key) ?? null,
    ),
  setItem: (key, text) =>
    attempt(
      'write storage',
      (store) => store.set(`@${key}`, text),
      () => void waiting.set(key, text),
    ),
  removeItem: (key) =>
    attempt(
      'remove from storage',
      (store) => void store.remove(`@${key}`),
      () => void waiting.set(key, null),
    ),
  clear: () =>
    attempt(
      'clear storage',
      (store) => {
        store.clearAll()
        return true
      },
      () => false,
    ),
}
