/*
 * Builds the body of a purchase and sends it in such a way that a lost answer doesn't lead to the
 * same purchase twice. A key of marketplace, warehouse and goods identifies the purchase, and a
 * mark kept under that key carries the state from one try to the next. A try that finds a mark
 * searches the unpaid orders before it sends anything. The mark is then updated by the outcome: an
 * answer, a refusal, a sign-out or silence.
 */
import { simplified } from '@/base/chineseScript'
import { localStorage } from '@/base/storage'
import { findMark, isUnderWay, markSent, removeMark, setMark } from '@/base/underWay'
import { tokenKey } from '@/config/site'
import { isSignedOut, orRefusal } from '@/services/envelope'
import type { Amount, Id } from '@/services/mainApi/types'
import type { TbGlobalPurchaseOrderRequest } from '@/services/mallApi/types'

import { purchaseAddress } from './address'
import type { PurchaseLine } from './lines'
import type { CreatedOrders, Market, UnpaidOrder } from './market'
import type { PurchaseWarehouse } from './warehouses'

interface Order {
  lines: Pick<PurchaseLine, 'itemId' | 'itemSkuId' | 'quantity'>[]
  warehouse: PurchaseWarehouse
  memberCode: string
}

/** The body that creates purchase orders. */
export function purchaseRequest(
  { lines, warehouse, memberCode }: Order,
  more: Partial<TbGlobalPurchaseOrderRequest> = {},
): TbGlobalPurchaseOrderRequest {
  const address = purchaseAddress(warehouse, memberCode)
  // `more` may replace the defaults above it, but not `appCurrencyCode`, which comes after it.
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
    ...more,
    appCurrencyCode: 'CNY',
  }
}

/**
 * Fits both the lines of a request and those of an existing order, so that `goodsOf` can compare
 * the two.
 */
interface OrderedLine {
  itemId?: Id
  skuId?: Id
  quantity?: Amount
}

/** Equal for orders of the same goods, in whatever order and however divided. */
function goodsOf(lines: OrderedLine[]): string {
  // Lines of the same item and SKU are added up: quantities 2 and 3 of SKU 7 of item 1 give
  // `[["1:7",5]]`, the same as one line of 5.
  const sums = new Map<string, number>()
  for (const { itemId, skuId, quantity } of lines) {
    const key = `${itemId}:${skuId}`
    // Without `Number`, a quantity given as text would be appended instead of added.
    sums.set(key, (sums.get(key) ?? 0) + Number(quantity))
  }
  return JSON.stringify([...sums].sort(([one], [other]) => (one < other ? -1 : 1)))
}

export interface PlacedOrders extends CreatedOrders {
  process?: string
}

/** The newest purchase that holds just these goods for this warehouse. */
function findPurchase(
  orders: UnpaidOrder[],
  { orderLineList, warehouseName }: TbGlobalPurchaseOrderRequest,
): PlacedOrders | undefined {
  const wanted = goodsOf(orderLineList)
  // The set keeps the order of the list, so the first match wins if several purchases hold the
  // same goods.
  for (const orderId of new Set(orders.map((order) => order.orderId))) {
    // One purchase may consist of several orders with the same `orderId`. Their lines are compared
    // together, as the request contains them all.
    const own = orders.filter((order) => order.orderId === orderId)
    // Both names are converted to one script first, since they may differ only in traditional and
    // simplified characters.
    const isThere = own.every((order) => simplified(order.warehouseName) === simplified(warehouseName))
    if (isThere && goodsOf(own.flatMap(({ lines }) => lines)) === wanted) {
      return { orderId, purchaseIds: own.map(({ purchaseId }) => purchaseId), process: own[0].process }
    }
  }
}

/**
 * Creates purchase orders, and none a second time: once an answer was lost, every further try looks first whether
 * there are such orders. Gives them, or the reason of a refusal; rejects when it cannot be found out.
 */
export const createPlacing =
  (market: Pick<Market, 'origin' | 'create' | 'unpaidOrders'>) =>
  async (
    order: TbGlobalPurchaseOrderRequest,
    process?: string,
  ): Promise<{ placed?: PlacedOrders; reason?: string }> => {
    // Two tries share a mark only if this text is equal, so another quantity or warehouse makes it
    // a different purchase.
    const purchase = `purchase ${market.origin} ${simplified(order.warehouseName)} ${goodsOf(order.orderLineList)}`
    const findCreated = async () => {
      const found = findPurchase(await market.unpaidOrders(), order)
      if (found) removeMark(purchase)
      return found && { ...found, process: found.process ?? process }
    }
    // Read before `markSent`, because a refusal or a sign-out has to put this earlier mark back.
    const earlier = findMark(purchase)
    // Without a mark no search is made. If the search fails, the error ends this try before
    // anything is sent.
    const known = earlier && (await findCreated())
    if (known) return { placed: known }
    if (isUnderWay(purchase)) throw new Error('the same purchase is still being created')
    markSent(purchase)
    // `orRefusal` comes first and may turn an error into a reply. Only what it rejects with
    // reaches the second handler.
    const reply = await market
      .create(order, process)
      .catch(orRefusal)
      .catch((error) => {
        setMark(purchase, isSignedOut(error) ? earlier : { until: Date.now() })
        if (isSignedOut(error)) throw error
        console.warn('The answer to a new purchase was lost:', String(error))
      })
    // No reply means that the request may have succeeded, so the orders are searched at once. If
    // none match, both `placed` and `reason` are undefined.
    if (!reply) return { placed: await findCreated() }
    // A refusal says nothing about an earlier try.
    setMark(purchase, reply.success ? undefined : earlier)
    if (!reply.success) return { reason: reply.msg }
    const { purchaseIds = [], orderId = '' } = reply.data ?? {}
    return { placed: { purchaseIds, orderId, process } }
  }
