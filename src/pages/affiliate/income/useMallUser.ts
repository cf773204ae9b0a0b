import { useLoad, type Loaded } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { MallUser } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'

/** The member as the mall knows them; asked for here where the start of the client has not brought them. */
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
