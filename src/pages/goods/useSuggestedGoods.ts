import { useEffect, useEffectEvent, useRef, useState } from 'react'

import type { GoodsItem } from '@/components/goods/goodsItem'
import { useList } from '@/components/lists/useList'
import { fetchGoods } from '@/lowcode/elements/goods/goodsFeed'
import { useAppSelector } from '@/store/hooks'

import type { Market } from './market'

interface Suggestions {
  /** Search words. Nothing is suggested while they are empty. */
  keyword: string
  /** Whether the member's interests replace the keyword. Each page of results is for the next interest. */
  byInterests?: boolean
}

/** Loads pages of suggested goods for `SuggestedGoods`. Starts again if the keyword changes. */
export function useSuggestedGoods({ keyword, byInterests = false }: Suggestions, { suggestions }: Market) {
  const user = useAppSelector((state) => state.user)
  // The interests are read only once: if they changed between two pages, the list would skip or repeat goods.
  const interests = useAppSelector((state) => state.userLike.userLikeInfo?.likeTypes ?? '')
  const [likes] = useState(interests)

  const list = useList<GoodsItem>({
    fetchData: async (query) =>
      keyword
        ? fetchGoods(
            { platformType: suggestions, isULike: byInterests },
            { likes, defaultKeyword: keyword, memberCode: user.memberCode },
            query,
          )
        : { data: { list: [], total: 0 } },
  })
  const restart = useEffectEvent(() => list.getList({ keyword }, true))
  const shown = useRef(keyword)
  useEffect(() => {
    if (shown.current === keyword) return
    shown.current = keyword
    restart()
  }, [keyword])
  return list
}
