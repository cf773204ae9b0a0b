import { daysAgo } from '../dates'
import type { Db } from '../db'
import { moveBalance, addBalanceHistory } from '../features/funds'
import {
  createOrder,
  setState,
  markPaid,
  parcelsIn,
  payOrderOf,
  ship,
  type ShippingOrder,
} from '../features/shippingOrder'
import { addNames, addVocabulary } from '../translate'

const workOrders = (days: number) => [
  {
    categoryName: '出库异常',
    title: '外箱超重，需分箱',
    handleResult: '已分为两箱发出',
    submitTime: daysAgo(days, '10:12:00'),
  },
  {
    categoryName: '申报',
    title: '品名需要补充',
    handleResult: '会员已补充品名',
    submitTime: daysAgo(days, '14:40:00'),
  },
  {
    categoryName: '清关',
    title: '等待收件人实名认证',
    handleResult: '已通过认证',
    submitTime: daysAgo(days - 2, '09:05:00'),
  },
]

interface PastOrder {
  id: number
  days: number
  parcelIds: number[]
  routeId?: number
  payType?: string
  shipments?: [number: string, events: string[]][]
  isFinished?: boolean
  more?: object
  options?: object
}

const transitEvents = ['仓库已打包出库', '已交付国际运输', '已抵达目的地，清关中']
const deliveredEvents = [...transitEvents, '清关完成，派送中', '已签收']

// Oldest first. The latest order is unpaid.
const pastOrders: PastOrder[] = [
  {
    id: 8001,
    days: 66,
    parcelIds: [9032, 9033],
    payType: '100',
    shipments: [['904550017731', deliveredEvents]],
    isFinished: true,
    options: { userCouponId: 605 },
  },
  {
    id: 8002,
    days: 40,
    parcelIds: [9029, 9030, 9031],
    payType: '900',
    shipments: [['904552084406', []]],
    isFinished: true,
  },
  {
    id: 8003,
    days: 20,
    parcelIds: [9026, 9027, 9028],
    routeId: 78,
    payType: '100',
    shipments: [
      ['904554120310', deliveredEvents],
      ['904554120311', deliveredEvents.slice(0, 4)],
    ],
    isFinished: true,
    more: { workOrderDTOS: workOrders(17) },
  },
  {
    id: 8004,
    days: 5,
    parcelIds: [9024, 9025],
    payType: '100',
    shipments: [['904556098722', transitEvents]],
    more: { buyerMessage: '請放管理室' },
  },
  { id: 8005, days: 1, parcelIds: [9023], payType: '100' },
  { id: 8006, days: 0, parcelIds: [9021, 9022] },
]

/** Creates the first member's past orders with their payments and shipments, by the same functions as new ones. */
export function addOrderHistory(db: Db) {
  const member = db.members[0]
  const home = db.addresses[0]
  const payments: { at: string; run: () => void }[] = []
  for (const {
    id,
    days,
    parcelIds,
    routeId = 77,
    payType,
    shipments = [],
    isFinished,
    more,
    options,
  } of pastOrders) {
    const createTime = daysAgo(days, days ? '16:30:00' : '00:05:00')
    const route = db.routes.find(({ id }) => id === routeId)!
    const request = {
      orderProcessed: 300,
      name: home.userRealname,
      mobile: home.userMobile,
      country: home.country,
      province: home.province,
      city: home.city,
      town: home.district,
      address: home.detailAddress,
      zipCode: home.postCode,
      declarationName: home.userRealname,
      declarationMobilePhone: home.userMobile,
      declarationCardNo: home.cardNo,
      used: options,
      ...options,
    }
    const parcels = parcelsIn(db, { parcelIds } as ShippingOrder)
    const order = createOrder(db, member, route, parcels, request, { id, createTime })
    const [first] = parcels[0].memberPackageDetailList ?? []
    Object.assign(order, more, {
      declarationItemName: first?.itemName,
      declarationItemNameEn: first?.itemEnName,
      declarationItemQt: first?.itemQty,
      declarationItemPrice: first?.itemPrice,
    })
    if (!payType) continue
    const at = daysAgo(days, '16:32:00')
    markPaid(db, order, payType, at)
    payOrderOf(db, order).paidAt = at
    const { deliveryOrderCode: orderCode, payNo: payOrderCode } = order
    const pay = () =>
      moveBalance(db, member.id, -Number(order.arAmount), '集运订单支付', {
        changeTime: at,
        orderCode,
        payOrderCode,
      })
    if (payType === '100') payments.push({ at, run: pay })
    for (const [number, events] of shipments) ship(db, order, number, events, daysAgo(days - 2, '20:10:00'))
    if (isFinished) setState(order, 'finished')
  }
  addBalanceHistory(db, payments)
}

addVocabulary({
  仓库已打包出库: ['Packed and left the warehouse', '倉庫で梱包し、出庫しました'],
  已交付国际运输: ['Handed to international transport', '国際輸送に引き渡しました'],
  '已抵达目的地，清关中': ['Arrived at the destination, in customs', '到着国で通関中です'],
  '清关完成，派送中': ['Cleared customs, out for delivery', '通関完了、配達中です'],
  已签收: ['Delivered', '配達完了'],
  待支付: ['Waiting for payment', '支払い待ち'],
  待核重: ['Waiting to be weighed', '計量待ち'],
  已核重待支付: ['Weighed, waiting for payment', '計量済み、支払い待ち'],
  付款确认中: ['Payment being confirmed', '入金確認中'],
  已支付: ['Paid', '支払い済み'],
  已完成: ['Completed', '完了'],
  用户取消订单: ['User cancelled order', '会員によるキャンセル'],
})

// Texts of the past orders. The back end translates them, since the client shows them as they are.
addNames({
  出库异常: ['Outbound issue', '出庫時の問題'],
  '外箱超重，需分箱': ['The box was too heavy and had to be split', '外箱が重量超過のため分割が必要'],
  已分为两箱发出: ['Sent in two boxes', '2箱に分けて発送しました'],
  申报: ['Declaration', '申告'],
  品名需要补充: ['The goods name needs more detail', '品名の補足が必要'],
  会员已补充品名: ['The member has added it', '会員が品名を補足しました'],
  清关: ['Customs', '通関'],
  等待收件人实名认证: ['Waiting for the recipient’s identity check', '受取人の本人確認待ち'],
  已通过认证: ['Passed', '確認済み'],
})
