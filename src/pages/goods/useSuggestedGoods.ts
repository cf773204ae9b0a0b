import { useEffect, useEffectEvent, useRef, useState } from 'react'

import type { GoodsItem } from '@/components/goods/goodsItem'
import { useList } from '@/components/lists/useList'
import { fetchGoods } from '@/lowcode/elements/goods/goodsFeed'
import { useAppSelector } from '@/store/hooks'

import type { Market } from './market'

interface Suggestions {
  /** What to look for. Nothing is suggested while it is empty. */
  keyword: string
  /** The member's interests come first, each page the next one. */
  byInterests?: boolean
}

/** Pages of goods that a member may like, for `SuggestedGoods`. They start anew with another keyword. */
export function useSuggestedGoods({ keyword, byInterests = false }: Suggestions, { suggestions }: Market) {
  const user = useAppSelector((state) => state.user)
  // As they are when the screen opens: a page in between must not jump to another interest.
  const interests = useAppSelector((state) => state.userLike.userLikeInfo?.likeTypes ?? '')
  const [likes] = useState(interests)

  const list = useList<GoodsItem>({
    fetchData: async (query) =>
      keyword
        ? fetchGoods(
            { platformType: suggestions, isULike: byInterests },
            { likes, otherwise: keyword, memberCode: user.memberCode },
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
