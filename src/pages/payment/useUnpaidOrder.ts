import { noSuchRecord, useLoad } from '@/components/useLoad'
import type { ShopInfor } from '@/config/stateTypes'
import { mainApi } from '@/services/mainApi'
import type { DestinationCountry, Id, Quotation } from '@/services/mainApi/types'

import { loadAmountDue } from './amountDue'

/** Nobody waits for translations before a payment: the page asks for those of the texts that it shows. */
const untranslated = { untranslated: true }

/** A shipping order that waits to be paid, with what its pay page shows of shop and destination. */
export function useUnpaidOrder(id?: Id) {
  const shop = useLoad<ShopInfor>(() => mainApi.queryCurrentShopCurrency({}))
  const order = useLoad(
    () => (id ? mainApi.getParceOrderDetailInfo({ id }, untranslated) : noSuchRecord()),
    [id],
  )
  const { orderCode, country } = order.data ?? {}
  const destination = useLoad<DestinationCountry>(
    () =>
      country ? mainApi.getSettlementDestCountryConfig({ param: { country } }, untranslated) : undefined,
    [country],
  )
  const due = useLoad<Quotation>(
    () => (order.data && orderCode ? loadAmountDue(orderCode, order.data) : undefined),
    [orderCode],
  )
  // Without these there is nothing to pay, or nobody to pay it to.
  const needed = [order, due, shop]
  const failed = needed.find((one) => one.failed)

  return {
    order: order.data,
    reloadOrder: order.reload,
    shop: shop.data ?? {},
    country: destination.data ?? {},
    /** Nothing while it is not known. */
    due: due.data,
    isReady: needed.every(({ data }) => data),
    problem: failed && {
      error: failed.error,
      onRetry: () => needed.forEach((one) => one.failed && void one.reload()),
    },
  }
}

export type UnpaidOrder = ReturnType<typeof useUnpaidOrder>
