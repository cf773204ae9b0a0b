import { specText, type PurchaseLine } from '@/pages/goods/lines'
import type { ApiResponse } from '@/services/response'
import type { ExpireCheck, GoodsProperty, TbGlobalRenderData } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

/** Whether the goods can still be ordered: they may have been selected some time ago. */
export interface Expiry {
  /** Ids of items that can no longer be ordered. */
  expired: Set<string>
  /** Reasons why items can no longer be ordered, by item id. */
  reasons: Map<string, string>
  /** Names of the SKUs, by SKU id. */
  skus: Map<string, { itemTitle?: string; properties?: GoodsProperty[] }>
}

export const noExpiry: Expiry = { expired: new Set(), reasons: new Map(), skus: new Map() }

/** Items count as expired unless the response confirms them. After an error response, all items count as expired. */
export function parseExpiry(itemIds: string[], { success, data }: ApiResponse<ExpireCheck>): Expiry {
  const confirmed = (success && data?.successProductList) || []
  const rejected = (success && data?.errorProductList) || []
  const known = new Set(confirmed.map(({ itemId }) => String(itemId)))
  return {
    expired: new Set(itemIds.filter((itemId) => !known.has(itemId))),
    reasons: new Map(rejected.map(({ itemId, errorMessage }) => [String(itemId), errorMessage ?? ''])),
    skus: new Map(
      confirmed.flatMap(({ title, skuList = [] }) =>
        skuList.map(
          ({ mpSkuId, properties }) => [String(mpSkuId), { itemTitle: title, properties }] as const,
        ),
      ),
    ),
  }
}

/** Longer reasons are messages for developers. */
const maxReasonLength = 39

export function expiryText({ reasons }: Expiry, itemId: unknown): string | undefined {
  const reason = reasons.get(String(itemId))
  return reason && reason.length <= maxReasonLength ? getTransfersTextByKey(reason) : undefined
}

type Unavailable = NonNullable<TbGlobalRenderData['unavailableSkuList']>[number]

/** Returns the name of a line that is unavailable, and the reason. */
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
