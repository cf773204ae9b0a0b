/*
 * Serves the marketplace order endpoints of the dev server, from the price preview through
 * creating, paying and cancelling to parcel tracking. findOffers sorts the requested lines into
 * groups by shop; render prices these groups, and create turns each into one purchase order.
 * Orders live in db.purchaseOrders and change state through setState: a payment takes them from
 * WAIT_BUYER_P to WAIT_SELLER_SEND_GOODS, and shipPurchase takes them on to
 * WAIT_BUYER_CONFIRM_GOODS. shipPurchase also stores a parcel's id on the order, and the listing
 * and tracking endpoints use these ids to join parcels to orders. Order sums stay in fen until
 * amountOf converts them for a payment.
 */
import { convertAmount, type CurrencyRate } from '../../src/base/currencyMath'
import { division } from '../../src/base/decimal'
import type { Amount } from '../../src/services/mainApi/types'
import type {
  TbGlobalOrderStatus,
  TbGlobalPurchaseOrderLine,
  TbGlobalRenderData,
} from '../../src/services/mallApi/types'
import { CustomResponse, isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { commissionRate, domesticShipping, orderSums, statusCodes, type Purchase } from '../seeds/purchases'
import { addVocabulary, translateFor } from '../translate'
import { removeLines } from './cart'
import { fundOf, moveBalance } from './funds'
import { offerOf, skuIdOf, type Offer } from './items'
import { findParcels, type Parcel } from './parcels'
import { newPayOrder, settle, settlePaymentApps, startPayment, onPaid } from './payments'

// Purchase orders: their prices, payments and parcels. Amounts in fen.

export const purchasesOf = (call: Call) => ownRecords(call.db.purchaseOrders, call)

// Prices

interface WantedLine {
  itemId: number | string
  skuId: number | string
  quantity: number
}
type OfferedLine = WantedLine & Offer

/** Groups the available lines by shop. Each unavailable line gets a reason. */
function findOffers(db: Db, lines: WantedLine[]) {
  // The map keeps shops in the order in which their first available line appears. A shop gets an
  // entry together with its first line, so no group is empty and callers can read `lines[0]`
  // without a check.
  const shops = new Map<string, OfferedLine[]>()
  const unavailable: NonNullable<TbGlobalRenderData['unavailableSkuList']> = []
  for (const line of lines) {
    const offer = offerOf(db, line)
    // offerOf answers with a string when the line can't be bought, and that string becomes the
    // reason shown to the client. Such a line reaches no shop group, so it adds nothing to a
    // price.
    if (typeof offer === 'string') {
      unavailable.push({ itemId: line.itemId, skuId: line.skuId, reason: offer })
      continue
    }
    const key = String(offer.item.shopId)
    shops.set(key, [...(shops.get(key) ?? []), { ...line, ...offer }])
  }
  return { shops: [...shops.values()], unavailable }
}

const priceOfLines = (lines: OfferedLine[]) =>
  lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0)

const yuan = (amount: number) => ({ amount, currency: 'CNY' })

function render({ db, body, requireMember }: Call) {
  requireMember()
  // A missing item list counts as an empty one, which gives zero goods money and no shops instead
  // of an error.
  const { shops, unavailable } = findOffers(db, body.renderItemList ?? [])
  // Domestic shipping is charged once per shop, not per line. Lines of 2 × 1000 fen and 1 × 500
  // fen from two shops cost 2500 fen plus twice domesticShipping. The commission is returned
  // beside this total and isn't part of it.
  const goodsMoney = priceOfLines(shops.flat())
  const data: TbGlobalRenderData = {
    totalRealPayPrice: yuan(goodsMoney + shops.length * domesticShipping),
    unavailableSkuList: unavailable,
    renderItemList: shops.map((lines) => ({
      nick: lines[0].item.shopName,
      sellerId: lines[0].item.shopId,
      itemId: lines[0].itemId,
      mainlandShippingFee: yuan(domesticShipping),
      orderFee: yuan(priceOfLines(lines)),
      itemPriceInfos: lines.map(({ itemId, sku, price, quantity }) => ({
        skuId: skuIdOf(sku),
        mpId: itemId,
        mpSkuId: skuIdOf(sku),
        quantity,
        discountPrice: yuan(price),
        originPrice: yuan(price),
      })),
    })),
  }
  const { commissionFee } = orderSums(goodsMoney)
  return ok({ ...data, originalData: data, commissionFee, commissionRate })
}

// Orders

const stateNames: Record<TbGlobalOrderStatus, [string, string]> = {
  WAIT_BUYER_P: ['待付款', '等待买家付款'],
  BULIDING: ['下单中', '正在向卖家下单'],
  WAIT_SELLER_SEND_GOODS: ['待发货', '等待卖家发货'],
  WAIT_BUYER_CONFIRM_GOODS: ['已发货', '商品正在送往仓库'],
  TRADE_CLOSED: ['已取消', '订单已关闭'],
  REFUND: ['退款中', '退款处理中'],
}

/**
 * Writes the state in three places that must agree: the name, the numeric code and a copy on each
 * line. orderRecord, the status filter and the refund code read the number, while the payment and
 * cancel checks read the name, so assigning only one of them would make these disagree.
 */
function setState(order: Purchase, orderStatus: TbGlobalOrderStatus) {
  order.orderStatus = orderStatus
  order.status = statusCodes[orderStatus]
  for (const line of order.detailResults ?? []) line.orderStatus = orderStatus
}

/**
 * Ids are compared as strings, so a stored 12 and '12' count as the same parcel. An order without
 * parcelIds gets an empty list.
 */
const parcelsOfOrder = (db: Db, { parcelIds = [] }: Purchase): Parcel[] =>
  db.parcels.filter(({ id }) => parcelIds.map(String).includes(String(id)))

/** A purchase order as the client receives it. */
function orderRecord(call: Call, order: Purchase) {
  // Takes the owner, the parcel ids, the warehouse code and the pay order code out of `rest`, so
  // none of them is sent to the client.
  const { memberId, parcelIds, warehouseCode, payNo, ...rest } = order
  const parcels = parcelsOfOrder(call.db, order)
  // sendParcel creates parcels with status 110, so a parcel counts as delivered from the first
  // higher value. The length check is needed because `every` is true for an empty list, which
  // would show an order without parcels as delivered.
  const isDelivered = parcels.length > 0 && parcels.every(({ packageStatus }) => Number(packageStatus) > 110)
  // Delivery is not a stored state: it is worked out here from the parcels and replaces the
  // shipped label only at status 2. An order with no state is labelled as BULIDING, and an unknown
  // state gets empty labels.
  const [name, longName] =
    order.status === 2 && isDelivered
      ? ['已签收', '商品已送达仓库']
      : (stateNames[order.orderStatus ?? 'BULIDING'] ?? ['', ''])
  return {
    statusName: translateFor(call, name),
    orderStatusName: translateFor(call, longName),
    ...rest,
    detailResults: order.detailResults?.map((line) => ({
      ...line,
      refundResult: line.refundResult && {
        refundStatusName: translateFor(call, line.refundResult.refundStatusName ?? ''),
      },
    })),
  }
}

function create(call: Call) {
  const { db, body, requireMember } = call
  const { id: memberId } = requireMember()
  const wanted: WantedLine[] = body.orderLineList ?? []
  const { shops, unavailable } = findOffers(db, wanted)
  // These checks come before the first write, so a rejected request leaves both the orders and the
  // cart as they were. One unavailable line rejects the whole request, with the reason of the
  // first such line.
  if (!wanted.length) return fail('请选择商品')
  if (unavailable.length) return fail(unavailable[0].reason!)
  const { warehouseCode, warehouseName, warehouseAddressInfo: receiver } = body
  if (!db.warehouses.some((one) => one.warehouseCode === warehouseCode)) return fail('请选择仓库')

  // All orders of one request share this id, while each shop's order gets its own purchaseId. With
  // goods from two shops, the client receives one orderId and two purchaseIds; details accepts
  // either kind.
  const orderId = `${Date.now()}${nextId()}`
  const created = shops.map((lines): Purchase => {
    const id = nextId()
    const { shopId, shopName } = lines[0].item
    // Copies title, price and picture into the order, so later lookups of the order don't need the
    // offer again. A line has two ids: clients name it by subPurchaseOrderId, while a refund keeps
    // `id` to find it again.
    const detailResults = lines.map(({ item, sku, price, quantity }): TbGlobalPurchaseOrderLine => ({
      id: nextId(),
      itemId: item.itemId,
      skuId: skuIdOf(sku),
      title: item.title,
      spec: sku.properties?.map(({ valueName }) => valueName).join(',') ?? '',
      image: sku.picUrl ?? item.picUrls?.[0],
      quantity,
      price,
      promotionPrice: price,
      purchaseMoney: price * quantity,
      subPurchaseOrderId: nextId(),
    }))
    const order: Purchase = {
      id,
      memberId,
      purchaseId: `P${id}`,
      orderId,
      shopId,
      shopName,
      ...orderSums(priceOfLines(lines)),
      warehouseCode,
      warehouseName,
      logisticsAddress: JSON.stringify({
        address: receiver?.address,
        name: receiver?.name,
        mobile_phone: receiver?.mobilePhone,
        phone: receiver?.phone,
      }),
      createTime: currentTime(),
      detailResults,
      parcelIds: [],
    }
    // Fills in the state of the order and its lines, which the literal above leaves out, before
    // the order is stored.
    setState(order, 'WAIT_BUYER_P')
    return order
  })
  // New orders go to the front, which keeps the newest first for the lists.
  db.purchaseOrders.unshift(...created)
  // Takes the ordered goods out of the member's cart. Item and SKU must both match, so another
  // variant of the same item stays there.
  removeLines(db, memberId, (line) =>
    wanted.some(({ itemId, skuId }) => isSameId(itemId, line.itemId) && isSameId(skuId, line.itemSkuId)),
  )
  return { orderId, created }
}

/** The two endpoints that create purchase orders return them in different formats. */
const createEndpoint =
  (format: (orderId: string, purchaseIds: string[]) => unknown) =>
  (call: Call): unknown => {
    // create returns either a failure response or the created orders. The `created` key tells them
    // apart, and a failure is passed on without being formatted.
    const result = create(call)
    if (!('created' in result)) return result
    return ok(
      format(
        result.orderId,
        result.created.map(({ purchaseId }) => String(purchaseId)),
      ),
    )
  }

/**
 * outerPurchaseId holds the orderId shared by the orders of one request. details finds them all by
 * it when no purchase ids are given.
 */
const originalData = (outerPurchaseId: string, purchaseIds: string[]) => ({
  originalData: { outerPurchaseId, orderList: purchaseIds.map((purchaseId) => ({ purchaseId })) },
})

/** The total of the orders, in the shop's currency. */
function amountOf(db: Db, orders: Purchase[]) {
  // Adds up in fen and divides once at the end. Two orders of 10000 and 2000 fen with commissions
  // of 500 and 100 give 12600 fen, so 126 yuan go into the conversion.
  const fen = orders.reduce(
    (sum, order) => sum + Number(order.purchaseMoney ?? 0) + Number(order.commissionFee ?? 0),
    0,
  )
  return convertAmount(division(fen, 100), db.shop.defaultCurrencyCode, db.rates as unknown as CurrencyRate[])
}

/** Pays several orders from the shipping balance: all of them or none. */
function pay(call: Call) {
  const { db, body, requireMember } = call
  const { id: memberId } = requireMember()
  const ids: unknown[] = body.purchaseOrderIdList ?? []
  const orders = purchasesOf(call).filter(({ purchaseId }) => ids.some((id) => isSameId(id, purchaseId)))
  // Fails if even one id has no order of this member. The ids are counted without duplicates,
  // because the same id sent twice still finds one order: ['P7', 'P7'] makes a set of size 1 and
  // passes. An empty list must stop here too, since `orders[0]` is read below.
  if (!ids.length || orders.length < new Set(ids.map(String)).size) return fail('订单不存在')
  if (orders.some(({ orderStatus }) => orderStatus !== 'WAIT_BUYER_P')) return fail('订单不是待付款状态')
  const amount = amountOf(db, orders)
  // The amount is in the shop's currency, as amountOf returns it. A balance exactly equal to the
  // amount is enough.
  if (amount > fundOf(db, memberId).fundBalance) return fail('余额不足')
  // All checks are done by now, so the balance moves once for all orders together. The entry
  // carries the orderId of the first order, even when the paid orders come from different
  // requests.
  moveBalance(db, memberId, -amount, '商城订单支付', { orderCode: String(orders[0].orderId) })
  for (const order of orders) setState(order, 'WAIT_SELLER_SEND_GOODS')
  return ok()
}

// Registered under 'purchase', the same kind that payByProvider gives to newPayOrder. It finds the
// order through payNo, and a repeated call changes nothing because the order has already left
// WAIT_BUYER_P.
onPaid.purchase = (db, { payOrderCode }) => {
  const order = db.purchaseOrders.find(({ payNo }) => payNo === payOrderCode)
  if (order?.orderStatus === 'WAIT_BUYER_P') setState(order, 'WAIT_SELLER_SEND_GOODS')
}

/** Pays one order by a payment method other than the balance. */
function payByProvider(call: Call) {
  const { db, body, requireMember } = call
  const { id: memberId } = requireMember()
  const order = purchasesOf(call).find(({ purchaseId }) => isSameId(purchaseId, body.purchaseId))
  if (!order) return fail('订单不存在')
  if (order.orderStatus !== 'WAIT_BUYER_P') return fail('订单不是待付款状态')
  const amount = amountOf(db, [order])
  // A second attempt to pay reuses the pay order of the first one, so an order doesn't collect
  // several. Its amount is set again below because the exchange rates may give another result by
  // then.
  const payOrder =
    db.payOrders.find(({ payOrderCode }) => payOrderCode === order.payNo) ??
    newPayOrder(db, memberId, 'purchase', amount)
  payOrder.amount = amount
  // Must be stored before the payment settles, since onPaid.purchase looks the order up by this
  // code.
  order.payNo = payOrder.payOrderCode
  const payType = String(body.payType)
  // Type '400' is settled at once and needs no response from startPayment. For other types the
  // order stays unpaid here, and an empty response means the type isn't supported.
  if (payType === '400') {
    settle(db, payOrder, payType)
    return ok({ payOrderCode: order.payNo }, '支付成功')
  }
  const response = startPayment(call, payOrder, payType, body.returnPageUrl)
  if (!response) return fail('不支持的支付方式')
  payOrder.isInPaymentApp = payType === '700'
  return ok(response)
}

function cancel(call: Call) {
  const order = purchasesOf(call).find(({ purchaseId }) => isSameId(purchaseId, call.body.purchaseId))
  if (!order) return fail('订单不存在')
  // An order can be cancelled until it is paid. One without a state is refused, because the empty
  // string isn't in the list.
  if (!['WAIT_BUYER_P', 'BULIDING'].includes(order.orderStatus ?? '')) return fail('订单已不能取消')
  setState(order, 'TRADE_CLOSED')
  return ok()
}

/** Orders with a refund are also listed under the refund tab, whatever their state. */
const isListedUnder = (order: Purchase, status: unknown) =>
  isSameId(order.status, status) ||
  (isSameId(status, statusCodes.REFUND) &&
    (order.detailResults ?? []).some(({ refundResult }) => refundResult))

function list(call: Call) {
  // Runs before the orders are read, so that an order whose payment it completes is already listed
  // in its new state.
  settlePaymentApps(call)
  const { status, keyWord, purchaseId, orderId, pageNo, pageSize } = call.body
  const words = String(keyWord ?? '').toLowerCase()
  const found = purchasesOf(call).filter(
    (order) =>
      (status === undefined || status === '' || isListedUnder(order, status)) &&
      (!purchaseId || isSameId(order.purchaseId, purchaseId)) &&
      (!orderId || isSameId(order.orderId, orderId)) &&
      [
        order.purchaseId,
        order.orderId,
        order.shopName,
        ...(order.detailResults ?? []).map(({ title }) => title),
      ]
        .join('\n')
        .toLowerCase()
        .includes(words),
  )
  const rows = pageOf(found, pageNo, pageSize).map((order) => orderRecord(call, order))
  // The total counts the matches before paging, so the client can work out the number of pages.
  return ok({ dataList: rows, totalRecord: found.length })
}

function counts(call: Call) {
  const found: Record<string, number> = { total: 0 }
  for (const { orderStatus = '' } of purchasesOf(call)) {
    found.total++
    // States without orders get no key at all, rather than a zero. An order without a state is
    // counted under the empty string as well as in the total.
    found[orderStatus] = (found[orderStatus] ?? 0) + 1
  }
  return ok(found)
}

// Parcels

/** The parcels with the goods of an order line. Parcels are assigned to the lines in turn. */
function parcelsOfLine(db: Db, order: Purchase, index: number) {
  const lines = order.detailResults?.length ?? 1
  const parcels = parcelsOfOrder(db, order)
  return parcels.length < lines
    ? parcels.filter((_, place) => place === index % parcels.length)
    : parcels.filter((_, place) => place % lines === index)
}

function details(call: Call) {
  // Accepts a single id as well as a list, and drops null entries. If nothing remains, the orders
  // are looked up by outerPurchaseId instead.
  const ids = [call.body.purchase_ids ?? []].flat().filter((id) => id != null)
  const found = purchasesOf(call).filter(({ purchaseId, orderId }) =>
    ids.length ? ids.some((id) => isSameId(id, purchaseId)) : isSameId(orderId, call.body.outerPurchaseId),
  )
  if (!found.length) return fail('订单不存在')
  const purchaseOrders = found.map((order) => ({
    purchaseId: order.purchaseId,
    subPurchaseOrders: order.detailResults?.map(({ subPurchaseOrderId }, index) => ({
      subPurchaseOrderId,
      logisticOrders: parcelsOfLine(call.db, order, index).map(({ firstWaybillNo }) => ({
        logisticNumber: firstWaybillNo,
      })),
    })),
    receiver: { country: '中国', address: JSON.parse(order.logisticsAddress || '{}').address },
  }))
  return ok({ purchaseOrders })
}

function track(call: Call) {
  const { purchaseOrderLineId } = call.body
  for (const order of purchasesOf(call)) {
    const index = (order.detailResults ?? []).findIndex(({ subPurchaseOrderId }) =>
      isSameId(subPurchaseOrderId, purchaseOrderLineId),
    )
    if (index < 0) continue
    const { title, spec } = order.detailResults![index]
    // A line that hasn't been shipped yet gives an empty list, which is still a successful answer.
    // For arrived parcels, the receipt at the warehouse is listed before the shipping by the
    // seller.
    const pnmLogisticsDetails = parcelsOfLine(call.db, order, index).map((parcel) => {
      const { packageStatus, forecastTime, ibReceiptTime, expressCompanyName } = parcel
      const hasArrived = Number(packageStatus) > 110
      return {
        logisticsDesc: hasArrived ? '已签收' : '运输中',
        logisticsPartner: { company: expressCompanyName || '顺丰速运' },
        logisticsGoods: [{ title, property: spec }],
        logisticsTraces: [
          ...(hasArrived
            ? [{ time: ibReceiptTime, standerdDesc: '包裹已由仓库签收', facilityName: order.warehouseName }]
            : []),
          { time: forecastTime, standerdDesc: '卖家已发货', facilityName: order.shopName },
        ],
      }
    })
    return ok({ pnmLogisticsDetails })
  }
  return fail('订单不存在')
}

/**
 * Lists purchase orders with their parcels. Parcels that don't match the filters are left out, and so are orders
 * without any match.
 */
function packagePage(call: Call) {
  const { db, body } = call
  const found = findParcels(call)
  // Returning an empty array from flatMap drops the order. Paging and the total therefore count
  // orders, not parcels.
  const rows = db.purchaseOrders.flatMap((order) => {
    const parcels = found.filter(({ id }) => order.parcelIds?.map(String).includes(String(id)))
    if (!parcels.length) return []
    return {
      ...orderRecord(call, order),
      qzOrderPackageRespDTOList: parcels.map((parcel) => ({
        id: parcel.id,
        memberPackageNo: parcel.memberPackageNo,
        firstWaybillNo: parcel.firstWaybillNo,
        companyCode: parcel.companyCode,
        warehouseCode: parcel.warehouseCode,
        packageStatus: parcel.packageStatus,
        grossWeight: parcel.grossWeight,
      })),
    }
  })
  return ok({ list: pageOf(rows, body.pageNum, body.pageSize, 1), total: rows.length })
}

/** Adds a parcel that a seller has sent to the warehouse. Amounts in fen. */
export function sendParcel(
  db: Db,
  order: { memberId?: number; warehouseCode?: string },
  goods: { title?: string; quantity?: Amount; price?: Amount }[],
  waybill: string,
): number {
  // Checked before anything is stored, so a missing waybill leaves no parcel behind. shipPurchase
  // relies on this to keep its order unchanged.
  if (!waybill) throw new Error('`waybill` is missing')
  const id = nextId()
  db.parcels.unshift({
    id,
    memberId: order.memberId,
    memberPackageNo: `HT${id}`,
    firstWaybillNo: waybill,
    companyCode: 'HT',
    warehouseCode: order.warehouseCode,
    packageStatus: '110',
    forecastTime: currentTime(),
    memberPackageDetailList: goods.map(({ title, quantity, price }) => ({
      itemName: title,
      itemQty: String(quantity),
      itemPrice: String(division(price, 100)),
    })),
  })
  return id
}

/** Marks a paid order as sent by the seller. */
export function shipPurchase(db: Db, { purchaseId, waybill }: Record<string, any>) {
  const order = db.purchaseOrders.find((one) => isSameId(one.purchaseId, purchaseId))
  // The optional chaining makes an unknown order fail the same check as one in the wrong state. It
  // also stops an order from being shipped twice.
  if (order?.orderStatus !== 'WAIT_SELLER_SEND_GOODS')
    throw new Error(`Order ${purchaseId} is not waiting to be shipped`)
  // Comes before the changes to the order because it can throw. The new id is appended to
  // parcelIds, which is the only link from the order to its parcel.
  const id = sendParcel(db, order, order.detailResults ?? [], waybill)
  order.parcelIds = [...(order.parcelIds ?? []), id]
  setState(order, 'WAIT_BUYER_CONFIRM_GOODS')
  return { id }
}

const drawings = {
  keyboard: `<rect x="30" y="70" width="140" height="64" rx="8" fill="#fff"/>
<path d="M42 86h116M42 102h116M62 118h76" stroke="#6C8AE4" stroke-width="9" stroke-dasharray="10 4"/>`,
  chair: `<path d="M66 44h68v52H66zM58 104h84v12H58z" fill="#fff"/>
<path d="M64 116l70 44M136 116l-70 44" stroke="#fff" stroke-width="7"/>`,
}

/**
 * Answers by throwing, so the picture leaves as raw SVG with its own content type and not as an
 * `ok` result.
 */
function draw(drawing: string): never {
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400">
<rect width="200" height="200" fill="#c5d0f3"/>${drawing}</svg>`
  throw new CustomResponse(200, picture, { 'Content-Type': 'image/svg+xml' })
}

const service = '/admin/overSeasTaoBao'

/**
 * Both create endpoints share one implementation: the first wraps the ids in originalData, the
 * second returns a plain list of purchaseIds. The two batch payment paths run the same code.
 */
export const purchases: Feature = {
  main: { '/qzUserOrder/purchasepay/v2': payByProvider },
  mall: {
    '/wareHouseManage/getWareHouseList': ({ db }) => ok(db.warehouses),
    [`${service}/purchase-order-render2`]: render,
    [`${service}/purchase-order-create2`]: createEndpoint(originalData),
    [`${service}/process-purchase-order-create`]: createEndpoint((_, purchaseIds) => purchaseIds),
    [`${service}/purchase-order-batchPay`]: pay,
    [`${service}/process-purchase-order-batchPay`]: pay,
    [`${service}/purchase-order-cancel`]: cancel,
    [`${service}/overseas-order-query2`]: list,
    [`${service}/order-statistics`]: counts,
    [`${service}/purchase-order-query2`]: details,
    [`${service}/purchase-order-getLogisticsDetail`]: track,
    [`${service}/overSeasOrderPackagePageList`]: packagePage,
  },
  files: {
    'GET /goods/keyboard.svg': () => draw(drawings.keyboard),
    'GET /goods/chair.svg': () => draw(drawings.chair),
  },
}

// Each key must be exactly the Chinese text used in the code above, followed by its English and
// Japanese versions. Changing a label or message means changing its key here too.
addVocabulary({
  待付款: ['Unpaid', '未払い'],
  等待买家付款: ['Waiting for your payment', 'お支払い待ち'],
  下单中: ['Being placed', '注文処理中'],
  正在向卖家下单: ['We are ordering from the seller', '出品者へ注文しています'],
  待发货: ['To be shipped', '発送待ち'],
  等待卖家发货: ['Waiting for the seller to ship', '出品者の発送待ち'],
  已发货: ['Shipped by seller', '発送済み'],
  商品正在送往仓库: ['On its way to the warehouse', '倉庫へ配送中'],
  已签收: ['Delivered', '配達済み'],
  商品已送达仓库: ['The goods are in the warehouse', '倉庫に到着しました'],
  已取消: ['Cancelled', 'キャンセル済み'],
  订单已关闭: ['The order is closed', '注文は終了しました'],
  退款中: ['Refunding', '返金中'],
  退款处理中: ['The refund is being processed', '返金処理中'],
  运输中: ['In transit', '輸送中'],
  卖家已发货: ['The seller has shipped the parcel', '出品者が発送しました'],
  包裹已由仓库签收: ['The warehouse has received the parcel', '倉庫が荷物を受け取りました'],
  商城订单支付: ['Marketplace order paid', 'マーケット注文の支払い'],
  请选择商品: ['Please choose goods', '商品を選択してください'],
  商品不在购物车中: ['This item is not in the cart', 'カートにない商品です'],
  订单不存在: ['There is no such order', '注文が見つかりません'],
  订单不是待付款状态: ['This order does not wait for a payment', 'お支払い待ちの注文ではありません'],
  订单已不能取消: ['This order can no longer be cancelled', 'この注文はキャンセルできません'],
})
