import type { CheckoutState } from './checkout'

/** What the preview adds for a shop, in fen. It may call the shop by another name than its lines do. */
export function shopFees(
  { lines, preview }: Pick<CheckoutState, 'lines' | 'preview'>,
  shopName: string | undefined,
) {
  const entry = (preview.renderItemList ?? []).findLast(({ nick, itemId, itemPriceInfos }) => {
    const isOfSku = lines.filter(({ itemSkuId }) => String(itemSkuId) === String(itemPriceInfos?.[0]?.skuId))
    const line = isOfSku.find((one) => String(one.itemId) === String(itemId)) ?? isOfSku[0]
    return (line?.shopNick ?? nick) === shopName
  })
  return { orderFee: entry?.orderFee?.amount ?? 0, shippingFee: entry?.mainlandShippingFee?.amount ?? 0 }
}
