/*
 * Implements the shared `Market` interface for 1688 on top of `mallApi`. Orders are converted to
 * the shared format on the way in, and each read also stores their totals in `knownTotals`, which
 * `pay` needs later. So an order has to be created or loaded in this session before it can be
 * paid. `create` writes a purchase number into the lines it sends, and `newestOrders` reads it
 * back to tell which orders belong together. Paying and cancelling go through `sendOrVerify`, with
 * a check against the order list.
 */
import { addition } from '@/base/decimal'
import { parseList } from '@/base/json'
import { $t } from '@/i18n/language'
import type { CreatedOrders, Market, PlacedOrder } from '@/pages/goods/market'
import { parsePreview } from '@/pages/goods/preview'
import { extraRows } from '@/services/createIdempotentSubmit'
import { errorToResponse, type ApiResponse } from '@/services/response'
import { findInPages } from '@/services/findInPages'
import type { Id } from '@/services/mainApi/types'
import { retryOnce } from '@/services/retryOnce'
import { mallApi } from '@/services/mallApi'
import type { RequestOptions } from '@/services/operation'
import { sendOrVerify } from '@/services/sendOrVerify'
import type { AlibabaPurchaseOrder, MallCartAddItem, TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { getStore } from '@/store/store'
import { navigationService } from '@/utils/navigationService'

import { parseOffer, tierPrice, type OfferSku } from './offer'

/** A line as it is sent with an order. The back end returns it with the order. */
interface SentLine extends Partial<MallCartAddItem> {
  /** The member's remark, in the first line only. */
  orderRemark?: string
  /** Number of the purchase, shared by all orders that were created together. */
  purchaseNo?: string
}

/** The latest total of each order that the member has seen. A payment has to include it. */
const knownTotals = new Map<string, string | number>()

/** An offer without variants has its own id as SKU id, which the marketplace doesn't accept. */
const cargoOf = ({ itemId, skuId, quantity }: { itemId: Id; skuId: Id; quantity: number }) => ({
  offerId: itemId,
  skuId: String(skuId) === String(itemId) ? undefined : skuId,
  quantity,
})

/** Returns no order numbers if the response lacks a total: such orders can only be paid from the order list. */
function readCreated({
  data,
  ...envelope
}: ApiResponse<AlibabaPurchaseOrder | AlibabaPurchaseOrder[]>): ApiResponse<CreatedOrders> {
  // A single order, a list and a missing value all become one flat list.
  const orders = [data ?? []].flat()
  // A total of 0 counts as missing. One incomplete order is enough to withhold all order numbers,
  // so that a purchase isn't paid in part. An empty list passes and gives no numbers and a `due`
  // of 0.
  const isComplete = orders.every(({ orderIdAlibaba, orderMoney }) => orderIdAlibaba && Number(orderMoney))
  if (isComplete) storeTotals(orders)
  const purchaseIds = isComplete ? orders.map(({ orderIdAlibaba }) => String(orderIdAlibaba)) : []
  const due = orders.reduce((sum, { orderMoney }) => addition(sum, orderMoney), 0)
  return { ...envelope, data: { purchaseIds, orderId: '', due } }
}

function storeTotals(orders: AlibabaPurchaseOrder[]) {
  for (const { orderIdAlibaba, orderMoney } of orders) {
    // A missing or zero total doesn't overwrite one that is already known. Keys are strings, so
    // the ids 12 and '12' share an entry.
    if (Number(orderMoney)) knownTotals.set(String(orderIdAlibaba), orderMoney!)
  }
}

/**
 * The status may be a number or a string, so 0 and '0' both mean unpaid.
 */
const isUnpaid = ({ payStatus }: AlibabaPurchaseOrder) => String(payStatus) === '0'
/** Only unpaid orders can be cancelled, so a cancelled order has never been paid. */
const isCancelled = (order: AlibabaPurchaseOrder) => !isUnpaid(order) && !order.payTime

interface WholesaleOrder extends TbGlobalPurchaseOrder {
  original: AlibabaPurchaseOrder
}

/** Converts an order to the format that all marketplaces share. `original` is the record of 1688. */
const toPurchaseOrder = (original: AlibabaPurchaseOrder): WholesaleOrder => ({
  id: original.id,
  purchaseId: original.orderIdAlibaba ?? '',
  orderId: original.orderId,
  orderStatus: isUnpaid(original) ? 'WAIT_BUYER_P' : isCancelled(original) ? 'TRADE_CLOSED' : undefined,
  purchaseMoney: original.orderMoney,
  original,
})
/**
 * The cast holds only for orders that `toPurchaseOrder` has built.
 */
export const originalOrder = (order: TbGlobalPurchaseOrder) => (order as WholesaleOrder).original

/** Returns an `orders` operation that loads only this order, but with all its details. */
export const orderView = (outerOrderId: Id): Pick<Market, 'orders'> => ({
  // Ignores the query. A response without detail lines is treated as no order, which gives an
  // empty list.
  orders: async (_, settings) => {
    const { data, ...envelope } = await mallApi.alibabaTradeGetBuyerView2(
      { param: { orderId: outerOrderId, webSite: '1688', includeFields: null } },
      settings,
    )
    const orders: AlibabaPurchaseOrder[] = data?.detailResults?.length ? [data] : []
    storeTotals(orders)
    return { ...envelope, data: { dataList: orders.map(toPurchaseOrder), totalRecord: orders.length } }
  },
})

/**
 * For the reads that decide whether an order was created, paid or cancelled.
 */
const uncached = { reload: true, untranslated: true, quiet: true }

/**
 * Returns the uncancelled orders of the first page. They are filtered after loading, so there may
 * be fewer than `count`.
 */
async function newestOrders(count: number): Promise<PlacedOrder[]> {
  const param = { pageNo: 0, pageSize: count + extraRows }
  const { success, data } = await retryOnce(() => mallApi.queryQzOrderAlibaba2({ param }, uncached))
  // An empty list would look as if no order had been created or paid, so a failed load has to
  // throw.
  if (!success) throw new Error('Failed to load the purchase orders')
  const orders = (data?.dataList ?? []).filter((order) => !isCancelled(order))
  storeTotals(orders)
  return orders.map((order) => {
    // `create` writes the same `purchaseNo` into every line, so the first one is enough. Orders
    // whose lines lack it use their `outerOrderId` instead, and an order without lines gets no
    // `orderId`.
    const [sent] = parseList<SentLine>(order.goodInfo)
    return {
      purchaseId: String(order.orderIdAlibaba),
      isPaid: !isUnpaid(order),
      orderId: sent && (sent.purchaseNo ?? String(order.outerOrderId)),
      due: order.orderMoney,
    }
  })
}

/** Searches all pages, since the list can't be filtered by order number. */
const findOrder = (purchaseId: Id, settings?: RequestOptions) =>
  findInPages(
    (pageNo) => mallApi.queryQzOrderAlibaba2({ param: { pageNo, pageSize: 100 } }, settings),
    ({ orderIdAlibaba }) => String(orderIdAlibaba) === String(purchaseId),
  )

/**
 * Keeps the rest of the response as it is. `data` is undefined if the offer has no readable id.
 */
async function loadOffer(offerId: Id) {
  const { data, ...envelope } = await mallApi.productSearchQueryProductDetail({
    param: { offerId, country: 'en', outMemberId: getStore().user.memberCode ?? '', hideToastTip: true },
  })
  return { ...envelope, data: parseOffer(data) }
}

/** Wholesale goods of 1688. */
export const alibaba: Market = {
  origin: 2,
  shopTag: '1688Tag',
  icon: 'importIcon1688',
  suggestions: '1688HotSellGoods',
  confirmation: {
    key: 'AlibabaOrderConfirmData',
    route: 'AlibabaOrderConfirm',
    texts: {
      unreadable: 'alibaba.orderConfirm.loadOrderDataFailed',
      empty: 'alibaba.orderConfirm.invalidOrderData',
      delivery: 'alibaba.orderConfirm.delivery',
      noWarehouse: 'alibaba.orderConfirm.selectAddress',
      receiver: 'alibaba.orderConfirm.defaultReceiver',
      discounted: 'alibaba.orderConfirm.afterCoupon',
      orderFee: 'alibaba.orderConfirm.goodsTotal',
      shippingFee: 'alibaba.orderConfirm.freight',
      prices: 'alibaba.orderConfirm.priceDetail',
      remark: 'alibaba.orderConfirm.messageLabel',
      remarkHint: 'alibaba.orderConfirm.placeholderRemark',
      total: 'alibaba.orderConfirm.totalAmount',
      includes: 'alibaba.orderConfirm.includeFreight',
      calculating: 'alibaba.orderConfirm.calculating',
      unpriced: 'alibaba.orderConfirm.previewOrderFailed',
      submit: 'alibaba.orderConfirm.submitOrder',
      // A function, so the text is looked up when it is shown and not when the module loads.
      created: () => $t('alibaba.orderConfirm.placeOrderSuccess'),
      refused: 'alibaba.orderConfirm.createOrderFailed',
      paid: 'alibaba.orderConfirm.paySuccess',
    },
  },
  cartRoute: 'AlibabaCartList',
  paidRoute: 'AlibabaOrderList',
  ordersRoute: 'AlibabaOrderList',

  openItem: (itemId) => navigationService.navigate('AlibabaGoodsDetail', { itemId: String(itemId) }),

  choice: {
    isPriced: false,
    total: 'alibaba.specSelection.goodsAmountLabel',
    note: 'alibaba.specSelection.excludeFreight',
    buy: 'alibaba.specSelection.orderNow',
  },

  goods: loadOffer,
  // `tierPrice` returns 0 without tiers, so `||` is needed here to reach the promotion price.
  // Without either, the price is 0.
  unitPrice: ({ tiers = [], promotionPrice }: OfferSku, quantity) =>
    tierPrice(tiers, quantity) || Number(promotionPrice || 0),
  // Loads the offer once and returns a function that prices any number of pieces without another
  // request. If the offer can't be read, the result is undefined.
  priceByPieces: async (offerId) => {
    const { data } = await loadOffer(offerId)
    return data && ((pieces) => tierPrice(data.tiers, pieces))
  },
  preview: async (lines, address) => {
    const cargoParamList = lines.map(({ itemId, itemSkuId, quantity }) =>
      cargoOf({ itemId, skuId: itemSkuId, quantity }),
    )
    // A preview creates nothing, so it can be repeated. `create` below has no such retry, because
    // a second request could order the goods twice.
    const { data, ...envelope } = await retryOnce((options) =>
      mallApi.createOrderPreview2({ param: { cargoParamList, addressParam: address } }, options),
    )
    const preview = data?.orderPreviewResuslt
    return parsePreview({ ...envelope, data: preview })
  },

  create: async (order, { purchaseNo, lines }) => {
    const { orderLineList, warehouseAddressInfo, warehouseCode, warehouseName, appCurrencyCode } = order
    // Copies the lines, so that adding the remark doesn't change the caller's objects.
    const goods = lines.map((line): SentLine => ({ ...line, purchaseNo }))
    if (goods[0]) goods[0].orderRemark = order.orderRemark
    return readCreated(
      await mallApi.newCreate1688Order2(
        {
          cargoParamList: orderLineList.map(cargoOf),
          addressParam: warehouseAddressInfo,
          warehouseCode,
          warehouseName,
          goodInfo: JSON.stringify(goods),
          logisticsAddress: JSON.stringify(warehouseAddressInfo),
          appCurrencyCode,
        },
        { quiet: true },
      ),
    )
  },
  newestOrders,
  /**
   * Pays the orders one after the other, and stops at the first one that isn't paid. Each further order is checked
   * first: it may have been paid on another device by then.
   */
  pay: async ({ purchaseIds }) => {
    // This failure is returned as it is if there is nothing to pay or if a total is unknown.
    let reply: ApiResponse = { success: false, msg: '' }
    // The amounts are fixed here. `newestOrders` may store newer totals during the loop, but they
    // don't change what is sent.
    const payments = purchaseIds.map((orderId) => ({ orderId, payAmount: knownTotals.get(String(orderId)) }))
    // Checked for all orders before the first payment, so an unknown total can't leave the
    // purchase partly paid.
    if (payments.some(({ payAmount }) => !payAmount)) return reply
    for (const [index, { orderId, payAmount }] of payments.entries()) {
      const isPaid = async () => {
        const newest = await newestOrders(payments.length)
        return newest.some(({ purchaseId, isPaid }) => isPaid && purchaseId === String(orderId))
      }
      const pay = () =>
        mallApi
          .alibabaTradePayProtocolPayPreparePay(
            { param: { orderId, payAmount, payChannel: null } },
            { quiet: true },
          )
          .catch(errorToResponse)
      // A skipped order keeps the reply of the payment before it, which was successful, or the
      // loop would have ended.
      if (index > 0 && (await isPaid())) continue
      reply = await sendOrVerify(pay, isPaid)
      // With three orders, a failure at index 0 means that nothing was paid, while one at index 1
      // or 2 comes after orders that are paid already.
      if (!reply.success) return { ...reply, isPartial: index > 0 }
    }
    return reply
  },
  orders: async ({ pageNo = -1, pageSize, status, purchaseId }, settings) => {
    // With an order number, status and paging don't apply. An order that isn't found gives a
    // successful reply with an empty list.
    if (purchaseId) {
      const order = await findOrder(purchaseId, settings)
      const orders = order ? [order] : []
      storeTotals(orders)
      return { success: true, data: { dataList: orders.map(toPurchaseOrder), totalRecord: orders.length } }
    }
    // Without `pageNo`, the default of -1 gives page 0, the first one. Without `pageSize`, neither
    // paging field is sent.
    const { data, ...envelope } = await mallApi.queryQzOrderAlibaba2(
      { param: { ...(status ? { status } : {}), ...(pageSize && { pageNo: pageNo + 1, pageSize }) } },
      settings,
    )
    const orders = data?.dataList ?? []
    storeTotals(orders)
    return { ...envelope, data: data && { ...data, dataList: orders.map(toPurchaseOrder) } }
  },
  cancelled: 'orderList.cancelSuccess',
  cancel: ({ purchaseId, cancelReason = '', remark = '' }) =>
    sendOrVerify(
      () =>
        mallApi.alibabaTradeCancel(
          { param: { webSite: '1688', tradeID: purchaseId, cancelReason, remark } },
          { quiet: true },
        ),
      async () => {
        // An order that isn't found doesn't prove the cancellation. It has to be in the list,
        // neither unpaid nor with a time of payment.
        const order = await findOrder(purchaseId, uncached)
        return order !== undefined && isCancelled(order)
      },
    ),
}
