/*
 * Takes shipping orders through their life cycle in the database. `createOrder` leaves an order
 * unpaid or waiting to be weighed, `weigh` sets its price by the packed weight, and `markPaid`,
 * `ship` and `cancelOrder` follow from there. These steps change the order in place together with
 * the records tied to it: its parcels, payment order, coupon and points. They do not check the
 * state that the order is in, so the caller has to keep the sequence. `orderRecord` and
 * `paySnapshot` only derive data for responses.
 */
import dayjs from 'dayjs'

import { addition, division, subtraction, type Amount } from '../../src/base/decimal'
import type { ParcelOrder } from '../../src/services/mainApi/types'
import { shopSymbol } from '../currency'
import { nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { quote, type Quote } from '../quote'
import type { ShippingRoute } from '../seeds/routes'
import { movePoints } from './funds'
import { parcelRecord, parcelsOf, type Parcel } from './parcels'
import { newPayOrder, payMethod, type PayOrder } from './payments'
import { findCountry } from './routes'

// The life cycle of a shipping order.

export interface ShippingOrder extends ParcelOrder {
  id: number | string
  /**
   * Optional in the type, yet the steps that create payments, quote prices or move points rely on
   * it, so an order passed to them needs one.
   */
  memberId?: number
  /**
   * Holds ids, not parcels. `parcelsIn` looks up the current records each time and skips ids that
   * no longer exist.
   */
  parcelIds?: (number | string)[]
  /**
   * Lets the steps attach further fields, at the cost that the compiler does not notice a misspelt
   * one.
   */
  [field: string]: any
}

/**
 * Names the positions of the tuples in `states`. The fields describe one state between them, so
 * change them through `setState` and not singly.
 */
interface State {
  orderStatus: string
  orderStatusName: string
  saleOrderStatus: number
  orderState: number
  canBePayFlag?: boolean
  canBeCancelFlag?: boolean
}

/**
 * Each tuple holds the status code, its name, the sale status, the order state, and whether the
 * order can be paid and cancelled. For example, `weighing` can be cancelled but not paid, and
 * `weighed` allows both.
 */
export const states = {
  unpaid: ['100', '待支付', 0, 0, true, true],
  weighing: ['110', '待核重', 14, 0, false, true],
  weighed: ['120', '已核重待支付', 15, 0, true, true],
  /** Paid in the shop's Taobao store, and not yet confirmed by the shop. */
  checking: ['130', '付款确认中', 0, 0, false, false],
  paid: ['200', '已支付', 1, 1, false, false],
  shipped: ['900', '已发运', 2, 3, false, false],
  finished: ['1000', '已完成', 5, 4, false, false],
  cancelled: ['990', '用户取消订单', 13, 0, false, false],
} as const

/**
 * Overwrites the six state fields and nothing else. Parcels, `payFlag` and amounts are up to the
 * caller.
 */
export function setState(order: ShippingOrder, name: keyof typeof states) {
  const [orderStatus, orderStatusName, saleOrderStatus, orderState, canBePayFlag, canBeCancelFlag] =
    states[name]
  const state: State = {
    orderStatus,
    orderStatusName,
    saleOrderStatus,
    orderState,
    canBePayFlag,
    canBeCancelFlag,
  }
  Object.assign(order, state)
}

/**
 * Also accepts 1200, a code that no entry of `states` has. The conversion to text lets numeric
 * codes match too.
 */
export const isCancelled = ({ orderStatus }: ShippingOrder) => ['990', '1200'].includes(String(orderStatus))

/** The parcels of an order, in the sequence in which they were selected. */
export const parcelsIn = (db: Db, { parcelIds = [] }: ShippingOrder): Parcel[] =>
  parcelIds.flatMap((id) => db.parcels.find((parcel) => String(parcel.id) === String(id)) ?? [])

/**
 * Writes to the parcel records in the database itself. Orders set 134 on creation, 140 on payment,
 * 900 on shipping and 130 on cancellation.
 */
const moveParcels = (db: Db, order: ShippingOrder, packageStatus: string) => {
  for (const parcel of parcelsIn(db, order)) parcel.packageStatus = packageStatus
}

/**
 * Stores the quoted price under the names that an order uses, with nothing received yet. A coupon
 * worth 5 and points worth 2 give a `preferentialAmount` of 7.
 */
const amountFields = ({ price, ...fees }: Quote) => ({
  ...fees,
  freight: fees.freightAmount,
  arAmount: price,
  paymentAmount: price,
  codPrice: price,
  gotAmount: 0,
  preferentialAmount: addition(fees.userCouponFee, fees.integralFee),
})

/** The amount due of an existing order, in the format of a quote. */
export const amountDue = (order: ShippingOrder) => ({
  ...order,
  price: order.arAmount,
  freightAmount: order.freight,
})

/**
 * Creates an order, and marks its parcels, coupon and points as used. The caller checks that the parcels are available.
 */
export function createOrder(
  db: Db,
  member: { id: number; memberCode: string },
  route: ShippingRoute,
  parcels: Parcel[],
  request: Record<string, any>,
  { id = nextId(), createTime = currentTime() } = {},
): ShippingOrder {
  // The quote comes first, while the coupon and the points are still unspent. The payment order
  // and the amounts due below all use this one result.
  const fees = quote(db, member.id, route, parcels, request)
  const isPaidFirst = Number(request.orderProcessed) === 300
  // Warehouse and owner come from the first parcel alone, so `parcels` must hold at least one.
  const warehouse = db.warehouses.find(({ warehouseCode }) => warehouseCode === parcels[0].warehouseCode)
  // Copies the declaration fields of the request whatever they are called. They are spread before
  // `declarationCurrencyName`, so the currency of the country wins over one in the request.
  const declared = Object.entries(request).filter(([name]) => name.startsWith('declaration'))
  const country = findCountry(db, request.country)
  // With id 42 and 310305 as the date, the codes are SO31030542 and JY31030542. The payment order
  // is created at once, even if the price is still to change by weighing. The coupon id is kept
  // only if the quote took something off for it. The amounts are spread last and win over fields
  // of the same name.
  const order: ShippingOrder = {
    id,
    orderId: id,
    memberId: member.id,
    orderCode: `SO${dayjs(createTime).format('YYMMDD')}${id}`,
    deliveryOrderCode: `JY${dayjs(createTime).format('YYMMDD')}${id}`,
    payNo: newPayOrder(db, member.id, 'order', fees.price).payOrderCode,
    creatorCode: member.memberCode,
    createTime,
    orderProcessed: Number(request.orderProcessed),
    productName: route.productName,
    cargoType: route.cargo?.name,
    freightType: route.freight?.name,
    carrierName: route.carrier?.name,
    logisticsName: route.carrier?.name,
    name: request.name,
    mobile: request.mobile,
    country: request.country,
    countryCode: country?.code,
    province: request.province,
    city: request.city,
    district: request.town,
    address: request.address,
    detailAddress: request.address,
    zipCode: request.zipCode,
    buyerMessage: request.buyerMessage,
    ...Object.fromEntries(declared),
    declarationCurrencyName: country?.currencyName,
    destCountryCurrencyName: country?.currencyName,
    destCountryCurrencyCode: country?.currencyCode,
    taxMode: request.taxMode,
    compensationPrice: request.compensationPrice,
    collectionPrice: request.collectionPrice,
    userCouponId: fees.userCouponFee ? request.userCouponId : '',
    integral: fees.integralFee,
    warehouseCode: warehouse?.warehouseCode,
    warehouseName: warehouse?.warehouseName,
    ownerCode: parcels[0].companyCode,
    parcelIds: parcels.map((parcel) => parcel.id),
    tailWaybillNoList: [],
    workOrderDTOS: [],
    payFlag: false,
    commentState: 0,
    omsState: 0,
    ...amountFields(fees),
  }
  // An order paid first can be paid at once. Others become payable only after `weigh`.
  setState(order, isPaidFirst ? 'unpaid' : 'weighing')
  moveParcels(db, order, '134')
  const coupon = db.coupons.find(
    (one) => one.memberId === member.id && String(one.id) === String(order.userCouponId),
  )
  // Status 3 marks the coupon as used, and `cancelOrder` sets it back to 1.
  if (coupon) coupon.status = 3
  // The negative amount takes the points away. `cancelOrder` returns the same number from
  // `order.integral`.
  movePoints(db, member.id, -fees.integralFee, '订单抵扣', { orderCode: order.deliveryOrderCode, createTime })
  // New orders go to the front of the list.
  db.orders.unshift(order)
  return order
}

/** Returns the payment of an order. Creates it for orders that a test has added. */
export function payOrderOf(db: Db, order: ShippingOrder): PayOrder {
  const known = db.payOrders.find(({ payOrderCode }) => payOrderCode === order.payNo)
  if (known) return known
  const payOrder = newPayOrder(db, order.memberId!, 'order', Number(order.arAmount ?? 0))
  // Links the order to its new payment, so that later steps can find it by `payNo`.
  order.payNo = payOrder.payOrderCode
  return payOrder
}

/**
 * Sums grams, counting a parcel without a weight as 0: 800, none and 450 give 1250.
 */
const weightOf = (parcels: Parcel[]) =>
  parcels.reduce((grams, one) => grams + Number(one.grossWeight ?? 0), 0)

/**
 * Takes grams and stores kilograms, so 1250 becomes 1.25. `ship` uses `packedTime` to tell whether
 * this has been done.
 */
function pack(order: ShippingOrder, weight: number, packedTime = currentTime()) {
  Object.assign(order, { warehouseWeight: division(weight, 1000), packedTime })
}

/** Marks an order as packed and weighed by the warehouse. Its price now depends on the packed weight, in grams. */
export function weigh(db: Db, order: ShippingOrder, packedWeight?: number) {
  const parcels = parcelsIn(db, order)
  const route = db.routes.find(({ id }) => String(id) === String(order.productId))
  // A given weight wins, even 0. Otherwise the parcels' own weights are added up.
  const weight = packedWeight ?? weightOf(parcels)
  // Without a known route or parcels the old price stays, but the order still counts as weighed.
  if (route && parcels.length) {
    // The order takes the place of the request, so the choices saved on it enter the new quote.
    const options = { ...(order as object), packedWeight: weight, used: order }
    Object.assign(order, amountFields(quote(db, order.memberId!, route, parcels, options)))
    // Without this, the payment order would still ask for the amount quoted at creation.
    payOrderOf(db, order).amount = Number(order.arAmount)
  }
  pack(order, weight)
  setState(order, 'weighed')
}

/**
 * Takes and returns JSON text. Missing details count as an empty list.
 */
const withPayment = (details: string | undefined, payNo: string | undefined, payTime: string) => {
  const entries: object[] = JSON.parse(details || '[]')
  return JSON.stringify(entries.map((entry) => ({ ...entry, payFlag: true, payNo, payTime })))
}

export function markPaid(db: Db, order: ShippingOrder, payType = '100', payTime = currentTime()) {
  setState(order, 'paid')
  // The full amount due counts as received, so nothing is left to collect.
  Object.assign(order, {
    payFlag: true,
    payType,
    payTypeName: payMethod(db, payType).payTypeDisplay,
    gotAmount: order.arAmount,
    codPrice: 0,
    freightFeeDetail: withPayment(order.freightFeeDetail, order.payNo, payTime),
  })
  moveParcels(db, order, '140')
}

/** Cancels an order. The member gets its parcels, coupon and points back. */
export function cancelOrder(db: Db, order: ShippingOrder) {
  setState(order, 'cancelled')
  // 130 is one of the statuses that `freeParcels` accepts, so the parcels can go into another
  // order.
  moveParcels(db, order, '130')
  // Replaces the array instead of changing it, so do not hold on to an earlier reference to
  // `db.payOrders`.
  db.payOrders = db.payOrders.filter(({ payOrderCode }) => payOrderCode !== order.payNo)
  const coupon = db.coupons.find(
    (one) => one.memberId === order.memberId && String(one.id) === String(order.userCouponId),
  )
  if (coupon) coupon.status = 1
  movePoints(db, order.memberId!, Number(order.integral || 0), '订单取消退回', {
    orderCode: order.deliveryOrderCode,
  })
}

/**
 * Listed from earliest to latest. By default `ship` records only the first one.
 */
const trackingEvents = ['仓库已打包出库', '已交付国际运输', '已抵达目的地，清关中']

/** Marks an order as shipped, with the waybill number of the last mile. */
export function ship(
  db: Db,
  order: ShippingOrder,
  tailWaybillNo: string,
  events = trackingEvents.slice(0, 1),
  at = currentTime(),
) {
  // An order shipped without weighing gets its weight here, but its price does not change.
  if (!order.packedTime) pack(order, weightOf(parcelsIn(db, order)), at)
  setState(order, 'shipped')
  moveParcels(db, order, '900')
  // Events are nine hours apart: from 08:00, the second is at 17:00 and the third at 02:00 the
  // next day.
  const infoResDTOS = events.map((outerOpDesc, index) => ({
    outerOpDesc,
    opTime: dayjs(at)
      .add(index * 9, 'hour')
      .format('YYYY-MM-DD HH:mm:ss'),
  }))
  db.trajectories.push({ id: nextId(), waybillNo: tailWaybillNo, infoResDTOS })
  // Appends, so an order can have several waybills. Tracking is linked to it only through these
  // numbers.
  order.tailWaybillNoList = [...(order.tailWaybillNoList ?? []), tailWaybillNo]
  order.trajectoryInfo = infoResDTOS.length ? { waybillNo: tailWaybillNo } : undefined
}

/** An order as the client receives it, with its parcels, names and latest tracking event. */
export function orderRecord(db: Db, order: ShippingOrder) {
  const parcels = parcelsIn(db, order)
  const { tailWaybillNoList = [] } = order
  const events = db.trajectories.filter(({ waybillNo }) => tailWaybillNoList.includes(waybillNo))
  // Relies on trajectories and their events being stored in order of time. Without any, the two
  // tracking fields stay undefined.
  const latest = events.at(-1)?.infoResDTOS.at(-1)
  const details = parcels.map((parcel) => ({
    ...parcelRecord(db, parcel),
    weight: parcel.grossWeight,
    ownerCode: parcel.companyCode,
  }))
  // The order is spread after the derived values, so a field of the same name stored on it wins.
  // `orderId` comes last so that it can fall back to `id`.
  return {
    currencySymbol: shopSymbol(db),
    details,
    itemName: details.map(({ itemName }) => itemName).join(','),
    firstWaybillNoList: parcels.map(({ firstWaybillNo }) => firstWaybillNo),
    totalWeight: weightOf(parcels),
    packageStatus: parcels[0]?.packageStatus,
    lastTrajectoryDesc: latest?.outerOpDesc,
    lastTrajectoryTime: latest?.opTime,
    ...order,
    orderId: order.orderId ?? order.id,
  }
}

/**
 * Leaves only parcels that belong to the member and are not tied up in an order. Unsuitable ids
 * are dropped silently, so a caller can compare the counts.
 */
export const freeParcels = (db: Db, memberId: number, ids: unknown[]) =>
  parcelsOf(db, memberId).filter(
    ({ id, packageStatus }) =>
      ids.map(String).includes(String(id)) && ['120', '130'].includes(String(packageStatus)),
  )

/** The amount that the payment provider has charged, in the provider's currency and including its fee. */
export function paySnapshot(db: Db, order: ShippingOrder) {
  const { serviceChargeType, serviceChargeConfig = 0, payCurrencyCode } = payMethod(db, order.payType)
  const amount: Amount = order.gotAmount
  const isFixed = serviceChargeType === 'fix'
  // On 100, a fixed charge of 15 gives 115, and a rate of 0.03 gives 103 with a fee of 3. Rates
  // are rounded to two decimals, and the fee is taken from the rounded total so that both agree.
  const total = isFixed
    ? addition(amount, serviceChargeConfig)
    : Number((Number(amount) * (1 + serviceChargeConfig)).toFixed(2))
  return {
    exchangeRate: 1,
    currency: payCurrencyCode,
    snapshotTotalAmount: total,
    serviceChargeType: isFixed ? 'fixed' : 'rate',
    serviceChargeConfig,
    serviceChargeFee: subtraction(total, amount),
  }
}
