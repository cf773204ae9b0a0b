import { useLoad, type Loaded } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { MallUser } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'

/** Returns the member's record in the mall. Loads it if the store does not have it yet. */
export function useMallUser(): Loaded<MallUser> {
  const stored: MallUser = useAppSelector((state) => state.user.mallUserInfo)
  const isStored = Boolean(stored.id)
  const loaded = useLoad(
    () =>
      isStored
        ? undefined
        : mallApi
            .queryCurrentUser({})
            .then(({ data, ...reply }) => ({ ...reply, data: data?.dataList?.[0] ?? {} })),
    [isStored],
  )
  return isStored ? { ...loaded, data: stored, loading: false, failed: false } : loaded
}
