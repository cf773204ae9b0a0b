/*
 * Drives `useOnListsChanged` with a real list notification and simulated app states, and records
 * which of its two callbacks runs.
 */
import { renderHook } from '@testing-library/react-native'
import { AppState, type AppStateStatus } from 'react-native'

import { notifyListsChanged } from '@/utils/notifyListsChanged'

import { useOnListsChanged } from './useOnListsChanged'

test('reloads after a change or a return from the background, but not after a phone call or a system dialog', () => {
  // Replaced by the listener that the hook registers.
  let changeAppState = (_: AppStateStatus) => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeAppState = listener
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
  const calls: string[] = []
  renderHook(() =>
    useOnListsChanged(
      () => calls.push('change'),
      () => calls.push('foreground'),
    ),
  )
  const pass = (...states: AppStateStatus[]) => states.forEach((state) => changeAppState(state))
  notifyListsChanged()
  // `splice(0)` also empties the array for the next check.
  expect(calls.splice(0)).toEqual(['change'])
  pass('inactive', 'active')
  expect(calls).toEqual([])
  // Only the first "active" follows a "background", so there is one call.
  pass('inactive', 'background', 'active', 'inactive', 'active')
  expect(calls).toEqual(['foreground'])
})
