import { useEffect, useEffectEvent, useState } from 'react'

import type { ShopInfor } from '@/config/stateTypes'
import { mainApi } from '@/services/mainApi'
import type { DestinationCountry, Id, ParcelOrder, Quotation } from '@/services/mainApi/types'

export interface UnpaidOrder {
  order?: ParcelOrder
  shop: ShopInfor
  country: DestinationCountry
  /** What is left to pay, with its parts. */
  due: Quotation
}

/** The page shows none of the texts for whose translation these answers would wait. */
const untranslated = { untranslated: true }

/** A shipping order that waits to be paid, with what its pay page shows of shop and destination. */
export function useUnpaidOrder(orderId?: Id) {
  const [held, setHeld] = useState<UnpaidOrder>({ shop: {}, country: {}, due: {} })
  const [hasFailed, setHasFailed] = useState(false)

  /** What cannot be loaded stays as it was. */
  const load = <Name extends keyof UnpaidOrder>(name: Name, call: Promise<{ data?: UnpaidOrder[Name] }>) =>
    call
      .then((reply) => {
        if (reply?.data) setHeld((now) => ({ ...now, [name]: reply.data }))
        return reply?.data
      })
      .catch((error) => void console.warn(`Pay page, ${name}:`, String(error)))

  async function loadOrder(id: Id) {
    const order = await load('order', mainApi.getParceOrderDetailInfo({ id }, untranslated))
    setHasFailed(!order)
    if (!order?.orderCode) return
    const { country, compensationPrice, taxMode, orderCode, collectionPrice, userCouponId, integral } = order
    if (country) load('country', mainApi.getSettlementDestCountryConfig({ param: { country } }, untranslated))
    load(
      'due',
      mainApi.queryOrderPayAmountByOrderCodeV2({
        compensationPrice: compensationPrice || null,
        taxMode,
        orderCode,
        collectionPrice: collectionPrice || null,
        userCouponId: userCouponId || null,
        integral: integral || null,
      }),
    )
  }

  const open = useEffectEvent(() => {
    load('shop', mainApi.queryCurrentShopCurrency({}))
    if (orderId) loadOrder(orderId)
  })
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the replies
  useEffect(() => open(), [orderId])

  return {
    ...held,
    hasFailed,
    retry() {
      setHasFailed(false)
      if (orderId) loadOrder(orderId)
    },
  }
}
