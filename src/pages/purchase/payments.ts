import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { requireSameSession } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import { readPending, findPendingKeys, isInFlight, storePending, wasInFlight } from '@/base/pendingRequests'
import { useScreenFocus } from '@/components/useScreenFocus'
import type { Market, PaymentReply, PurchasePayment } from '@/pages/goods/market'
import { hasBeenPaid } from '@/pages/payment/payProviders'
import { withTabLock } from '@/platform/withTabLock'
import { isSessionOver } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import type { Id } from '@/services/mainApi/types'
import type { PurchaseOrderQuery, TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { sendTracked } from '@/services/sendTracked'
import { waitForOutcome } from '@/services/waitForOutcome'

import { isUnpaid, totalOfOrder } from './orders/orderMoney'
import { isPriceHigher, loadPriceConverter, type Price } from './price'

// Which purchase orders are being paid, for every screen that offers to pay them. The back end takes a second payment of
// an order as readily as the first, and its lists are late to tell of one. Each of these stops another way to pay twice:
// - `running`: a second press, also on another screen of this page, while the first one waits for its answer;
// - `withTabLock`: two tabs that are pressed at the same moment, before either has left a mark;
// - the mark in storage until an answer can no longer come: a page that was reloaded, or an app that was closed and
//   opened again, while its payment was on the way;
// - the same mark for `newsDelay` after the answer: lists that load now and still call the order unpaid;
// - `askedAt`, the age of each record: a screen that was loaded before the payment and comes to the front long after it;
// - a last look at an order that is paid from a screen: whatever was done on another device.

/** How long the back end takes until its lists know of a payment. */
const newsDelay = 1000
/** For how long an answer that was kept may be from before the news. */
const keptFor = 3000
/** By how much a timer may be early. */
const timerSlack = 20

/** How long to wait before looking again what has become of such a payment. */
const pause = 3000

/** What this page is paying: no answer knows of it yet. */
const running = new Set<string>()
/** Lies in storage until an answer knows of the payment, and after that for records from before. */
const markOf = (purchaseId: Id | undefined) => `payment of ${purchaseId}`
const marksChanged = createListeners()

/** When the record of an order was asked for. */
const askedAt = new WeakMap<object, number>()

/** The last change of an order that lists may not show yet. */
const latest = { count: 0, at: -Infinity }
const ordersChanged = createListeners()

const settledFrom = (purchaseId: Id | undefined) =>
  running.has(String(purchaseId)) ? Infinity : (readPending(markOf(purchaseId))?.until ?? 0)

/** A payment of the order runs, or has only just been answered. */
export const isPaying = (purchaseId: Id) => Date.now() < settledFrom(purchaseId)

type OrderRecord = Pick<TbGlobalPurchaseOrder, 'purchaseId'>

/** This record of an order may be from before its payment. */
export const isBeingPaid = (order: OrderRecord | undefined) =>
  order !== undefined && (askedAt.get(order) ?? 0) < settledFrom(order.purchaseId)

export const usePaying = (order: OrderRecord | undefined) =>
  useSyncExternalStore(marksChanged.subscribe, () => isBeingPaid(order))

/** Lets the screens that show orders load again. */
export function notifyOrdersChanged() {
  latest.count++
  latest.at = Date.now()
  marksChanged.tell()
  ordersChanged.tell()
}

let following: ReturnType<typeof setTimeout> | undefined

/** Nobody tells this page how the payment of a closed page or of another tab ends: it looks again and again. */
function followElsewhere(orders: TbGlobalPurchaseOrder[]) {
  clearTimeout(following)
  const isPaidElsewhere = (order: TbGlobalPurchaseOrder) =>
    isUnpaid(order) && isPaying(order.purchaseId) && !running.has(String(order.purchaseId))
  if (orders.some(isPaidElsewhere)) following = setTimeout(notifyOrdersChanged, pause)
}

/**
 * A page of purchase orders. Every screen that offers to pay orders gets them here, and hands on the very records:
 * these know whether they are newer than a payment.
 */
export async function loadOrders(query: PurchaseOrderQuery, market: Pick<Market, 'orders'>) {
  const now = Date.now()
  const reload = timeLeft(newsDelay + keptFor, latest.at) > 0
  const { success, data } = await retryOnce((how) => market.orders(query, { reload, ...how }))
  if (!success) return undefined
  const orders = data?.dataList ?? []
  for (const order of orders) askedAt.set(order, now)
  followElsewhere(orders)
  return { orders, total: Number(data?.totalRecord ?? 0) }
}

/**
 * Loads a screen's orders again after one has been paid or cancelled, here or on another screen: after `delays`, or
 * as soon as the member comes back.
 */
export function useOnOrdersChanged(reload: () => void, delays = [newsDelay]) {
  const focused = useScreenFocus()
  const seen = useRef<number>(undefined)
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  const load = useEffectEvent(reload)
  const check = useEffectEvent(() => {
    // What a screen loads as it opens may still be from before the news.
    const isNews =
      seen.current === undefined ? timeLeft(newsDelay, latest.at) > 0 : seen.current < latest.count
    seen.current = latest.count
    if (!isNews) return
    timers.current.forEach(clearTimeout)
    timers.current = delays.map((delay) => setTimeout(load, timeLeft(delay + timerSlack, latest.at)))
  })
  useEffect(() => {
    if (!focused) return
    check()
    return ordersChanged.subscribe(() => check())
  }, [focused])
  useEffect(() => () => timers.current.forEach(clearTimeout), [])
}

/** How an order is paid: from the balance, as its marketplace has it, or otherwise. */
export interface PaymentStrategy extends Pick<Market, 'pay' | 'orders'> {
  /** The answer does not say that the order is paid, but lets the member pay it at a provider's. */
  goOn?: (reply: PaymentReply) => Promise<void>
}

export type PaymentResult =
  | { outcome: 'paid' | 'begun' | 'refused'; reply: PaymentReply }
  /** The answer was lost: the orders may be paid. */
  | { outcome: 'unknown' }

/** The order as it is by now, which is not as the member has seen it. */
interface Changed {
  outcome: 'changed'
  order: TbGlobalPurchaseOrder
  /** What it costs by now, if it still waits to be paid. */
  due?: Price
}

/** Runs a payment of these orders; nothing happens while one of them is being paid. */
async function once<Result>(purchaseIds: Id[], work: () => Promise<Result>): Promise<Result | undefined> {
  const ids = purchaseIds.map(String)
  if (ids.some(isPaying)) return undefined
  ids.forEach((id) => running.add(id))
  marksChanged.tell()
  try {
    return await work()
  } finally {
    ids.forEach((id) => running.delete(id))
    marksChanged.tell()
  }
}

const paid: PaymentResult = { outcome: 'paid', reply: { success: true } }

/**
 * Pays purchase orders from the balance, which have been looked at: that look was asked for at `lookedAt`. Rejects when the
 * member is no longer signed in.
 */
export const payOnce = (
  payment: PurchasePayment,
  market: Pick<Market, 'pay' | 'newestOrders'>,
  lookedAt: number,
) =>
  once(payment.purchaseIds, async () => {
    const result = await payHere(payment, market, lookedAt)
    if (!result || result.outcome === 'paid') return result
    const ids = payment.purchaseIds.map(String)
    const arePaid = await lookAfter(ids.map(markOf), async () => {
      const newest = await market.newestOrders(ids.length)
      return ids.every((id) => newest.some(({ purchaseId, isPaid }) => purchaseId === id && isPaid))
    })
    return arePaid ? paid : result
  })

/**
 * The same for an order that stands on screen, maybe since yesterday. One that by now costs more than the member has
 * `seen`, or waits for no payment, is given back as it is instead.
 */
export const payAfterRecheck = (order: TbGlobalPurchaseOrder, seen: Price, way: PaymentStrategy) =>
  once<PaymentResult | Changed | undefined>([order.purchaseId], async () => {
    const { purchaseId, orderId, process } = order
    const today = await loadPriceConverter(seen)
    if (await isPaidAtProvider(purchaseId)) return paid
    const now = await loadNow(order, way)
    today.show()
    if (!isUnpaid(now)) return { outcome: 'changed', order: now }
    const due = today.priceOf(totalOfOrder(now))
    if (isPriceHigher(due, seen)) return { outcome: 'changed', order: now, due }
    const payment = { purchaseIds: [purchaseId], orderIds: [orderId ?? ''], process }
    const result = await payHere(payment, way, askedAt.get(now)!)
    if (!result || result.outcome === 'paid' || result.outcome === 'begun') return result
    const settled = await lookAfter([markOf(purchaseId)], async () => {
      const now = await loadNow(order, way)
      return isUnpaid(now) ? false : now
    })
    if (!settled) return result
    return settled.orderStatus === 'TRADE_CLOSED' ? { outcome: 'changed', order: settled } : paid
  })

/**
 * Looks what has become of a payment that was lost or refused: browsers repeat a request whose connection broke, and the
 * refusal may be that of the second one.
 */
async function lookAfter<Found>(marks: string[], look: () => Promise<Found>): Promise<Found | false> {
  try {
    const found = await waitForOutcome(marks[0], look, 'messages.checkingPayment')
    // The payment of a single order leaves no mark where it was refused, and nothing to wait for. Of several orders, some may
    // have been paid before.
    if (found || marks.length > 1 || readPending(marks[0])) waitForNews(marks)
    notifyOrdersChanged()
    return found
  } catch (error) {
    if (isSessionOver(error)) throw error
    console.warn('What has become of a payment is not known:', String(error))
    return false
  }
}

async function loadNow({ purchaseId }: TbGlobalPurchaseOrder, market: Pick<Market, 'orders'>) {
  const now = Date.now()
  const ask = () =>
    market.orders(
      { pageNo: -1, pageSize: 1, purchaseId, __time: now },
      { reload: true, untranslated: true, quiet: true },
    )
  const reply = await requireSameSession(retryOnce(ask))
  const order = reply.data?.dataList?.[0]
  if (!order) throw reply
  askedAt.set(order, now)
  return order
}

/** The lists do not know yet. */
const waitForNews = (marks: string[]) => storePending(marks, { until: Date.now() + newsDelay })

/** Before the code of a payment at a provider's. */
const begunFor = (purchaseId: Id) => `${markOf(purchaseId)} by `

export const storeStartedPayment = (purchaseId: Id, payOrderCode: string) =>
  storePending(begunFor(purchaseId) + payOrderCode, { until: Date.now() })

/** The shop may have the money from a provider long before the marketplace's orders tell. */
async function isPaidAtProvider(purchaseId: Id): Promise<boolean> {
  const start = begunFor(purchaseId)
  const checks = findPendingKeys(start).map((name) =>
    hasBeenPaid(name.slice(start.length), readPending(name)?.until ?? 0),
  )
  const states = await requireSameSession(Promise.all(checks))
  return states.includes(true)
}

async function payHere(payment: PurchasePayment, way: Omit<PaymentStrategy, 'orders'>, lookedAt: number) {
  const marks = payment.purchaseIds.map(markOf)
  const hasChanged = () => marks.some((mark) => wasInFlight(mark, lookedAt))
  const result = await withTabLock(marks, async () => (hasChanged() ? undefined : pay(marks, payment, way)))
  // Another tab is paying, or has paid since the look.
  if (!result) notifyOrdersChanged()
  return result
}

async function pay(
  marks: string[],
  payment: PurchasePayment,
  way: Omit<PaymentStrategy, 'orders'>,
): Promise<PaymentResult> {
  // At a provider's the member pays himself, once its page is open: nothing to wait for where the answer is lost.
  const ownMarks = way.goOn ? [] : marks
  try {
    const reply: PaymentReply = await sendTracked(ownMarks, () => way.pay(payment))
    if (reply.success && way.goOn) return { outcome: 'begun', reply }
    if (reply.success) waitForNews(marks)
    // Also after a refusal: browsers repeat a request whose connection broke, and it may be that of the second one.
    notifyOrdersChanged()
    return { outcome: reply.success ? 'paid' : 'refused', reply }
  } catch (error) {
    if (isSessionOver(error)) throw error
    console.warn('The answer to a payment was lost:', String(error))
    if (!marks.some(isInFlight)) waitForNews(marks)
    notifyOrdersChanged()
    return { outcome: 'unknown' }
  }
}
