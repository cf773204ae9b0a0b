import { noSuchRecord, requireData, useLoad } from '@/components/useLoad'
import type { ShopInfor } from '@/config/stateTypes'
import { mainApi } from '@/services/mainApi'
import type { DestinationCountry, Id, Quotation } from '@/services/mainApi/types'

import { loadAmountDue } from './amountDue'

/** Loads records without translations, which would delay the payment. The screen translates the texts that it shows. */
const untranslated = { untranslated: true }

/** Loads an unpaid shipping order, with the data of shop and country for its payment screen. */
export function useUnpaidOrder(id?: Id) {
  const shop = useLoad<ShopInfor>(() => mainApi.queryCurrentShopCurrency({}).then(requireData))
  const order = useLoad(
    () => (id ? mainApi.getParceOrderDetailInfo({ id }, untranslated).then(requireData) : noSuchRecord()),
    [id],
  )
  const { orderCode, country, countryCode } = order.data ?? {}
  const destination = country || countryCode
  const countryRecord = useLoad<DestinationCountry>(
    () =>
      destination
        ? mainApi.getSettlementDestCountryConfig({ param: { country: destination } }, untranslated)
        : undefined,
    [destination],
  )
  const due = useLoad<Quotation>(
    () => (order.data && orderCode ? loadAmountDue(orderCode, order.data).then(requireData) : undefined),
    [orderCode],
  )
  // Data without which the order can't be paid.
  const needed = [order, due, shop]
  const failed = needed.find((part) => part.failed)

  return {
    order: order.data,
    reloadOrder: order.reload,
    shop: shop.data ?? {},
    /** Name of the destination country, or its code if the order has no name. */
    destination,
    country: countryRecord.data ?? {},
    /** The amount to pay. `undefined` until it has loaded. */
    due: due.data,
    isReady: needed.every(({ data }) => data),
    problem: failed && {
      error: failed.error,
      onRetry: () => needed.forEach((part) => part.failed && void part.reload()),
    },
  }
}

export type UnpaidOrder = ReturnType<typeof useUnpaidOrder>
