/*
 * Mounts the monitor in a DOM root and returns to the tab twice under each answer of the
 * Permissions API, then counts the clipboard reads.
 */
import { getStringAsync } from 'expo-clipboard'
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { AppState, type AppStateStatus } from 'react-native'

import { localStorage } from '@/base/storage'

import { ClipboardMonitor } from './ClipboardMonitor'

// React's `act` expects this flag when no testing library sets it.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
jest.mock('expo-clipboard', () => ({ getStringAsync: jest.fn(async () => '') }))
jest.useFakeTimers()

// The number is the total of both visits. Two visits are needed to tell "granted", which reads
// each time, from "prompt", which reads once.
test.each([
  ['granted', async () => ({ state: 'granted' }), 2],
  ['open: the browser asks the member, but only once', async () => ({ state: 'prompt' }), 1],
  ['denied', async () => ({ state: 'denied' }), 0],
  ['unknown to the browser', () => Promise.reject(new TypeError('clipboard-read')), 0],
])('reads the clipboard after a return to the tab only if that is allowed: %s', async (_, query, reads) => {
  let changeAppState!: (state: AppStateStatus) => void
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeAppState = listener
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
  // `configurable` lets the next row define the property again.
  Object.defineProperty(navigator, 'permissions', { value: { query }, configurable: true })
  jest.spyOn(document, 'hasFocus').mockReturnValue(true)
  // Nothing that an earlier row stored may influence the count of this one.
  localStorage.clear()
  jest.mocked(getStringAsync).mockClear()
  const root = createRoot(document.createElement('div'))
  act(() => root.render(<ClipboardMonitor />))
  for (let visit = 0; visit < 2; visit++) {
    changeAppState('background')
    changeAppState('active')
    await act(() => jest.advanceTimersByTimeAsync(500))
  }
  expect(getStringAsync).toHaveBeenCalledTimes(reads)
  act(() => root.unmount())
})
