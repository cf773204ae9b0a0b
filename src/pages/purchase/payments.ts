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

// The back end accepts a second payment of a purchase order, and its lists show a payment late. Safeguards against
// paying twice:
// - `running` blocks a second press while the first payment is in flight, also on another screen of this tab;
// - `withTabLock` blocks a second tab that pays at the same moment, before either has stored a pending request;
// - the pending request in storage blocks payments after a reload or restart, while the first one is in flight;
// - for `listDelayMs` after the response, it also blocks payments from lists that still show the order as unpaid;
// - `requestedAt` reveals records that were loaded before the payment, on screens that are shown again long after it;
// - a recheck right before the payment finds orders that were paid or cancelled on another device.

/** Time in ms until the back end's lists show a payment. */
const listDelayMs = 1000
/** How long a response may be cached, in ms. */
const maxCacheMs = 3000
/** How much too early a timer may fire, in ms. */
const timerToleranceMs = 20

/** Poll interval for payments of other tabs, in ms. */
const pollIntervalMs = 3000

/** Ids of the orders that this tab is paying at the moment. */
const running = new Set<string>()
/** Key of a payment in the pending requests. Its `until` is the time from which the lists show the payment. */
const keyOf = (purchaseId: Id | undefined) => `payment of ${purchaseId}`
const paymentsChanged = createListeners()

/** Time at which each record of an order was requested. */
const requestedAt = new WeakMap<object, number>()

/** The last change of an order. Lists may not show it yet. */
const lastChange = { count: 0, at: -Infinity }
const ordersChanged = createListeners()

const settledFrom = (purchaseId: Id | undefined) =>
  running.has(String(purchaseId)) ? Infinity : (readPending(keyOf(purchaseId))?.until ?? 0)

/** Whether a payment of the order is in flight, or so recent that the lists may not show it yet. */
export const isPaying = (purchaseId: Id) => Date.now() < settledFrom(purchaseId)

type OrderRecord = Pick<TbGlobalPurchaseOrder, 'purchaseId'>

/** Whether this record of an order may be from before its payment. */
export const isBeingPaid = (order: OrderRecord | undefined) =>
  order !== undefined && (requestedAt.get(order) ?? 0) < settledFrom(order.purchaseId)

/** Whether this record of an order is from before a payment that has ended. */
export const isPaidSince = (order: OrderRecord | undefined) =>
  order !== undefined && isBeingPaid(order) && !isPaying(order.purchaseId)

export const usePaying = (order: OrderRecord | undefined) =>
  useSyncExternalStore(paymentsChanged.subscribe, () => isBeingPaid(order))

/** Makes the screens that show orders reload. */
export function notifyOrdersChanged() {
  lastChange.count++
  lastChange.at = Date.now()
  paymentsChanged.notify()
  ordersChanged.notify()
}

let pollTimer: ReturnType<typeof setTimeout> | undefined

/**
 * Polls while another tab is paying one of these orders, since that tab doesn't report the outcome. It may even have
 * been closed.
 */
function pollOtherTabs(orders: TbGlobalPurchaseOrder[]) {
  clearTimeout(pollTimer)
  const isPaidElsewhere = (order: TbGlobalPurchaseOrder) =>
    isUnpaid(order) && isPaying(order.purchaseId) && !running.has(String(order.purchaseId))
  if (orders.some(isPaidElsewhere)) pollTimer = setTimeout(notifyOrdersChanged, pollIntervalMs)
}

/**
 * Loads a page of purchase orders. Screens that offer to pay orders must use it and pass on the same objects:
 * `isBeingPaid` looks up their age.
 */
export async function loadOrders(query: PurchaseOrderQuery, market: Pick<Market, 'orders'>) {
  const now = Date.now()
  const reload = timeLeft(listDelayMs + maxCacheMs, lastChange.at) > 0
  const { success, data } = await retryOnce((options) => market.orders(query, { reload, ...options }))
  if (!success) return undefined
  const orders = data?.dataList ?? []
  for (const order of orders) requestedAt.set(order, now)
  pollOtherTabs(orders)
  return { orders, total: Number(data?.totalRecord ?? 0) }
}

/**
 * Reloads a screen's orders after one has been paid or cancelled on any screen: `delays` ms later, or as soon as the
 * member returns to the screen.
 */
export function useOnOrdersChanged(reload: () => void, delays = [listDelayMs]) {
  const focused = useScreenFocus()
  const seen = useRef<number>(undefined)
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  const load = useEffectEvent(reload)
  const check = useEffectEvent(() => {
    // The first load of a new screen may still be from before the change.
    const hasChanged =
      seen.current === undefined ? timeLeft(listDelayMs, lastChange.at) > 0 : seen.current < lastChange.count
    seen.current = lastChange.count
    if (!hasChanged) return
    timers.current.forEach(clearTimeout)
    timers.current = delays.map((delay) =>
      setTimeout(load, timeLeft(delay + timerToleranceMs, lastChange.at)),
    )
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
  /** Lets the member pay at the provider. Only for payment methods whose request merely prepares the payment. */
  continueAtProvider?: (reply: PaymentReply) => Promise<void>
}

export type PaymentResult =
  | { outcome: 'paid' | 'started' | 'refused'; reply: PaymentReply }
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
async function runOnce<Result>(purchaseIds: Id[], work: () => Promise<Result>): Promise<Result | undefined> {
  const ids = purchaseIds.map(String)
  if (ids.some(isPaying)) return undefined
  ids.forEach((id) => running.add(id))
  paymentsChanged.notify()
  try {
    return await work()
  } finally {
    ids.forEach((id) => running.delete(id))
    paymentsChanged.notify()
  }
}

const paid: PaymentResult = { outcome: 'paid', reply: { success: true } }

/**
 * Pays purchase orders from the balance. `checkedAt` is the time at which the caller checked that the orders are
 * unpaid. Rejects if the session has ended.
 */
export const payOnce = (
  payment: PurchasePayment,
  market: Pick<Market, 'pay' | 'newestOrders'>,
  checkedAt: number,
) =>
  runOnce(payment.purchaseIds, async () => {
    const result = await payWithLock(payment, market, checkedAt)
    if (!result || result.outcome === 'paid') return result
    const ids = payment.purchaseIds.map(String)
    const arePaid = await checkOutcome(ids.map(keyOf), async () => {
      const newest = await market.newestOrders(ids.length)
      return ids.every((id) => newest.some(({ purchaseId, isPaid }) => purchaseId === id && isPaid))
    })
    return arePaid ? paid : result
  })

/**
 * Reloads an order, which may have been on screen since yesterday, and pays it. If it costs more than the member has
 * `seen`, or no longer awaits payment, returns the reloaded order instead.
 */
export const payAfterRecheck = (order: TbGlobalPurchaseOrder, seen: Price, strategy: PaymentStrategy) =>
  runOnce<PaymentResult | Changed | undefined>([order.purchaseId], async () => {
    const { purchaseId, orderId, process } = order
    const converter = await loadPriceConverter(seen)
    if (await isPaidAtProvider(purchaseId)) return paid
    const current = await loadCurrent(order, strategy)
    converter.show()
    if (!isUnpaid(current)) return { outcome: 'changed', order: current }
    const due = converter.priceOf(totalOfOrder(current))
    if (isPriceHigher(due, seen)) return { outcome: 'changed', order: current, due }
    const payment = { purchaseIds: [purchaseId], orderIds: [orderId ?? ''], process }
    const result = await payWithLock(payment, strategy, requestedAt.get(current)!)
    if (!result || result.outcome === 'paid' || result.outcome === 'started') return result
    const settled = await checkOutcome([keyOf(purchaseId)], async () => {
      const current = await loadCurrent(order, strategy)
      return isUnpaid(current) ? false : current
    })
    if (!settled) return result
    return settled.orderStatus === 'TRADE_CLOSED' ? { outcome: 'changed', order: settled } : paid
  })

/**
 * Checks whether a payment took effect after a lost response or an error response. Browsers resend a request if the
 * connection breaks: the error may belong to the second copy.
 */
async function checkOutcome<Found>(keys: string[], check: () => Promise<Found>): Promise<Found | false> {
  try {
    const found = await waitForOutcome(keys[0], check, 'messages.checkingPayment')
    // After an error response, a single order is unpaid and can be paid again at once. Of several orders, some may be
    // paid.
    if (found || keys.length > 1 || readPending(keys[0])) blockUntilListed(keys)
    notifyOrdersChanged()
    return found
  } catch (error) {
    if (isSessionOver(error)) throw error
    console.warn('Failed to check the outcome of a payment:', String(error))
    return false
  }
}

async function loadCurrent({ purchaseId }: TbGlobalPurchaseOrder, market: Pick<Market, 'orders'>) {
  const now = Date.now()
  const load = () =>
    market.orders(
      { pageNo: -1, pageSize: 1, purchaseId, __time: now },
      { reload: true, untranslated: true, quiet: true },
    )
  const reply = await requireSameSession(retryOnce(load))
  const order = reply.data?.dataList?.[0]
  if (!order) throw reply
  requestedAt.set(order, now)
  return order
}

/** Blocks further payments of these orders until the lists show this payment. */
const blockUntilListed = (keys: string[]) => storePending(keys, { until: Date.now() + listDelayMs })

/** Start of the storage keys for payments at a provider. The code of the pay order follows. */
const providerKeyPrefix = (purchaseId: Id) => `${keyOf(purchaseId)} by `

export const storeStartedPayment = (purchaseId: Id, payOrderCode: string) =>
  storePending(providerKeyPrefix(purchaseId) + payOrderCode, { until: Date.now() })

/** Whether another payment of the order has started or succeeded since the time `startedAt`, by any payment method. */
export const isPaidAgain = (purchaseId: Id, startedAt: number) =>
  isPaying(purchaseId) ||
  [keyOf(purchaseId), ...findPendingKeys(providerKeyPrefix(purchaseId))].some((key) =>
    wasInFlight(key, startedAt),
  )

/** Whether the order was paid at a provider. The marketplace may show that much later. */
async function isPaidAtProvider(purchaseId: Id): Promise<boolean> {
  const start = providerKeyPrefix(purchaseId)
  const checks = findPendingKeys(start).map((name) =>
    hasBeenPaid(name.slice(start.length), readPending(name)?.until ?? 0),
  )
  const states = await requireSameSession(Promise.all(checks))
  return states.includes(true)
}

async function payWithLock(
  payment: PurchasePayment,
  strategy: Omit<PaymentStrategy, 'orders'>,
  checkedAt: number,
) {
  const keys = payment.purchaseIds.map(keyOf)
  const wasPaidElsewhere = () => keys.some((key) => wasInFlight(key, checkedAt))
  const result = await withTabLock(keys, async () =>
    wasPaidElsewhere() ? undefined : pay(keys, payment, strategy),
  )
  // Another tab is paying the orders, or has paid them since the check.
  if (!result) notifyOrdersChanged()
  return result
}

async function pay(
  keys: string[],
  payment: PurchasePayment,
  strategy: Omit<PaymentStrategy, 'orders'>,
): Promise<PaymentResult> {
  // A request that only prepares a payment at a provider isn't tracked: after a lost response, the member can safely
  // retry.
  const trackedKeys = strategy.continueAtProvider ? [] : keys
  try {
    const reply: PaymentReply = await sendTracked(trackedKeys, () => strategy.pay(payment))
    if (reply.success && strategy.continueAtProvider) return { outcome: 'started', reply }
    if (reply.success) blockUntilListed(keys)
    // Reloads the orders even after an error response: it may belong to the second copy of a request that the browser
    // has resent.
    notifyOrdersChanged()
    return { outcome: reply.success ? 'paid' : 'refused', reply }
  } catch (error) {
    if (isSessionOver(error)) throw error
    console.warn('Lost the response to a payment:', String(error))
    if (!keys.some(isInFlight)) blockUntilListed(keys)
    notifyOrdersChanged()
    return { outcome: 'unknown' }
  }
}
