/*
 * Lets members ask for an item from another marketplace to be bought for them, and list or cancel
 * those requests. save stores a request as pending without charging anything. The price moves when
 * a decision arrives through reviews.waitPayOrders: approving takes it from the member's gold, and
 * rejecting a paid request gives it back. Members can cancel only while a request is pending, so
 * cancelling needs no refund.
 */
import type { WaitPayOrder } from '../../src/services/mallApi/types'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import { reviews } from '../review'
import { addVocabulary, translateName } from '../translate'
import { moveGold } from './gold'

// Purchase requests: the service buys an item at another marketplace and charges its price to the member's gold.

type Request = WaitPayOrder & { memberId?: number }

/**
 * These values are also the positions in stateNames, so the two must be changed together.
 */
const pending = 0
const paid = 1
const refunded = 2
const cancelled = 3
const stateNames = ['待付款', '已付款', '已退款', '已取消']

const address =
  '广州仓 收件人：陈志强HT501  \n        联系电话：13800138001 \n        集运仓地址：石井街道庆丰一路88号 B2 \n      '

/**
 * `more` is spread last, so a seed entry can replace any of the defaults, including the address
 * and the empty texts.
 */
const pastRequest = (id: number, days: number, status: number, more: Partial<Request>): Request => ({
  id,
  memberId: 501,
  handWork: 1,
  orderNo: '',
  itemPic: '',
  waitPayLink: '',
  remark: '',
  itemId: '',
  address,
  status,
  createTime: daysAgo(days, '15:20:00'),
  ...more,
})

/**
 * Listed from the most recent to the oldest, which matches save putting new requests at the front.
 */
export const seedRequests = () => ({
  waitPayOrders: [
    pastRequest(5104, 1, pending, {
      orderSource: '1',
      orderNo: '610000000012',
      itemId: '610000000012',
      itemPic: '/storage/goods/6-1.svg',
      itemTitle: '护眼折叠台灯',
      itemLink: 'https://item.taobao.com/item.htm?id=610000000012',
      waitPayLink: 'https://item.taobao.com/item.htm?id=610000000012',
      waitPayMoney: '88',
      waitPayPicLink: '暖光，1件',
    }),
    pastRequest(5106, 3, pending, {
      orderSource: '3',
      itemPic: '/storage/goods/8-0.svg',
      itemTitle: '晴雨两用折叠伞',
      itemLink: 'https://mobile.yangkeduo.com/goods.html?goods_id=510600',
      waitPayMoney: '35',
      waitPayPicLink: '浅蓝，1把',
    }),
    pastRequest(5105, 9, paid, {
      orderSource: '4',
      itemPic: '/storage/goods/9-1.svg',
      itemTitle: '桌面抽屉收纳盒',
      itemLink: 'https://detail.1688.com/offer/510500.html',
      waitPayMoney: '225',
      waitPayPicLink: '两层，10件',
      logisticsNum: 'YT7788005105',
    }),
    pastRequest(5103, 16, paid, {
      orderSource: '2',
      orderNo: 'JD30140011',
      itemTitle: '便携咖啡机',
      itemLink: 'https://item.jd.com/100012043978.html',
      waitPayMoney: '320',
      waitPayPicLink: '白色，1台',
      logisticsNum: 'JDVA2208815501',
    }),
    pastRequest(5102, 36, refunded, {
      orderSource: '6',
      itemPic: '/storage/goods/keyboard.svg',
      itemTitle: '二手87键机械键盘',
      itemLink: 'https://www.goofish.com/item?id=730011220033',
      waitPayMoney: '216',
      waitPayPicLink: '茶轴，9成新',
      reason: '卖家已售出',
    }),
    pastRequest(5101, 71, paid, {
      orderSource: '5',
      itemTitle: '手工编织包',
      itemLink: 'https://www.xiaohongshu.com/goods-detail/65f0c2',
      waitPayMoney: '88',
      waitPayPicLink: '米色，1个',
      logisticsNum: 'YT7788002211',
      freight: 12,
      freightDeductLink: '/storage/photos/voucher.svg?no=5101',
      freightDeductRemark: '卖家到仓运费',
    }),
  ],
})

const ownRequests = (call: Call) => ownRecords(call.db.waitPayOrders, call)

function save({ db, param, requireMember }: Call) {
  const { id: memberId } = requireMember()
  // The client's fields are spread first so that the server's values win. A request sent with
  // status 1 or another memberId is still stored as pending and under the caller's own id.
  db.waitPayOrders.unshift({ ...param, id: nextId(), memberId, status: pending, createTime: currentTime() })
  return ok(true, '提交成功')
}

function list(call: Call) {
  const { status = '', orderSource = '', pageNo, pageSize } = call.param
  const found = ownRequests(call).filter(
    (one) =>
      (status === '' || isSameId(one.status, status)) &&
      (orderSource === '' || isSameId(one.orderSource, orderSource)),
  )
  // The owner's id is removed from each row. A statusName stored with the request takes precedence
  // over the name derived from its status, and a missing status is shown as pending.
  const dataList = pageOf(found, pageNo, pageSize, 1).map(({ memberId, ...one }) => ({
    ...one,
    statusName: one.statusName ?? stateNames[Number(one.status ?? pending)],
    itemTitle: translateName(call, one.itemTitle),
  }))
  return ok({ dataList, totalRecord: found.length })
}

function close(call: Call) {
  const request = ownRequests(call).find(({ id }) => isSameId(id, call.param.id))
  if (!request) return fail('记录不存在')
  // Once a request is paid, the way back is a rejection through the review below, which also
  // returns the gold.
  if (request.status !== pending) return fail('申请已处理，不能取消')
  Object.assign(request, { status: cancelled, remark: call.param.remark })
  return ok(true, '取消成功')
}

/** Approving a purchase request charges its price. Rejecting a paid request refunds the price. */
reviews.waitPayOrders = (db, request, approve, reason) => {
  // Approving needs a pending request and rejecting needs a paid one, so no price is charged or
  // refunded twice. The check comes first, and a refused decision moves no gold.
  if (request.status !== (approve ? pending : paid))
    throw new Error(
      `Only ${approve ? 'unpaid' : 'paid'} requests can be ${approve ? 'approved' : 'rejected'}`,
    )
  const price = Number(request.waitPayMoney)
  // For a price of 88, approving moves -88 and rejecting moves 88. The gold moves before the
  // status changes, so if moveGold throws, the request stays as it was and can be decided again.
  moveGold(db, request.memberId, approve ? -price : price, approve ? 16 : 17)
  Object.assign(request, { status: approve ? paid : refunded, reason })
}

export const requests: Feature = {
  mall: {
    '/admin/waitPay/saveWaitPayOrder': save,
    '/admin/waitPay/queryWaitPayOrderList': list,
    '/admin/waitPay/closeWaitPayOrder': close,
  },
}

// Holds the texts that this feature needs translated, item titles included, since list passes
// those through translateName. The key with a comma has to be quoted because it isn't a valid
// identifier.
addVocabulary({
  便携咖啡机: ['Portable coffee machine', '携帯コーヒーメーカー'],
  二手87键机械键盘: ['Used 87-key keyboard', '中古87キーキーボード'],
  手工编织包: ['Hand-woven bag', '手編みバッグ'],
  已付款: ['Paid', '支払い済み'],
  已退款: ['Refunded', '返金済み'],
  取消成功: ['Cancelled', 'キャンセルしました'],
  卖家已售出: ['Sold to somebody else', 'すでに売り切れです'],
  '申请已处理，不能取消': [
    'The request is being processed and cannot be cancelled',
    '処理中のためキャンセルできません',
  ],
})
