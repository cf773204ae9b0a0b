/*
 * Feeds `useLoad` from arrays of prepared replies, one for each call of `load`. The order of an
 * array therefore decides what the first load, a reload and its retry receive.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import type { ApiResponse } from '@/services/response'

import { requireData, useLoad } from './useLoad'

test('retries once if reloading a changed record returns an error response', async () => {
  const responses: ApiResponse<string>[] = [
    { success: true, data: 'unpaid' },
    { success: false, msg: 'Busy' },
    { success: true, data: 'cancelled' },
  ]
  // A call too many would get `undefined`, which `useLoad` treats as an error response.
  const load = async () => responses.shift()!
  const { result } = await renderHook(() => useLoad(load))
  await waitFor(() => expect(result.current.data).toBe('unpaid'))
  // Takes two replies: "Busy", then "cancelled" on the retry.
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ data: 'cancelled', failed: false, loading: false })
})

test('a record that the member has changed is outdated until a load succeeds', async () => {
  const responses: ApiResponse<string>[] = [
    { success: true, data: 'unpaid' },
    { success: true, msg: 'Done' },
    { success: false, msg: 'Busy' },
    { success: true, data: 'cancelled' },
  ]
  // `requireData` turns the "Done" reply, which has no data, into an error response.
  // `reloadChanged` then uses up "Busy" as its retry and fails.
  const load = async () => requireData(responses.shift()!)
  const { result } = await renderHook(() => useLoad(load))
  await waitFor(() => expect(result.current).toMatchObject({ data: 'unpaid', isOutdated: false }))
  await act(() => result.current.reloadChanged())
  expect(result.current).toMatchObject({ data: 'unpaid', isOutdated: true, failed: true })
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ data: 'cancelled', isOutdated: false, failed: false })
})
