import { simplified } from '@/base/chineseScript'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import { isUnauthorized } from '@/services/response'
import type { TbGlobalPurchaseOrderRequest } from '@/services/mallApi/types'
import { isAlreadyShown } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { purchaseAddress } from './address'
import type { PurchaseLine } from './lines'
import type { CreatedOrders, Market, OrderedLine, PlacedOrder } from './market'
import type { PurchaseWarehouse } from './warehouses'

interface Order {
  lines: Pick<PurchaseLine, 'itemId' | 'itemSkuId' | 'quantity'>[]
  warehouse: PurchaseWarehouse
  memberCode: string
}

/** Returns the body of the request that creates purchase orders. */
export function purchaseRequest(
  { lines, warehouse, memberCode }: Order,
  extraFields: Partial<TbGlobalPurchaseOrderRequest> = {},
): TbGlobalPurchaseOrderRequest {
  const address = purchaseAddress(warehouse, memberCode)
  return {
    authorization: localStorage.getItem(tokenKey),
    needSupplyChainService: false,
    orderLineList: lines.map(({ itemId, quantity, itemSkuId }) => ({ itemId, quantity, skuId: itemSkuId })),
    isMallShoppingCart: 0,
    orderRemark: '',
    warehouseCode: warehouse.warehouseCode,
    warehouseName: warehouse.warehouseName,
    warehouseAddressInfo: address,
    receiver: address,
    sellerItemList: [],
    ...extraFields,
    appCurrencyCode: 'CNY',
  }
}

/** Returns a key of the ordered SKUs and their total quantities. The order of the lines doesn't matter. */
function goodsOf(lines: OrderedLine[]): string {
  const sums = new Map<string, number>()
  for (const { itemId, skuId, quantity } of lines) {
    const key = `${itemId}:${skuId}`
    sums.set(key, (sums.get(key) ?? 0) + Number(quantity))
  }
  return JSON.stringify([...sums].sort(([one], [other]) => (one < other ? -1 : 1)))
}

export interface PlacedOrders extends CreatedOrders {
  process?: string
  /** Whether the orders were found after a lost response, and the member had already paid them elsewhere. */
  isPaid?: boolean
}

/** The result of a purchase, with its orders if there are any. */
export type PlacementResult =
  Exclude<SubmitResult<PlacedOrders>, { outcome: 'added' }> | { outcome: 'added'; found: PlacedOrders }

interface PurchaseInput {
  /**
   * Identifies the selected goods without their quantities and warehouse: a retry with another quantity counts as the
   * same purchase.
   */
  basket: string
  /** The lines to be ordered. */
  lines: PurchaseLine[]
  process?: string
}

interface Purchase extends Pick<PurchaseInput, 'basket'> {
  /**
   * A new number for each press of the order button. Orders of an earlier press are reported, not paid: their price may
   * differ.
   */
  purchaseNo: string
  goods: string
  /** Maximum number of orders: the back end creates one per seller, so at most one per line. */
  mostOrders: number
  warehouseName: string
}

/** Finds the orders of this purchase among the new orders. */
function findPurchase(
  orders: PlacedOrder[],
  { purchaseNo, goods, warehouseName }: Purchase,
): PlacedOrders | undefined {
  for (const orderId of new Set(orders.map((order) => order.orderId))) {
    const purchaseOrders = orders.filter((order) => order.orderId === orderId)
    const isSameWarehouse = purchaseOrders.every((order) => simplified(order.warehouseName) === warehouseName)
    const hasSameGoods =
      isSameWarehouse && goodsOf(purchaseOrders.flatMap(({ lines = [] }) => lines)) === goods
    if (orderId && (orderId === purchaseNo || hasSameGoods)) {
      const purchaseIds = purchaseOrders.map(({ purchaseId }) => purchaseId)
      return {
        orderId,
        purchaseIds,
        process: purchaseOrders[0].process,
        isPaid: purchaseOrders.some(({ isPaid }) => isPaid),
      }
    }
  }
  if (orders.some(({ orderId }) => !orderId)) throw new Error('A new order has no purchase number')
}

/**
 * Returns a function that creates purchase orders exactly once, also after lost responses. `mayOrder` is the last check
 * before the request. It isn't called if an earlier attempt turns out to have created the orders.
 */
export function createOrderPlacement(
  market: Pick<Market, 'origin' | 'create' | 'newestOrders'>,
  mayOrder = async () => true,
) {
  const add = createIdempotentSubmit({
    key: ({ basket }: Purchase) => `purchase ${market.origin} ${basket}`,
    ...newEntryRules({
      list: ({ mostOrders }) => market.newestOrders(mostOrders),
      idOf: ({ purchaseId }) => purchaseId,
      find: findPurchase,
    }),
    beforeSend: async () => ((await mayOrder()) ? undefined : { outcome: 'refused', reply: {} }),
  })

  return async (
    order: TbGlobalPurchaseOrderRequest,
    { basket, lines, process }: PurchaseInput,
  ): Promise<PlacementResult> => {
    const purchaseNo = `${Date.now()}-${Math.random().toString(36).slice(2, 8)}`
    const goods = goodsOf(order.orderLineList)
    const mostOrders = order.orderLineList.length
    const warehouseName = simplified(order.warehouseName)
    const purchase = { purchaseNo, basket, goods, mostOrders, warehouseName }
    const result = await add(purchase, () => market.create(order, { purchaseNo, lines, process }))
    if (result.outcome !== 'added') return result
    if (result.found?.isPaid) return { outcome: 'earlier', found: result.found }
    const orders: Partial<PlacedOrders> = result.found ?? result.reply?.data ?? {}
    const { purchaseIds = [], orderId = '', due } = orders
    return { outcome: 'added', found: { purchaseIds, orderId, due, process: orders.process ?? process } }
  }
}

interface Texts {
  /** Translation keys, as for `showSubmitResult`. */
  errorKey: string
  titleKey?: string
  openOrders: () => void
}

/** Shows why no orders were created, or why they can't be paid on this screen. */
export function showPlacementError(placement: PlacementResult, { errorKey, titleKey, openOrders }: Texts) {
  if (placement.outcome === 'earlier') {
    const text = placement.found.isPaid ? 'messages.purchaseIsOrdered' : 'messages.purchaseWaitsToBePaid'
    return showAlert('', $t(text), [{ text: $t('actions.sure'), style: 'cancel', onPress: openOrders }])
  }
  // After a lost connection, "no order was created" is more helpful than "network error".
  const isLost =
    placement.outcome === 'failed' && !isUnauthorized(placement.reason) && !isAlreadyShown(placement.reason)
  showSubmitResult(isLost ? { outcome: 'refused', reply: {} } : placement, {
    errorKey,
    titleKey,
    unknownKey: 'messages.orderUnconfirmed',
    openRecords: openOrders,
  })
}
