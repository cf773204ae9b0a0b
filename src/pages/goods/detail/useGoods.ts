import { useEffect, useEffectEvent, useState } from 'react'

import { $emit } from '@/base/events'
import { useLoad } from '@/components/useLoad'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalItemDetail } from '@/services/mallApi/types'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { addCategoryToUserLikes } from '@/store/userLike'

import { removeTappedItem, readTappedItem } from '../readTappedItem'
import { taobao } from '../market'
import { categoryEvent } from './GoodsDetailInfo'
import { goodsOfCard, goodsOfDetail, isGone, visitOf, type ShownGoods } from './goodsRecord'

/** Loads an item for its screen. While the item is loading, returns the data of the card that the member has tapped. */
export function useGoods(itemId: Id | undefined) {
  const [card] = useState(() => readTappedItem(itemId))
  useEffect(removeTappedItem, [])

  const load = useLoad(() => taobao.goods(itemId!), [itemId])
  const { loading, failed, error, reload } = load
  const data = isGone(load.data) ? undefined : load.data
  useVisitRecord(data)

  const shown: ShownGoods = data ? goodsOfDetail(data) : card ? goodsOfCard(card) : { itemId, picUrls: [] }
  return {
    shown,
    detail: data,
    loading,
    error,
    reload,
    /** Whether the marketplace no longer offers the item. `false` if the item failed to load. */
    isGone: !loading && !failed && !data,
  }
}

/** Records a viewed item in the member's history and interests. */
function useVisitRecord(detail: TbGlobalItemDetail | undefined) {
  const memberCode = useAppSelector((state) => state.user.memberCode)
  const dispatch = useAppDispatch()

  const report = useEffectEvent((found: TbGlobalItemDetail) => {
    $emit(categoryEvent(found.itemId || found.id), found)
    if (!memberCode || !found.itemId) return
    mallApi
      .bindBehaviorRecord(visitOf(goodsOfDetail(found), memberCode), { quiet: true })
      .catch((error) => console.warn('Failed to record the viewed item:', String(error)))
    const { categoryName } = found
    if (categoryName) void dispatch(addCategoryToUserLikes({ memberCode, categoryName }))
  })
  useEffect(() => {
    if (detail) report(detail)
  }, [detail])
}
