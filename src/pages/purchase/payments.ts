import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { useScreenFocus } from '@/components/useScreenFocus'
import type { Market, PurchasePayment } from '@/pages/goods/market'
import { isSignedOut, type ApiResponse } from '@/services/envelope'
import type { Id } from '@/services/mainApi/types'

// Which purchase orders are being paid, for every screen that offers to pay them. The mark of an order outlives the
// answer to its payment: until a list has told how the order stands, it must not be paid again.

/** How long the back end takes until its lists know of a payment. */
const newsDelay = 1000

/** By purchase id: the moment from which an answer counts. There is none while the payment runs. */
const marks = new Map<string, number>()
const marksChanged = createListeners()

/** The last change of an order that lists may not show yet. */
const latest = { count: 0, at: 0 }
const ordersChanged = createListeners()

export const isPaying = (purchaseId: Id) => marks.has(String(purchaseId))

export const usePaying = (purchaseId: Id | undefined) =>
  useSyncExternalStore(marksChanged.subscribe, () => purchaseId != null && isPaying(purchaseId))

/** Lets the screens that show orders load again. */
export function announceOrderChange() {
  latest.count++
  latest.at = Date.now()
  ordersChanged.tell()
}

/**
 * Call it before orders are asked for, and what it returns with those that came: an answer that is new enough takes
 * away the marks of its orders.
 */
export function startOrderLoad() {
  const askedAt = Date.now()
  return (orders: { purchaseId?: Id }[]) => {
    for (const { purchaseId } of orders) {
      if (askedAt >= (marks.get(String(purchaseId)) ?? Infinity)) marks.delete(String(purchaseId))
    }
    marksChanged.tell()
  }
}

/**
 * Loads a screen's orders again after one has been paid or cancelled, here or on another screen: after `delays`, or
 * as soon as the member comes back.
 */
export function useOrderChanges(reload: () => void, delays = [newsDelay]) {
  const focused = useScreenFocus()
  const seen = useRef(latest.count)
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  const load = useEffectEvent(reload)
  const check = useEffectEvent(() => {
    if (seen.current === latest.count) return
    seen.current = latest.count
    timers.current.forEach(clearTimeout)
    timers.current = delays.map((delay) => setTimeout(load, Math.max(0, latest.at + delay - Date.now())))
  })
  useEffect(() => {
    if (!focused) return
    check()
    return ordersChanged.subscribe(() => check())
  }, [focused])
  useEffect(() => () => timers.current.forEach(clearTimeout), [])
}

export type PaymentResult =
  | { outcome: 'paid' | 'refused'; reply: ApiResponse }
  /** The answer was lost: the orders may be paid. */
  | { outcome: 'unknown' }

/**
 * Pays purchase orders from the balance, each of them once at a time; nothing happens while one of them is being
 * paid. Rejects when the member is no longer signed in.
 */
export async function payOnce(
  payment: PurchasePayment,
  market: Pick<Market, 'pay'>,
): Promise<PaymentResult | undefined> {
  const ids = payment.purchaseIds.map(String)
  if (ids.some(isPaying)) return undefined
  const markFrom = (moment?: number) => {
    for (const id of ids) {
      if (moment === undefined) marks.delete(id)
      else marks.set(id, moment)
    }
    marksChanged.tell()
  }
  markFrom(Infinity)
  try {
    const reply = await market.pay(payment)
    markFrom(reply.success ? Date.now() + newsDelay : undefined)
    // Also after a refusal: browsers repeat a request whose connection broke, and it may be that of the second one.
    announceOrderChange()
    return { outcome: reply.success ? 'paid' : 'refused', reply }
  } catch (error) {
    if (isSignedOut(error)) {
      markFrom(undefined)
      throw error
    }
    console.warn('The answer to a payment was lost:', String(error))
    markFrom(Date.now() + newsDelay)
    announceOrderChange()
    return { outcome: 'unknown' }
  }
}
