/*
 * Takes the native storage through a failed start, a failed retry, a successful one and a full
 * device. The mocked store writes to a map, so each step can compare what the app reads with what
 * has really been stored. The steps build on each other and must keep their order.
 */
import * as SecureStore from 'expo-secure-store'
import { AppState, type AppStateStatus } from 'react-native'

/**
 * Jest moves its mock calls above the imports and lets their factories use outer variables only if
 * the names begin with "mock".
 */
const mockRecords = new Map<string, string>()
let mockIsFull = false
jest.mock('expo-crypto', () => ({ getRandomBytes: (count: number) => new Uint8Array(count) }))
jest.mock('react-native-mmkv', () => ({
  existsMMKV: () => false,
  deleteMMKV: () => mockRecords.clear(),
  createMMKV: () => ({
    getString: (key: string) => mockRecords.get(key),
    set(key: string, text: string) {
      if (mockIsFull) throw new Error('No space left')
      mockRecords.set(key, text)
    },
    remove: (key: string) => mockRecords.delete(key),
  }),
}))
jest.mock('expo-secure-store', () => ({
  getItem: jest.fn(),
  setItem: jest.fn(),
  deleteItemAsync: jest.fn(async () => {}),
}))

test('keeps a sign-in in memory while the secure store fails or the device is full, and stores it afterwards', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {})
  let setAppState!: (state: AppStateStatus) => void
  const remove = jest.fn()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    setAppState = listener
    return { remove } as never
  })
  const read = jest.mocked(SecureStore.getItem)
  read.mockImplementation(() => {
    throw new Error('locked')
  })
  // Loaded only here, because the module opens its store while loading: the secure store must
  // already fail, and the listener must be captured.
  const { localStorage } = jest.requireActual<typeof import('./storage')>('./storage')
  localStorage.setItem('token', 'abc')
  expect([localStorage.getItem('token'), mockRecords.size]).toEqual(['abc', 0])

  // This retry fails as well, so the unreadable key is deleted. The next one finds no key, creates
  // one, opens the store and writes the unsaved token.
  setAppState('active')
  expect(SecureStore.deleteItemAsync).toHaveBeenCalledTimes(1)
  read.mockImplementation(() => null)
  setAppState('active')
  expect(remove).toHaveBeenCalled()
  expect([localStorage.getItem('token'), mockRecords.get('@token')]).toEqual(['abc', 'abc'])

  // The device is full, and later has space again.
  mockIsFull = true
  localStorage.setItem('token', 'new')
  // The old token is gone from the store, so a restart could not read an outdated one; the new
  // token is in memory.
  expect([localStorage.getItem('token'), mockRecords.get('@token')]).toEqual(['new', undefined])
  localStorage.removeItem('token')
  expect(localStorage.getItem('token')).toBeNull()
  mockIsFull = false
  localStorage.setItem('token', 'newer')
  expect([localStorage.getItem('token'), mockRecords.get('@token')]).toEqual(['newer', 'newer'])
})
