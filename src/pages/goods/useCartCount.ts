import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import { useAppSelector } from '@/store/hooks'

import type { Market } from './market'

/** Returns the number of lines in the member's cart; 0 while it is unknown. `refresh` loads it again. */
export function useCartCount({ origin }: Market) {
  const id = useAppSelector((state) => state.user.id)
  const { data, reload } = useLoad(
    (options) =>
      id
        ? mallApi.tbGlobalItemsToCartList({ param: { pageNo: 0, origin, pageSize: 10 } }, options)
        : undefined,
    [id],
  )
  return { count: Number(data?.totalRecord ?? 0), refresh: reload }
}
