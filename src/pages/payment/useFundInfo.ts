import { useLoad } from '@/components/useLoad'
import { mainApi } from '@/services/mainApi'
import type { Amount, CollectionFundInfo } from '@/services/mainApi/types'

/** The member's balance for shipping. */
export function useFundInfo() {
  const { data, loading, failed, reload } = useLoad<CollectionFundInfo>(() =>
    mainApi.queryByCollectionUserId({ param: {} }),
  )
  const isKnown = !failed && Boolean(data || !loading)
  return {
    fundInfo: data ?? {},
    /** Nothing while it is not known: that is not the same as 0. */
    balance: isKnown ? ((data?.fundBalance || 0) as Amount) : undefined,
    refreshFund: reload,
    /** Given after a load that failed, while the balance is not known. */
    retryFund: failed ? reload : undefined,
  }
}
