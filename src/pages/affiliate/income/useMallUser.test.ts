/*
 * Checks that `useMallUser` first returns the record in the store, marked as outdated, and then
 * the one from the server.
 */
import { renderHook, waitFor } from '@testing-library/react-native'

import { mallApi } from '@/services/mallApi'

import { useMallUser } from './useMallUser'

// The selector runs against a minimal state, so the test needs no store or provider.
jest.mock('@/store/hooks', () => ({
  useAppSelector: (select: (state: object) => unknown) => select({ user: { mallUserInfo: { id: 1 } } }),
}))

test('replaces the stored record by the current one, which may have a new withdrawal account', async () => {
  const current = { id: 1, userWithdrawalList: [{ accountType: 0, account: 'lin@example.com' }] }
  jest.spyOn(mallApi, 'queryCurrentUser').mockResolvedValue({ success: true, data: { dataList: [current] } })
  const { result } = await renderHook(useMallUser)
  // `loading` is already false because the stored record can be shown while the request runs.
  expect(result.current).toMatchObject({ data: { id: 1 }, loading: false, isOutdated: true })
  await waitFor(() => expect(result.current).toMatchObject({ data: current, isOutdated: false }))
})
