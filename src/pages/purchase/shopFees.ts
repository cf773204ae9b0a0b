import type { CheckoutState } from './checkout'

/** What the preview says of a shop, in fen; nothing while its goods have no price. It may call the shop by another name. */
export function shopFees(
  { lines, preview }: Pick<CheckoutState, 'lines' | 'preview'>,
  shopName: string | undefined,
) {
  const entry = preview.renderItemList?.findLast(({ nick, itemId, itemPriceInfos }) => {
    const isOfSku = lines.filter(({ itemSkuId }) => String(itemSkuId) === String(itemPriceInfos?.[0]?.skuId))
    const line = isOfSku.find((one) => String(one.itemId) === String(itemId)) ?? isOfSku[0]
    return (line?.shopNick ?? nick) === shopName
  })
  return (
    entry && { orderFee: entry.orderFee?.amount ?? 0, shippingFee: entry.mainlandShippingFee?.amount ?? 0 }
  )
}
