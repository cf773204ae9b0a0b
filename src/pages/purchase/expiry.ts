import { specText, type PurchaseLine } from '@/pages/goods/lines'
import type { ApiResponse } from '@/services/response'
import type { ExpireCheck, GoodsProperty, TbGlobalRenderData } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

/** What the marketplace says about goods that were chosen some time ago. */
export interface Expiry {
  /** Items that cannot be ordered any more. */
  expired: Set<string>
  /** Why, by item. */
  reasons: Map<string, string>
  /** The words for a SKU. */
  skus: Map<string, { itemTitle?: string; properties?: GoodsProperty[] }>
}

export const noExpiry: Expiry = { expired: new Set(), reasons: new Map(), skus: new Map() }

/** An item that the answer does not confirm has expired, also when the whole check was refused. */
export function parseExpiry(itemIds: string[], { success, data }: ApiResponse<ExpireCheck>): Expiry {
  const confirmed = (success && data?.successProductList) || []
  const refused = (success && data?.errorProductList) || []
  const known = new Set(confirmed.map(({ itemId }) => String(itemId)))
  return {
    expired: new Set(itemIds.filter((itemId) => !known.has(itemId))),
    reasons: new Map(refused.map(({ itemId, errorMessage }) => [String(itemId), errorMessage ?? ''])),
    skus: new Map(
      confirmed.flatMap(({ title, skuList = [] }) =>
        skuList.map(
          ({ mpSkuId, properties }) => [String(mpSkuId), { itemTitle: title, properties }] as const,
        ),
      ),
    ),
  }
}

/** Longer reasons are written for developers. */
const longestReason = 39

export function expiryText({ reasons }: Expiry, itemId: unknown): string | undefined {
  const reason = reasons.get(String(itemId))
  return reason && reason.length <= longestReason ? getTransfersTextByKey(reason) : undefined
}

type Unavailable = NonNullable<TbGlobalRenderData['unavailableSkuList']>[number]

/** Which of the lines cannot be had, and why. */
export function unavailableText(
  { itemId, skuId, reason }: Unavailable,
  { skus }: Expiry,
  lines: PurchaseLine[],
): string {
  const line = lines.find(
    (one) => String(one.itemId) === String(itemId) && String(one.itemSkuId) === String(skuId),
  )
  const sku = skus.get(String(skuId))
  const title = sku?.itemTitle ?? line?.title
  const values = sku?.properties?.map(({ valueName }) => valueName) ?? [specText(line?.specsInfo)]
  const spec = values.map(getTransfersTextByKey).join(',')
  const name = title ? getTransfersTextByKey(title) + (spec && `(${spec})`) : itemId
  return `${name}:${getTransfersTextByKey(reason)}`
}
