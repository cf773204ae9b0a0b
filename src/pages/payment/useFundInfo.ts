import { useLoad } from '@/components/useLoad'
import { mainApi } from '@/services/mainApi'
import type { Amount, CollectionFundInfo } from '@/services/mainApi/types'
import { withShopLoaded } from '@/store/shopRecord'

/** The member's balance for shipping. */
export function useFundInfo() {
  const { data, failed, reload } = useLoad<CollectionFundInfo>((options) =>
    withShopLoaded(() => mainApi.queryByCollectionUserId({ param: {} }, options)),
  )
  return {
    fundInfo: data ?? {},
    /** `undefined` until it has loaded, which is not the same as 0. */
    balance: data && !failed ? ((data.fundBalance || 0) as Amount) : undefined,
    refreshFund: reload,
    /** Set if the balance failed to load. */
    retryFund: failed ? reload : undefined,
  }
}
