import { useEffect, useState } from 'react'

import { requireData, useLoad } from '@/components/useLoad'
import { goodsOfCard, goodsOfDetail, type ShownGoods } from '@/pages/goods/detail/goodsRecord'
import { removeTappedItem, readTappedItem } from '@/pages/goods/readTappedItem'
import type { Id } from '@/services/mainApi/types'

import { alibaba } from './market'
import type { OfferDetail } from './offer'

/**
 * Loads an offer for its screen. While the offer is loading, returns the data of the card that the member has tapped.
 */
export function useOffer(offerId: Id | undefined) {
  const [card] = useState(() => readTappedItem(offerId))
  useEffect(removeTappedItem, [])

  const load = useLoad(() => alibaba.goods(offerId!).then(requireData), [offerId])
  const offer = load.data as OfferDetail | undefined
  const shown: ShownGoods = offer ? goodsOfDetail(offer) : card ? goodsOfCard(card) : { picUrls: [] }
  return { ...load, offer, shown }
}
