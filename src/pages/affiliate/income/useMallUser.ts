import { useLoad, type Loaded } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { MallUser } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'

/** Loads the member's record in the mall. Until it has loaded, returns the record in the store, as outdated. */
export function useMallUser(): Loaded<MallUser> {
  const stored: MallUser = useAppSelector((state) => state.user.mallUserInfo)
  const loaded = useLoad((options) =>
    mallApi
      .queryCurrentUser({}, options)
      .then(({ data, ...reply }) => ({ ...reply, data: data?.dataList?.[0] ?? {} })),
  )
  const data = loaded.data?.id || !stored.id ? loaded.data : stored
  return {
    ...loaded,
    data,
    isOutdated: loaded.isOutdated || !loaded.data,
    loading: loaded.loading && !data,
  }
}
