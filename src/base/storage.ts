import * as Crypto from 'expo-crypto'
import * as SecureStore from 'expo-secure-store'
import { createMMKV, deleteMMKV, existsMMKV, type MMKV } from 'react-native-mmkv'

import type { KeyValueStore } from './storageTypes'

const storeId = 'member'
const keyName = 'member-store-key'
const whenUnlocked = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK }

/** Tokens lie in this store, so it is encrypted with a key that only the platform's secure store knows. */
function openStore(): MMKV | undefined {
  try {
    let key = SecureStore.getItem(keyName, whenUnlocked)
    if (!key) {
      // Without its key an older store cannot be read any more: the member signs in again.
      if (existsMMKV(storeId)) deleteMMKV(storeId)
      // 16 random bytes as hexadecimal digits: the store takes exactly 32 characters.
      key = Array.from(Crypto.getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('')
      SecureStore.setItem(keyName, key, whenUnlocked)
    }
    return createMMKV({ id: storeId, encryptionKey: key, encryptionType: 'AES-256' })
  } catch (error) {
    console.error('Failed to open storage:', error)
  }
}

const store = openStore()

function attempt<Result>(what: string, work: (store: MMKV) => Result, otherwise: Result): Result {
  if (!store) return otherwise
  try {
    return work(store)
  } catch (error) {
    console.error(`Failed to ${what}:`, error)
    return otherwise
  }
}

export const localStorage: KeyValueStore = {
  getItem: (key) => attempt('read storage', (store) => store.getString(`@${key}`) ?? null, null),
  setItem: (key, text) => attempt('write storage', (store) => store.set(`@${key}`, text), undefined),
  removeItem: (key) => attempt('remove from storage', (store) => void store.remove(`@${key}`), undefined),
  clear: () =>
    attempt(
      'clear storage',
      (store) => {
        store.clearAll()
        return true
      },
      false,
    ),
}
