import { useLoad } from '@/components/useLoad'
import { mainApi } from '@/services/mainApi'
import type { Amount, CollectionFundInfo } from '@/services/mainApi/types'
import { withShopLoaded } from '@/store/shopRecord'

/** The member's balance for shipping. */
export function useFundInfo() {
  const { data, failed, reload } = useLoad<CollectionFundInfo>((how) =>
    withShopLoaded(() => mainApi.queryByCollectionUserId({ param: {} }, how)),
  )
  return {
    fundInfo: data ?? {},
    /** Nothing while it is not known: that is not the same as 0. */
    balance: data && !failed ? ((data.fundBalance || 0) as Amount) : undefined,
    refreshFund: reload,
    /** Given after a load that failed, while the balance is not known. */
    retryFund: failed ? reload : undefined,
  }
}
