import dayjs from 'dayjs'

import { CustomResponse, isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary } from '../translate'
import { fundOf, moveBalance, usableCoupons } from './funds'
import { parcelCounts, parcelsOf } from './parcels'
import { settle, settlePaymentApps, startPayment, onPaid } from './payments'
import {
  cancelOrder,
  createOrder,
  amountDue,
  setState,
  freeParcels,
  isCancelled,
  markPaid,
  orderRecord,
  payOrderOf,
  paySnapshot,
  ship,
  weigh,
  type ShippingOrder,
} from './shippingOrder'

interface Trajectory {
  id: number
  waybillNo: string
  infoResDTOS: { outerOpDesc: string; opTime: string }[]
}

export const seedOrders = () => ({
  /** Newest first. */
  orders: [] as ShippingOrder[],
  trajectories: [] as Trajectory[],
})

const ownOrders = (call: Call) => ownRecords(call.db.orders, call)

const hasId = (order: ShippingOrder, key: unknown) =>
  [order.id, order.orderCode, order.deliveryOrderCode].some(
    (one) => one !== undefined && String(one) === String(key),
  )

function requireOrder(call: Call, key: unknown): ShippingOrder {
  settlePaymentApps(call)
  const found = ownOrders(call).find((order) => hasId(order, key))
  if (!found) throw new CustomResponse(200, fail('订单不存在'))
  return found
}

/** The member's orders that match the filters of a list. */
function findOrders(call: Call, withTimes = true) {
  settlePaymentApps(call)
  const { keyword = '', createTimeBegin, createTimeEnd, orderStatusNotInList = [] } = call.body
  const searchText = String(keyword).trim().toLowerCase()
  return ownOrders(call)
    .filter((order) => !orderStatusNotInList.includes(String(order.orderStatus)))
    .filter(({ createTime = '' }) => !withTimes || !createTimeBegin || createTime >= createTimeBegin)
    .filter(({ createTime = '' }) => !withTimes || !createTimeEnd || createTime <= createTimeEnd)
    .map((order) => orderRecord(call.db, order))
    .filter(({ orderCode, deliveryOrderCode, name, itemName, firstWaybillNoList, tailWaybillNoList }) =>
      [orderCode, deliveryOrderCode, name, itemName, firstWaybillNoList, tailWaybillNoList].some((text) =>
        String(text ?? '')
          .toLowerCase()
          .includes(searchText),
      ),
    )
}

function page(call: Call) {
  const found = findOrders(call)
  return ok({ list: pageOf(found, call.body.pageNum, call.body.pageSize, 1), total: found.length })
}

function counts(orders: { createTime?: string }[]) {
  const on = (days: number) => {
    const day = dayjs().subtract(days, 'day').format('YYYY-MM-DD')
    return orders.filter(({ createTime }) => createTime?.startsWith(day)).length
  }
  const monthAgo = dayjs().subtract(30, 'day').format('YYYY-MM-DD')
  return {
    totalOrders: orders.length,
    todayOrders: on(0),
    yesterdayOrders: on(1),
    last30DaysOrders: orders.filter(({ createTime = '' }) => createTime >= monthAgo).length,
  }
}

const unpaidCount = (orders: ShippingOrder[]) => ({
  totalQty: orders.filter((order) => !order.payFlag && !isCancelled(order)).length,
})

/** The figures of the home screen, counted from the same records as the lists. */
function summary(call: Call) {
  settlePaymentApps(call)
  const { db } = call
  const { id } = call.requireMember()
  const orders = ownOrders(call)
  return ok({
    queryCurrentUserFundInfo: fundOf(db, id),
    queryCurrentUserCouponInfo: { success: true, totalRecord: usableCoupons(db, id).length },
    queryMemberPackageStatistics: parcelCounts(parcelsOf(db, id)),
    queryOrdersStatistics: counts(orders.filter((order) => !isCancelled(order))),
    queryUnpaidOrderStats: unpaidCount(orders),
    getCustomerGroupsList: [
      { groupCode: 'GOLD', groupName: '黄金会员' },
      { groupCode: 'NORMAL', groupName: '普通会员' },
    ],
  })
}

function create(call: Call) {
  const { db, body } = call
  const member = call.requireMember()
  const ids: unknown[] = [...new Set(body.memberOrderIdList ?? [])]
  const parcels = freeParcels(db, member.id, ids)
  if (!ids.length) return fail('请选择包裹')
  if (parcels.length < ids.length) return fail('部分包裹已申请集运，请刷新后重试')
  const route = db.routes.find(({ id, productType }) => !productType && String(id) === String(body.productId))
  if (!route) return fail('请选择线路')
  if (!body.name || !body.country) return fail('请选择收货地址')
  const { id, orderCode, deliveryOrderCode, payNo, productId, feeWeight } = createOrder(
    db,
    member,
    route,
    parcels,
    body,
  )
  return ok({ orderCode, orderId: id, deliveryOrderCode, payNo, productId, feeWeight }, '创建成功')
}

onPaid.order = (db, payOrder) => {
  const order = db.orders.find(({ payNo }) => payNo === payOrder.payOrderCode)
  if (order) markPaid(db, order, payOrder.payType)
}

function pay(call: Call) {
  const { db, body } = call
  const order = requireOrder(call, body.orderCode ?? body.orderId)
  if (order.payFlag) return fail('订单已支付')
  if (!order.canBePayFlag) return fail('订单暂不能支付')
  const payOrder = payOrderOf(db, order)
  const payType = String(body.payType)
  if (payType === '100') {
    const { id } = call.requireMember()
    if (fundOf(db, id).fundBalance < payOrder.amount) return fail('余额不足，请先充值')
    const { deliveryOrderCode: orderCode, payNo: payOrderCode } = order
    moveBalance(db, id, -payOrder.amount, '集运订单支付', { orderCode, payOrderCode })
  }
  if (payType === '100' || payType === '400') {
    settle(db, payOrder, payType)
    return ok({ payOrderCode: order.payNo }, '支付成功')
  }
  if (payType === '500') {
    payOrder.payType = payType
    setState(order, 'checking')
    return ok({ payOrderCode: order.payNo })
  }
  const payment = startPayment(call, payOrder, payType, body.returnPageUrl)
  if (!payment) return fail('不支持的支付方式')
  // Alipay only opens its app from native apps. On the web, a shipping order stays unpaid.
  payOrder.isInPaymentApp = payType === '700' && body.terminal === 'app'
  return ok(payment)
}

/** Confirms or rejects a payment that was made in the shop's Taobao store. */
reviews.orders = (db, record, approve) => {
  const order = record as ShippingOrder
  if (order.orderStatusName !== '付款确认中') throw new Error('This order has no payment to confirm')
  if (approve) settle(db, payOrderOf(db, order))
  else setState(order, 'unpaid')
}

function cancel(call: Call) {
  const order = requireOrder(call, call.body.orderCode)
  if (!order.canBeCancelFlag) return fail('订单已不能取消')
  cancelOrder(call.db, order)
  return ok(true, '取消成功')
}

function finish(call: Call, id: unknown) {
  const order = requireOrder(call, id)
  if (![1, 2].includes(Number(order.saleOrderStatus)) && ![2, 3].includes(Number(order.orderState))) {
    return fail('订单还不能完成')
  }
  setState(order, 'finished')
  return ok(true, '操作成功')
}

/** The price list by which the order was charged. */
function priceList(call: Call) {
  const order = requireOrder(call, call.body.orderCode)
  const route = call.db.routes.find(({ id }) => isSameId(id, order.productId))
  const { productName, cargoType, freightType, carrierName } = order
  const details = route?.bands.map(({ minWeight, maxWeight, price }) => ({
    minWeight,
    maxWeight: maxWeight ?? 999,
    firstUnitWeight: 1000,
    firstWeightPrice: price,
    continuedUnitWeight: 1000,
    continuedWeightPrice: price,
  }))
  return ok({ productName, cargoType, freightType, carrierName, details })
}

export const orders: Feature = {
  main: {
    '/qzUserOrder/queryIndexInfoByH5': summary,
    '/qzUserOrder/createOrder/v2': create,
    '/qzUserOrder/createOrder': create,
    '/qzUserOrder/queryOrdersOnPageByH5': page,
    '/qzUserOrder/queryOrdersOnPage': page,
    '/qzUserOrder/queryOrdersStatisticsByH5': (call) => ok(counts(findOrders(call, false))),
    '/qzUserOrder/queryUnpaidOrderStats': (call) => ok(unpaidCount(ownOrders(call))),
    '/qzUserOrder/queryOrderById': (call) => ok(orderRecord(call.db, requireOrder(call, call.body.id))),
    '/qzUserOrder/queryOrderPayAmount/v2/byOrderCode': (call) =>
      ok(amountDue(requireOrder(call, call.body.orderCode))),
    '/qzUserOrder/querySnapshotByOrderCode': (call) => {
      const order = requireOrder(call, call.body.orderCode)
      return ok(['900', '1000'].includes(order.payType ?? '') ? paySnapshot(call.db, order) : undefined)
    },
    '/qzUserOrder/queryOrderLine': priceList,
    '/qzUserOrder/queryTrajectoryByTailWaybillNoList': ({ db, body }) =>
      ok(
        (body.tailWaybillNoList ?? []).map((waybillNo: string) => ({
          waybillNo,
          infoResDTOS: db.trajectories.find((one) => one.waybillNo === waybillNo)?.infoResDTOS ?? [],
        })),
      ),
    '/qzUserOrder/pay/v2': pay,
    '/qzUserOrder/pay': pay,
    '/qzUserOrder/cancel': cancel,
    '/qzUserOrder/finishOrder': (call) => finish(call, call.body.id),
    '/admin/mallOrder/confirmReceive': (call) => finish(call, call.param.dealerOrderPrimaryId),
  },
}

function getOrder(db: Db, key: unknown): ShippingOrder {
  const order = db.orders.find((one) => hasId(one, key))
  if (!order) throw new Error(`There is no order ${key}`)
  return order
}

/** Marks an order as weighed by the warehouse. `weight` is in grams. */
export function weighOrder(db: Db, { orderCode, weight }: Record<string, any>) {
  const order = getOrder(db, orderCode)
  if (order.payFlag || isCancelled(order)) throw new Error(`Order ${orderCode} is already paid or cancelled`)
  weigh(db, order, weight === undefined ? undefined : Number(weight))
}

export function shipOrder(db: Db, { orderCode, tailWaybillNo }: Record<string, any>) {
  const order = getOrder(db, orderCode)
  if (!order.payFlag) throw new Error(`Order ${orderCode} is not paid yet`)
  ship(db, order, String(tailWaybillNo))
}

addVocabulary({
  黄金会员: ['Gold member', 'ゴールド会員'],
  普通会员: ['Member', '一般会員'],
  订单暂不能支付: ['This order cannot be paid yet', 'この注文はまだお支払いいただけません'],
  '余额不足，请先充值': [
    'Your balance is too low, please top it up first',
    '残高が不足しています。先にチャージしてください',
  ],
  订单已不能取消: ['This order can no longer be cancelled', 'この注文はキャンセルできません'],
  '部分包裹已申请集运，请刷新后重试': [
    'Some of these parcels are in another order already, please reload',
    '一部の荷物は申請済みです。更新してからお試しください',
  ],
})
