/*
 * Handles refunds for single lines of purchase orders, from the request form to the money going
 * back to the member's balance. submit stores a refund, and decisions then arrive through
 * reviews.refunds. A refund of type "1" is paid back on the first approval; type "2" first waits
 * for sendBack to report the goods as returned and then needs a second approval. setState copies
 * the state's name to the order line, whose refundResult blocks another request for the same line.
 */
import { convertAmount, type CurrencyRate } from '../../src/base/currencyMath'
import { division } from '../../src/base/decimal'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary } from '../translate'
import { moveBalance } from './funds'
import { purchasesOf } from './purchases'

// Refunds of purchase orders. Amounts in fen.

interface Refund {
  id: number
  memberId: number
  purchaseId: string
  /**
   * Holds the line's `id`, not the subPurchaseOrderId that clients send to name a line.
   */
  lineId: string
  /** "1": refund only, "2": return and refund. */
  refundType: string
  supplierNick?: string
  itemImageUrl?: string
  itemTitle?: string
  quantity?: number
  createTime: string
  /**
   * In fen, and without the commission: payBack adds that share when the money is returned.
   */
  refundFee: number
  refundStatus: number
  refundReason?: string
  description?: string
  evidences?: string[]
  remark?: string
}

/**
 * A refund runs 10 → 100, or 10 → 20 → 30 → 100 if goods have to come back. It can be rejected at
 * 10 and at 30, the two states that wait for a decision.
 */
const waitsForSeller = 10
const waitsForGoods = 20
const goodsAreBack = 30
const done = 100
const rejected = -10

const stateNames: Record<number, string> = {
  [waitsForSeller]: '等待卖家同意',
  [waitsForGoods]: '等待买家退货',
  [goodsAreBack]: '等待卖家确认收货',
  [done]: '退款成功',
  [rejected]: '卖家拒绝退款',
}

/**
 * The cast gives the empty list its element type, so that the database accepts refunds later.
 */
export const seedRefunds = () => ({ refunds: [] as Refund[] })

/**
 * Clients send the key, and submit stores the text. Refunds that exist already keep their wording
 * if an entry changes here.
 */
const reasons: Record<string, string> = {
  1: '不想要了',
  2: '商品与描述不符',
  3: '收到的商品有破损',
  4: '卖家迟迟不发货',
}
const companies: Record<string, string> = { SF: '顺丰速运', YTO: '圆通速递', ZTO: '中通快递' }
const choices = (names: Record<string, string>) => Object.entries(names).map(([id, name]) => ({ id, name }))

/** Finds the order line to refund, and its order. */
function findLine(call: Call) {
  for (const order of purchasesOf(call)) {
    const line = (order.detailResults ?? []).find(({ subPurchaseOrderId }) =>
      isSameId(subPurchaseOrderId, call.body.purchaseOrderLineId),
    )
    if (line) return { order, line }
  }
  return undefined
}

/**
 * Returns the line with its order, or a message saying why it can't be refunded; callers tell them
 * apart by `typeof`. template and submit both use it, so the form and the request follow the same
 * rules.
 */
function findRefundable(call: Call) {
  const found = findLine(call)
  if (!found) return '订单不存在'
  // Stays set after a rejection too, so a line can be the subject of one refund request at most.
  if (found.line.refundResult) return '该商品已申请退款'
  // Reads the numeric status that the order's own setState keeps in step with its state name.
  return found.order.status === 1 || found.order.status === 2 ? found : '该订单不能退款'
}

function template(call: Call) {
  const found = findRefundable(call)
  if (typeof found === 'string') return fail(found)
  const { title, image, quantity, purchaseMoney } = found.line
  return ok({
    refundFee: purchaseMoney,
    // Goods that have not been shipped can only be refunded in full.
    canEditFee: found.order.status === 2,
    reasons: choices(reasons),
    itemTitle: title,
    itemImageUrl: image,
    quantity,
  })
}

function submit(call: Call) {
  const { body } = call
  const found = findRefundable(call)
  if (typeof found === 'string') return fail(found)
  const { order, line } = found
  const refundFee = Number(body.refundFee)
  // The fee must be a whole number of fen from 1 up to what the line cost. Text that isn't a
  // number becomes NaN and fails the first test, and an empty string becomes 0 and fails the
  // second.
  if (!Number.isInteger(refundFee) || refundFee <= 0 || refundFee > Number(line.purchaseMoney)) {
    return fail('退款金额不正确')
  }
  if (!reasons[body.reasonId]) return fail('请选择退款原因')
  const refund: Refund = {
    id: nextId(),
    memberId: order.memberId!,
    purchaseId: String(order.purchaseId),
    lineId: String(line.id),
    refundType: String(body.refundType),
    supplierNick: order.shopName,
    itemImageUrl: line.image,
    itemTitle: line.title,
    quantity: Number(line.quantity),
    createTime: currentTime(),
    refundFee,
    refundStatus: waitsForSeller,
    refundReason: reasons[body.reasonId],
    description: body.description,
    evidences: body.evidences,
  }
  call.db.refunds.unshift(refund)
  // The status is already in the literal above; this call is needed to mark the order line as
  // well.
  setState(call.db, refund, waitsForSeller)
  return ok({ refundId: refund.id })
}

/** Sets the state of the refund and of its order line. */
function setState(db: Db, refund: Refund, refundStatus: number) {
  refund.refundStatus = refundStatus
  // If the order or line is gone, the refund still changes state and just the label on the line is
  // skipped. The order is returned because payBack needs its sums.
  const order = db.purchaseOrders.find(({ purchaseId }) => isSameId(purchaseId, refund.purchaseId))
  const line = order?.detailResults?.find(({ id }) => isSameId(id, refund.lineId))
  if (line) line.refundResult = { refundStatusName: stateNames[refundStatus] }
  return order
}

/** Refunds the amount and its share of the commission. */
function payBack(db: Db, refund: Refund) {
  const order = setState(db, refund, done)
  // The commission is returned in proportion to the refund: with 600 fen commission on 10000 fen
  // of orderMoney, a refund of 5000 gets 300 more, so 5300 fen or 53 yuan are converted. A missing
  // or zero orderMoney turns into Infinity, which makes the share 0 and avoids a division by zero.
  const share = (Number(order?.commissionFee ?? 0) * refund.refundFee) / Number(order?.orderMoney || Infinity)
  const amount = convertAmount(
    division(refund.refundFee + share, 100),
    db.shop.defaultCurrencyCode,
    db.rates as unknown as CurrencyRate[],
  )
  moveBalance(db, refund.memberId, amount, '商城订单退款', { orderCode: refund.purchaseId })
}

reviews.refunds = (db, record, approve, reason) => {
  const refund = record as Refund
  // Other states are refused, so a finished refund can't be paid a second time, and one still
  // waiting for goods can't be decided early.
  if (![waitsForSeller, goodsAreBack].includes(refund.refundStatus))
    throw new Error('This refund is not waiting for a decision')
  refund.remark = reason
  // Approval of a new return sends no money yet and asks for the goods first. Approval in any
  // other allowed case pays back, including the second approval once the goods have returned.
  if (!approve) setState(db, refund, rejected)
  else if (refund.refundStatus === waitsForSeller && refund.refundType === '2')
    setState(db, refund, waitsForGoods)
  else payBack(db, refund)
}

const refundsOf = (call: Call) => ownRecords(call.db.refunds, call)
const refundOf = (call: Call) => refundsOf(call).find(({ id }) => isSameId(id, call.body.refundId))

/**
 * Renames `id` to refundId for the client and leaves out the owner and the internal line id.
 */
function record({ id, memberId, lineId, ...refund }: Refund) {
  return { refundId: id, ...refund }
}

function detail(call: Call) {
  const refund = refundOf(call)
  if (!refund) return fail('退款不存在')
  const returnAddress = {
    name: '退货组',
    phone: '0571-88001234',
    address: '浙江省杭州市余杭区仓前街道退货中心3号',
  }
  // The address is added only while the goods are awaited. In other states the spread gets
  // `false`, which adds no fields.
  return ok({ ...record(refund), ...(refund.refundStatus === waitsForGoods && { returnAddress }) })
}

function sendBack(call: Call) {
  const refund = refundOf(call)
  // Also covers a refund that doesn't exist or belongs to somebody else, because its status is
  // then undefined.
  if (refund?.refundStatus !== waitsForGoods) return fail('退款不存在')
  if (!companies[call.body.companyId] || !call.body.trackingNumber) return fail('请填写物流信息')
  setState(call.db, refund, goodsAreBack)
  return ok()
}

const service = '/admin/overSeasTaoBao'

export const refunds: Feature = {
  mall: {
    [`${service}/refund-order-render`]: template,
    [`${service}/process-refund-order-render`]: template,
    [`${service}/refund-order-submit`]: submit,
    [`${service}/process-refund-order-submit`]: submit,
    [`${service}/refund-order-queryList`]: (call) => {
      const found = refundsOf(call).map(record)
      return ok({ dataList: pageOf(found, call.body.pageNo, call.body.pageSize), totalRecord: found.length })
    },
    [`${service}/refund-order-query`]: detail,
    // The ids offered here are the keys that sendBack accepts as companyId.
    [`${service}/logistics-order-render`]: () => ok({ companies: choices(companies) }),
    [`${service}/logistics-order-submit`]: sendBack,
  },
}

addVocabulary({
  退货组: ['Returns team', '返品係'],
  等待卖家同意: ['Waiting for seller approval', '出品者の承認待ち'],
  等待买家退货: ['Waiting for buyer to return goods', '返品待ち'],
  等待卖家确认收货: ['Waiting for seller to confirm receipt', '出品者の受取確認待ち'],
  退款成功: ['Refund successful', '返金完了'],
  卖家拒绝退款: ['Seller refused refund', '出品者が返金を拒否'],
  不想要了: ['I no longer want it', '不要になった'],
  商品与描述不符: ['Not as described', '説明と異なる'],
  收到的商品有破损: ['It arrived damaged', '破損していた'],
  卖家迟迟不发货: ['The seller does not ship', '出品者が発送しない'],
  该商品已申请退款: ['A refund has been asked for already', '返金は申請済みです'],
  该订单不能退款: ['This order cannot be refunded', 'この注文は返金できません'],
  退款金额不正确: ['The amount is not right', '金額が正しくありません'],
  请选择退款原因: ['Please choose a reason', '理由を選択してください'],
  退款不存在: ['There is no such refund', '返金が見つかりません'],
  请填写物流信息: ['Please tell how the goods come back', '返品の配送情報を入力してください'],
  商城订单退款: ['Marketplace order refunded', 'マーケット注文の返金'],
})
