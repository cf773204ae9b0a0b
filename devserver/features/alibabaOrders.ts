/*
 * Answers the mall's requests about purchase orders, from the price preview to payment,
 * cancellation and refund. Preview and creation both price the requested goods through findOffers,
 * which splits them by seller, so one request can create several orders. The orders live in
 * db.alibabaOrders, and the handlers move them on by setting status, orderStatus and payStatus
 * together. Payment takes money from the member's balance, and shipping links the order to a
 * parcel whose progress later completes it. Orders pass through record before they are sent, which
 * drops the internal fields.
 */
import { convertAmount, type CurrencyRate } from '../../src/base/currencyMath'
import { division } from '../../src/base/decimal'
import type { AlibabaPurchaseOrder, TbGlobalRenderData, TbGlobalSku } from '../../src/services/mallApi/types'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { commissionRate, domesticShipping, orderSums } from '../seeds/purchases'
import { addVocabulary, translateFor } from '../translate'
import { removeLines } from './cart'
import { fundOf, moveBalance } from './funds'
import { skuIdOf } from './items'
import { offerOf, type OfferRecord } from './offers'
import { sendParcel } from './purchases'

// Purchase orders at 1688. Amounts in fen.

interface Order extends AlibabaPurchaseOrder {
  memberId?: number
  /** Tab of the order list. An order without a tab is only listed under "All". */
  status?: string
  /**
   * Like memberId and status, this is kept for the server only and is removed by record.
   */
  warehouseCode?: string
  /**
   * Set by shipAlibabaOrder and read by ownOrders to find out whether the parcel has arrived.
   */
  parcelId?: number
}

/**
 * The price is per piece and in fen.
 */
type PastLine = [title: string, spec: string, picture: string, price: number, quantity: number]

/**
 * Builds a seeded order. The given state is spread last, so it overrides the defaults above it,
 * such as payStatus 1.
 */
function pastOrder(
  id: number,
  days: number,
  state: Partial<Order>,
  shopName: string,
  lines: PastLine[],
): Order {
  // The goods of order 7204 come to 2250 * 10 + 1750 * 20 = 57500 fen, from which orderSums
  // derives the other sums.
  const {
    purchaseMoney = 0,
    commissionFee = 0,
    ...sums
  } = orderSums(lines.reduce((sum, [, , , price, quantity]) => sum + price * quantity, 0))
  const time = daysAgo(days, '11:26:00')
  // An order whose state leaves payStatus out counts as paid and gets a payTime, which refund
  // requires. Line ids are the order id times ten plus the position, such as 72040 and 72041, so
  // more than ten lines would run into the ids of the next order.
  return {
    id,
    memberId: 501,
    orderId: `W${id}`,
    outerOrderId: `26500${id}0017`,
    orderIdAlibaba: `A${id}`,
    ...sums,
    purchaseMoney,
    commissionFee,
    orderMoney: purchaseMoney + commissionFee,
    payStatus: 1,
    createTime: time,
    orderCreateTime: time,
    ...(state.payStatus === undefined && { payTime: time }),
    shopName,
    warehouseCode: 'QVYT-GZ',
    warehouseName: '广州仓',
    logisticsAddress: JSON.stringify({
      address: '石井街道庆丰一路88号 B2-(HT501)',
      name: '陈志强(HT501)',
      mobile_phone: '13800138001',
    }),
    detailResults: lines.map(([title, spec, picture, price, quantity], place) => ({
      id: id * 10 + place,
      image: `/storage/goods/${picture}.svg`,
      title,
      spec,
      quantity,
      purchaseMoney: price * quantity,
    })),
    ...state,
  }
}

/** Newest first. */
export const seedAlibabaOrders = () => ({
  alibabaOrders: [
    pastOrder(7204, 0, { status: '0', orderStatus: 'waitbuyerpay', payStatus: 0 }, '晴天日用百货', [
      ['桌面抽屉收纳盒', '两层', '9-1', 2250, 10],
      ['晴雨两用折叠伞', '浅蓝', '8-0', 1750, 20],
    ]),
    pastOrder(7203, 3, { status: '1', orderStatus: 'waitsellersend' }, '步履鞋服店', [
      ['重磅纯棉T恤', '藏青；L', '4-3', 2450, 30],
    ]),
    pastOrder(7202, 12, { status: '3', orderStatus: 'success' }, '山间茶器', [
      ['青瓷茶具套装', '一壶四杯', '0-3', 12900, 4],
    ]),
    pastOrder(7201, 40, { orderStatus: 'cancel', payStatus: 2 }, '声活数码专营店', [
      ['无线降噪蓝牙耳机', '白色', '5-0', 9950, 2],
    ]),
  ],
})

/**
 * A missing skuId means an offer without variants; the offer id is then used in its place.
 */
interface Cargo {
  offerId: number | string
  skuId?: number | string
  quantity: number
}
/**
 * A requested line matched to its offer and SKU, with the price per piece in fen.
 */
interface Line {
  offer: OfferRecord
  sku: TbGlobalSku
  quantity: number
  price: number
}

/** Price per piece in fen, which depends on the total quantity of all variants. */
function priceOf({ productSaleInfo }: OfferRecord, pieces: number): number {
  // Tiers must be in ascending order of startQuantity, because the last one reached wins. With
  // tiers from 1 and from 50 pieces, 60 pieces get the second. A quantity below every tier falls
  // back to the first, and an offer without tiers costs 0. Rounding is needed because 19.99 * 100
  // is slightly less than 1999 in floating point.
  const tiers = productSaleInfo?.priceRangeList ?? []
  const tier = tiers.findLast(({ startQuantity = 1 }) => startQuantity <= pieces) ?? tiers[0]
  return Math.round(Number(tier?.price ?? 0) * 100)
}

/** Groups the available lines by seller. Each unavailable line gets a reason. */
function findOffers(call: Call, cargo: Cargo[]) {
  // Keyed by shop id as a string. A Map keeps insertion order, so sellers appear in the order in
  // which the request first names them.
  const sellers = new Map<string, Line[]>()
  const unavailable: NonNullable<TbGlobalRenderData['unavailableSkuList']> = []
  for (const { offerId, skuId = offerId, quantity } of cargo) {
    const offer = offerOf(call, offerId)
    // All variants of an offer count together: 3 pieces of one colour and 3 of another reach a
    // minimum of 6 and the price tier for 6.
    const pieces = cargo
      .filter((one) => isSameId(one.offerId, offerId))
      .reduce((sum, one) => sum + Number(one.quantity), 0)
    // An offer without variants has no SKU to look up, so one is made that carries the offer id.
    const sku = offer.skuList?.length
      ? offer.skuList.find((one) => isSameId(skuIdOf(one), skuId))
      : ({ skuId: offerId } as TbGlobalSku)
    // The missing SKU must be tested first, since the stock test reads from it. Stock is compared
    // with the quantity of this line and counts as 10,000 if unknown, while the minimum is
    // compared with the pieces of the whole offer.
    const reason = !sku
      ? '商品规格已失效'
      : quantity > Number(sku.quantity ?? 10_000)
        ? '库存不足'
        : pieces < Number(offer.minOrderQuantity ?? 1)
          ? '未达到起订量'
          : ''
    if (reason) unavailable.push({ itemId: offerId, skuId, reason })
    else {
      // Reached only if a SKU was found, which is why sku is asserted below.
      const lines = sellers.get(String(offer.shopId)) ?? []
      sellers.set(String(offer.shopId), [
        ...lines,
        { offer, sku: sku!, quantity, price: priceOf(offer, pieces) },
      ])
    }
  }
  return { sellers: [...sellers.values()], unavailable }
}

/**
 * Sum of the goods in fen, without shipping or commission.
 */
const moneyOf = (lines: Line[]) => lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0)
/**
 * Adds the currency code only; the amount stays in fen.
 */
const yuan = (amount: number) => ({ amount, currency: 'CNY' })

/**
 * Prices the cargo without storing anything. Unavailable lines are listed with their reasons but
 * do not count towards the total.
 */
function preview(call: Call) {
  call.requireMember()
  const { sellers, unavailable } = findOffers(call, call.param.cargoParamList ?? [])
  // Domestic shipping is charged once per seller, so goods from two shops add it twice, however
  // many lines each has.
  const goodsMoney = moneyOf(sellers.flat())
  const data: TbGlobalRenderData = {
    totalRealPayPrice: yuan(goodsMoney + sellers.length * domesticShipping),
    unavailableSkuList: unavailable,
    renderItemList: sellers.map((lines) => ({
      nick: lines[0].offer.shopName,
      sellerId: lines[0].offer.shopId,
      itemId: lines[0].offer.offerId,
      mainlandShippingFee: yuan(domesticShipping),
      orderFee: yuan(moneyOf(lines)),
      itemPriceInfos: lines.map(({ sku, price, quantity }) => ({
        skuId: skuIdOf(sku),
        quantity,
        discountPrice: yuan(price),
        originPrice: yuan(price),
      })),
    })),
  }
  // The commission is returned beside the total and is not included in totalRealPayPrice.
  const { commissionFee } = orderSums(goodsMoney)
  return ok({ orderPreviewResuslt: { ...data, originalData: data, commissionFee, commissionRate } })
}

/**
 * Every check comes before the first change to the db, so a rejected request leaves the orders and
 * the cart untouched.
 */
function create(call: Call) {
  const { db, body, requireMember } = call
  const { id: memberId } = requireMember()
  const cargo: Cargo[] = body.cargoParamList ?? []
  const { sellers, unavailable } = findOffers(call, cargo)
  if (!cargo.length) return fail('请选择商品')
  // One unavailable line rejects the whole request, and only the first reason is reported.
  if (unavailable.length) return fail(unavailable[0].reason!)
  const { warehouseCode, warehouseName, goodInfo, logisticsAddress } = body
  if (!db.warehouses.some((one) => one.warehouseCode === warehouseCode)) return fail('请选择仓库')

  // One order per seller, each with its own sums.
  const created = sellers.map((lines): Order => {
    const id = nextId()
    const {
      orderMoney: goodsMoney,
      purchaseMoney = 0,
      commissionFee = 0,
      ...sums
    } = orderSums(moneyOf(lines))
    // A new order starts unpaid. Its orderMoney is the amount that pay later expects, to the fen.
    return {
      id,
      memberId,
      orderId: `W${id}`,
      outerOrderId: `${Date.now()}${id}`,
      orderIdAlibaba: `A${id}`,
      ...sums,
      purchaseMoney,
      commissionFee,
      orderMoney: purchaseMoney + commissionFee,
      status: '0',
      orderStatus: 'waitbuyerpay',
      payStatus: 0,
      createTime: currentTime(),
      orderCreateTime: currentTime(),
      shopName: lines[0].offer.shopName,
      warehouseCode,
      warehouseName,
      goodInfo,
      logisticsAddress,
      detailResults: lines.map(({ offer, sku, price, quantity }) => ({
        id: nextId(),
        image: sku.picUrl ?? offer.productImage?.images?.[0],
        title: offer.subject,
        spec: sku.properties?.map(({ valueName }) => valueName).join(',') ?? '',
        quantity,
        purchaseMoney: price * quantity,
      })),
    }
  })
  // Added at the front, since the list is kept with the newest first.
  db.alibabaOrders.unshift(...created)
  // Ordered goods leave the member's cart. A missing skuId falls back to the offer id here exactly
  // as in findOffers, otherwise items without variants would stay in the cart.
  removeLines(db, memberId, (line) =>
    cargo.some(
      ({ offerId, skuId = offerId }) => isSameId(offerId, line.itemId) && isSameId(skuId, line.itemSkuId),
    ),
  )
  return ok(created.map((order) => record(call, order)))
}

/**
 * Keyed by orderStatus. The names are translated for each request in record, and an unknown state
 * gets an empty name.
 */
const stateNames: Record<string, string> = {
  waitbuyerpay: '等待买家付款',
  waitsellersend: '等待卖家发货',
  waitbuyerreceive: '商品正在送往仓库',
  success: '商品已送达仓库',
  cancel: '订单已关闭',
}

/**
 * Turns a stored order into a response by leaving out the fields that only the server uses.
 */
function record(call: Call, { memberId, status, warehouseCode, parcelId, ...order }: Order) {
  const orderStatusName = translateFor(call, stateNames[order.orderStatus ?? ''] ?? '')
  return { ...order, orderStatusName }
}

/**
 * Finds the member's orders and first completes those whose parcel has moved on. Nothing notifies
 * an order of its parcel, so handlers must read orders through this function to see the current
 * state.
 */
function ownOrders(call: Call) {
  const { db } = call
  const orders = ownRecords(db.alibabaOrders, call)
  for (const order of orders) {
    // An order without a parcel finds none here. The status then becomes NaN, which is not above
    // 110, and the order stays as it is.
    const parcel = db.parcels.find((one) => order.parcelId && isSameId(one.id, order.parcelId))
    if (order.status === '2' && Number(parcel?.packageStatus) > 110)
      Object.assign(order, { status: '3', orderStatus: 'success' })
  }
  return orders
}

function list(call: Call) {
  const { status, pageNo, pageSize } = call.param
  // Without a status all orders are listed, including cancelled ones, which have no tab.
  const found = ownOrders(call).filter((order) => status === undefined || isSameId(order.status, status))
  // Without a page size the whole list is returned. The total counts the orders found, not those
  // on the page.
  const rows = pageSize ? pageOf(found, pageNo, pageSize) : found
  return ok({ dataList: rows.map((order) => record(call, order)), totalRecord: found.length })
}

function pay(call: Call) {
  const { db, param, requireMember } = call
  const { id: memberId } = requireMember()
  const order = ownOrders(call).find(({ orderIdAlibaba }) => isSameId(orderIdAlibaba, param.orderId))
  if (!order) return fail('订单不存在')
  // Stops an order from being paid twice, as payStatus becomes 1 below.
  if (order.payStatus !== 0) return fail('订单不是待付款状态')
  if (Number(param.payAmount) !== order.orderMoney) return fail('支付金额有误')
  // The order is in fen of CNY but the balance is in the shop's currency, so 57500 fen become 575
  // yuan before they are converted.
  const amount = convertAmount(
    division(order.orderMoney, 100),
    db.shop.defaultCurrencyCode,
    db.rates as unknown as CurrencyRate[],
  )
  // moveBalance does not check for sufficient funds, so this has to happen before it.
  if (amount > fundOf(db, memberId).fundBalance) return fail('余额不足')
  moveBalance(db, memberId, -amount, '商城订单支付', { orderCode: String(order.orderId) })
  Object.assign(order, { payStatus: 1, payTime: currentTime(), status: '1', orderStatus: 'waitsellersend' })
  return ok()
}

function cancel(call: Call) {
  const order = ownOrders(call).find(({ orderIdAlibaba }) => isSameId(orderIdAlibaba, call.param.tradeID))
  if (!order) return fail('订单不存在')
  // Only unpaid orders can be cancelled, so there is no money to return. Clearing status takes the
  // order off its tab.
  if (order.payStatus !== 0) return fail('订单已不能取消')
  Object.assign(order, { payStatus: 2, status: undefined, orderStatus: 'cancel' })
  return ok()
}

/**
 * Looks the order up by outerOrderId, whereas payment, cancellation and refund use orderIdAlibaba.
 */
function view(call: Call) {
  const order = ownOrders(call).find(({ outerOrderId }) => isSameId(outerOrderId, call.param.orderId))
  return order ? ok(record(call, order)) : fail('订单不存在')
}

/**
 * The id of a reason is its position plus one, so reordering this list changes what a request
 * means.
 */
const refundReasons = ['不想要了', '商品与描述不符', '卖家缺货']

function refund(call: Call) {
  const { orderId, orderEntryIds = [], applyReasonId } = call.param
  const order = ownOrders(call).find(({ orderIdAlibaba }) => isSameId(orderIdAlibaba, orderId))
  // Only lines of this order are considered; ids that match none of them are ignored.
  const lines = (order?.detailResults ?? []).filter((line) =>
    orderEntryIds.some((id: unknown) => isSameId(id, line.id)),
  )
  if (!order || !lines.length) return fail('订单不存在')
  // A missing or non-numeric id gives NaN as the index, which finds no reason and is rejected too.
  if (!refundReasons[Number(applyReasonId) - 1]) return fail('请选择退款原因')
  // One line with a refund already under way rejects the whole request, before any line is
  // changed.
  if (!order.payTime || lines.some(({ refundStatus }) => refundStatus)) return fail('订单不能退款')
  // Only the chosen lines are marked, but the order as a whole changes its tab. It can no longer
  // be shipped after that, since shipAlibabaOrder requires status 1.
  for (const line of lines) line.refundStatus = 'WAIT_SELLER_AGREE'
  order.status = '4'
  return ok()
}

/** Marks a paid order as sent to the warehouse by the seller. */
export function shipAlibabaOrder(db: Db, { outerOrderId, waybill }: Record<string, any>) {
  // Takes the db rather than a call, so it searches the orders of all members and reports failure
  // by throwing.
  const order = db.alibabaOrders.find((one) => isSameId(one.outerOrderId, outerOrderId))
  if (order?.status !== '1') throw new Error(`Order ${outerOrderId} is not waiting to be shipped`)
  // Orders store the total of each line, so the price per piece is recovered by division: 35000
  // fen for 20 pieces give 1750.
  const goods = (order.detailResults ?? []).map(({ title, quantity = 1, purchaseMoney = 0 }) => ({
    title,
    quantity,
    price: Number(purchaseMoney) / Number(quantity),
  }))
  const parcelId = sendParcel(db, order, goods, waybill)
  // The parcel id is what lets ownOrders complete the order later.
  Object.assign(order, { parcelId, status: '2', orderStatus: 'waitbuyerreceive' })
  return { id: parcelId }
}

/**
 * Maps request paths to handlers. The refund reasons are numbered here in the way refund reads
 * them back.
 */
export const alibabaOrders: Feature = {
  mall: {
    '/admin/alibabaGoods/createOrderPreview2': preview,
    '/admin/alibabaGoods/createCrossOrder2': create,
    '/admin/alibabaGoods/queryQzOrderAlibaba2': list,
    '/admin/alibabaGoods/alibabaTradePayProtocolPayPreparePay': pay,
    '/admin/alibabaGoods/alibabaTradeCancel': cancel,
    '/admin/alibabaGoods/alibabaTradeGetBuyerView2': view,
    '/admin/alibabaGoods/alibabaTradeGetRefundReasonList': (call) =>
      ok({
        reasons: refundReasons.map((name, place) => ({ id: place + 1, name: translateFor(call, name) })),
      }),
    '/admin/alibabaGoods/createRefund': refund,
  },
}

// Each entry gives the English and then the Japanese text. The keys must match the texts used
// above character by character.
addVocabulary({
  不想要了: ['No longer wanted', '不要になった'],
  商品与描述不符: ['Not as described', '説明と異なる'],
  卖家缺货: ['The seller has none left', '在庫切れ'],
  请选择退款原因: ['Please choose a reason', '理由を選択してください'],
  订单不能退款: ['This order cannot be refunded', 'この注文は返金できません'],
  未达到起订量: ['Fewer than the seller sells', '最小注文数に達していません'],
  支付金额有误: ['The amount is not that of the order', '支払い金額が正しくありません'],
})
