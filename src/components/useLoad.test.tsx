import { act, renderHook, waitFor } from '@testing-library/react-native'

import type { ApiResponse } from '@/services/response'

import { useLoad } from './useLoad'

test('retries once if reloading a changed record returns an error response', async () => {
  const responses: ApiResponse<string>[] = [
    { success: true, data: 'unpaid' },
    { success: false, msg: 'Busy' },
    { success: true, data: 'cancelled' },
  ]
  const load = async () => responses.shift()!
  const { result } = await renderHook(() => useLoad(load))
  await waitFor(() => expect(result.current.data).toBe('unpaid'))
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ data: 'cancelled', failed: false, loading: false })
})
