import { useLoad, type Loaded } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { MallUser } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'

/** Returns the member's record in the mall. Loads it if the store does not have it yet. */
export function useMallUser(): Loaded<MallUser> {
  const known: MallUser = useAppSelector((state) => state.user.mallUserInfo)
  const isKnown = Boolean(known.id)
  const asked = useLoad(
    () =>
      isKnown
        ? undefined
        : mallApi
            .queryCurrentUser({})
            .then(({ data, ...reply }) => ({ ...reply, data: data?.dataList?.[0] ?? {} })),
    [isKnown],
  )
  return isKnown ? { ...asked, data: known, loading: false, failed: false } : asked
}
