import type { CheckoutState } from './checkout'

/**
 * Returns the fees of a shop in fen, or `undefined` while its goods have no price. The preview may use another name for
 * the shop, so the shop is found by its goods.
 */
export function shopFees(
  { lines, preview }: Pick<CheckoutState, 'lines' | 'preview'>,
  shopName: string | undefined,
) {
  const entry = preview.renderItemList?.findLast(({ nick, itemId, itemPriceInfos }) => {
    const linesOfSku = lines.filter(
      ({ itemSkuId }) => String(itemSkuId) === String(itemPriceInfos?.[0]?.skuId),
    )
    const line = linesOfSku.find((one) => String(one.itemId) === String(itemId)) ?? linesOfSku[0]
    return (line?.shopNick ?? nick) === shopName
  })
  return (
    entry && { orderFee: entry.orderFee?.amount ?? 0, shippingFee: entry.mainlandShippingFee?.amount ?? 0 }
  )
}
