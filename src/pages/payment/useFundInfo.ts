import { useEffect, useEffectEvent, useState } from 'react'

import { mainApi } from '@/services/mainApi'
import type { CollectionFundInfo } from '@/services/mainApi/types'

/** The member's balance for shipping. A failed load leaves it as it was. */
export function useFundInfo() {
  const [fundInfo, setFundInfo] = useState<CollectionFundInfo>({})

  const refreshFund = () =>
    mainApi
      .queryByCollectionUserId({ param: {} })
      .then((reply) => {
        if (reply?.success) setFundInfo(reply.data ?? {})
      })
      .catch((error) => console.warn('The balance did not load:', String(error)))

  const open = useEffectEvent(() => void refreshFund())
  useEffect(() => open(), [])

  return { fundInfo, refreshFund }
}
