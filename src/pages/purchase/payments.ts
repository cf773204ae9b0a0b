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

// The back end accepts a second payment of a purchase order, and its lists show a payment late. Each of these prevents
// another way to pay twice:
// - `running`: a second press, also on another screen of this tab, while the first payment is in flight;
// - `withTabLock`: two tabs that pay at the same moment, before either has stored a pending request;
// - the pending request in storage: a tab that was reloaded, or an app that was restarted, while its payment was in
//   flight;
// - the same pending request for `newsDelay` after the response: lists that load now and still show the order as
//   unpaid;
// - `askedAt`, the age of each record: a screen that loaded before the payment and is shown again long after it;
// - a recheck right before an order on screen is paid: whatever was done on another device.

/** Time in ms until the back end's lists show a payment. */
const newsDelay = 1000
/** How long a response may be cached, in ms. */
const keptFor = 3000
/** How much too early a timer may fire, in ms. */
const timerSlack = 20

/** Poll interval for payments of other tabs, in ms. */
const pause = 3000

/** Ids of the orders that this tab is paying at the moment. */
const running = new Set<string>()
/** Key of a payment in the pending requests. Its `until` is the time from which the lists show the payment. */
const markOf = (purchaseId: Id | undefined) => `payment of ${purchaseId}`
const marksChanged = createListeners()

/** When each record of an order was requested. */
const askedAt = new WeakMap<object, number>()

/** The last change of an order. Lists may not show it yet. */
const latest = { count: 0, at: -Infinity }
const ordersChanged = createListeners()

const settledFrom = (purchaseId: Id | undefined) =>
  running.has(String(purchaseId)) ? Infinity : (readPending(markOf(purchaseId))?.until ?? 0)

/** Whether a payment of the order is in flight, or so recent that the lists may not show it yet. */
export const isPaying = (purchaseId: Id) => Date.now() < settledFrom(purchaseId)

type OrderRecord = Pick<TbGlobalPurchaseOrder, 'purchaseId'>

/** Whether this record of an order may be from before its payment. */
export const isBeingPaid = (order: OrderRecord | undefined) =>
  order !== undefined && (askedAt.get(order) ?? 0) < settledFrom(order.purchaseId)

export const usePaying = (order: OrderRecord | undefined) =>
  useSyncExternalStore(marksChanged.subscribe, () => isBeingPaid(order))

/** Makes the screens that show orders reload. */
export function notifyOrdersChanged() {
  latest.count++
  latest.at = Date.now()
  marksChanged.tell()
  ordersChanged.tell()
}

let following: ReturnType<typeof setTimeout> | undefined

/** Polls while another tab pays one of these orders, or a tab that has been closed: neither reports the outcome. */
function followElsewhere(orders: TbGlobalPurchaseOrder[]) {
  clearTimeout(following)
  const isPaidElsewhere = (order: TbGlobalPurchaseOrder) =>
    isUnpaid(order) && isPaying(order.purchaseId) && !running.has(String(order.purchaseId))
  if (orders.some(isPaidElsewhere)) following = setTimeout(notifyOrdersChanged, pause)
}

/**
 * Loads a page of purchase orders. Screens that offer to pay orders must use it and pass on the same objects:
 * `isBeingPaid` looks up their age.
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
 * Reloads a screen's orders after one has been paid or cancelled on any screen: `delays` ms later, or as soon as the
 * member returns to the screen.
 */
export function useOnOrdersChanged(reload: () => void, delays = [newsDelay]) {
  const focused = useScreenFocus()
  const seen = useRef<number>(undefined)
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  const load = useEffectEvent(reload)
  const check = useEffectEvent(() => {
    // The first load of a new screen may still be from before the change.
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

/** How an order is paid: from the balance, or by another payment method. */
export interface PaymentStrategy extends Pick<Market, 'pay' | 'orders'> {
  /** For payment methods whose request only prepares the payment: lets the member pay at the provider. */
  goOn?: (reply: PaymentReply) => Promise<void>
}

export type PaymentResult =
  | { outcome: 'paid' | 'begun' | 'refused'; reply: PaymentReply }
  /** The response was lost, and the orders may be paid. */
  | { outcome: 'unknown' }

/** The order has changed since the member saw it, so it was not paid. */
interface Changed {
  outcome: 'changed'
  order: TbGlobalPurchaseOrder
  /** The higher price, if the order still awaits payment. */
  due?: Price
}

/** Runs a payment of these orders. Does nothing while one of them is being paid. */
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
 * Pays purchase orders from the balance. `lookedAt` is when the caller requested their state, to make sure that they
 * are unpaid. Rejects if the session has ended.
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
 * Pays an order that may have been on screen since yesterday, so it is loaded again first. If it costs more than the
 * member has `seen`, or no longer awaits payment, it is returned instead.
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
 * Checks whether a payment took effect after a lost response or an error response. Browsers resend a request if the
 * connection breaks: the error may belong to the second copy.
 */
async function lookAfter<Found>(marks: string[], look: () => Promise<Found>): Promise<Found | false> {
  try {
    const found = await waitForOutcome(marks[0], look, 'messages.checkingPayment')
    // After an error response, a single order is unpaid and can be paid again at once. Of several orders, some may be
    // paid.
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

/** Blocks further payments until the lists show this one. */
const waitForNews = (marks: string[]) => storePending(marks, { until: Date.now() + newsDelay })

/** Start of the storage keys for payments at a provider. The code of the pay order follows. */
const begunFor = (purchaseId: Id) => `${markOf(purchaseId)} by `

export const storeStartedPayment = (purchaseId: Id, payOrderCode: string) =>
  storePending(begunFor(purchaseId) + payOrderCode, { until: Date.now() })

/** Whether the order was paid at a provider. The marketplace may show that much later. */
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
  // Another tab is paying the orders, or has paid them since the check.
  if (!result) notifyOrdersChanged()
  return result
}

async function pay(
  marks: string[],
  payment: PurchasePayment,
  way: Omit<PaymentStrategy, 'orders'>,
): Promise<PaymentResult> {
  // This request only prepares a payment at a provider, which the member then confirms there: no outcome to wait for
  // after a lost response.
  const ownMarks = way.goOn ? [] : marks
  try {
    const reply: PaymentReply = await sendTracked(ownMarks, () => way.pay(payment))
    if (reply.success && way.goOn) return { outcome: 'begun', reply }
    if (reply.success) waitForNews(marks)
    // Also after an error response: it may belong to the second copy of a request that the browser has resent.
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
