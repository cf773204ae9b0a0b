import { createState } from '@/base/listeners'
import type { PageMessage } from '@/components/webview/pageMessage'

import type { MarketOrder, OrderRules, ThirdPartyImportOrder } from './rules/orders'

export interface OrderImportState {
  /** The marketplace's page, where the member signs in; else the list of orders covers it. */
  isPageShown: boolean
  orders: MarketOrder[]
  /** Keys of orders, also of those that a refresh has taken off the list. */
  selected: ReadonlySet<string>
  isLoadingMore: boolean
  hasMore: boolean
}

interface Surroundings {
  /** Runs a script in the page. */
  run: (script: string) => void
  askForDetail: (key: string) => void
  tellLostToken: () => void
  /** Whether the page is still where the member's orders are. */
  isAtOrders: () => boolean
}

/** The page's script may not be there, for instance while the member signs in. */
const call = (operation: string) =>
  `(function () { if (window.__orders && window.__orders.${operation}) window.__orders.${operation}() })();\ntrue;`

const settleTime = 1000
const longestWait = 10_000

/** Orders that a marketplace's page hands over, from the first message to the records for the submit screen. */
export function createOrderImport(rules: OrderRules, surroundings: Surroundings) {
  const details = new Map<string, { isKnown: boolean; content: unknown }>()
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let waiting: ReturnType<typeof setTimeout> | undefined
  /** How many orders the page last had, repeats included. */
  let posted = 0
  const {
    state,
    patch: change,
    get,
    subscribe,
  } = createState<OrderImportState>({
    isPageShown: true,
    orders: [],
    selected: new Set(),
    isLoadingMore: false,
    hasMore: true,
  })

  function later(work: () => void, wait = settleTime) {
    const timer = setTimeout(() => {
      timers.delete(timer)
      work()
    }, wait)
    timers.add(timer)
    return timer
  }

  function endWaiting() {
    clearTimeout(waiting)
    if (state.isLoadingMore) change({ isLoadingMore: false })
  }
  function askForMore() {
    change({ isLoadingMore: true })
    surroundings.run(call('more'))
    // A scroll may bring nothing; the member must be able to try again.
    clearTimeout(waiting)
    waiting = later(endWaiting, longestWait)
  }
  const mayAsk = () => !state.isLoadingMore && state.hasMore
  const loadMore = () => {
    if (mayAsk()) askForMore()
  }

  /** Whoever signs in next must not find the orders of another member. */
  const showPage = () => change({ isPageShown: true, orders: [], selected: new Set(), hasMore: true })

  /** An order that is listed stays as it came first. */
  function merge(orders: MarketOrder[]) {
    const known = new Set(state.orders.map(rules.keyOf))
    const added = orders.filter((order) => {
      const key = rules.keyOf(order)
      if (!key || known.has(key)) return false
      known.add(key)
      return true
    })
    if (added.length) change({ orders: [...state.orders, ...added] })
    endWaiting()
  }

  function cover(isSignedIn: boolean, orders: MarketOrder[]) {
    if (rules.covers === 'signIn' && isSignedIn) {
      later(() => {
        if (state.orders.length || surroundings.isAtOrders()) change({ isPageShown: false })
      })
    }
    if (rules.covers === 'firstOrder' && orders.length && state.isPageShown) {
      change({ isPageShown: false })
      loadMore()
    }
    if (rules.covers === 'anyList' && (isSignedIn || orders.length)) {
      change({ isPageShown: false })
      // A list that was asked for does not ask for the next one.
      if (mayAsk()) later(askForMore)
    }
  }

  return {
    subscribe,
    get,
    loadMore,

    hear(message: PageMessage) {
      const { needsPage, isSignedIn = false, orders, isEnd, hasLostToken, detail } = rules.read(message)
      if (needsPage) showPage()
      else if (needsPage === false) change({ isPageShown: false })
      // Orders that come after an end show that it was the end of another list.
      if (orders && orders.length !== posted) change({ hasMore: true })
      posted = orders?.length ?? posted
      cover(isSignedIn, orders ?? [])
      if (orders) merge(orders)
      if (isEnd) {
        change({ hasMore: false })
        endWaiting()
      }
      if (detail) details.set(detail.key, detail)
      if (hasLostToken) surroundings.tellLostToken()
    },

    /** The page still has what it read before and posts it again; then it looks for more. */
    refresh() {
      if (surroundings.isAtOrders()) change({ orders: [], hasMore: true })
      else showPage()
      surroundings.run(call('again'))
      if (!state.isPageShown) loadMore()
    },

    toggle(key: string) {
      const selected = new Set(state.selected)
      const isNew = !selected.delete(key)
      if (isNew) selected.add(key)
      change({ selected })
      if (isNew && rules.asksForDetail && !details.get(key)?.isKnown) surroundings.askForDetail(key)
    },
    toggleAll() {
      const keys = state.orders.map(rules.keyOf)
      const hasAll = keys.length > 0 && keys.every((key) => state.selected.has(key))
      change({ selected: new Set(hasAll ? [] : keys) })
    },
    deselect: () => change({ selected: new Set() }),

    /** The selected orders that are listed, as the submit screen takes them. */
    records(): ThirdPartyImportOrder[] {
      return state.orders
        .filter((order) => state.selected.has(rules.keyOf(order)))
        .flatMap((order) => {
          const detail = details.get(rules.keyOf(order))
          return rules.records(order, detail?.isKnown ? detail.content : undefined)
        })
    },

    end() {
      timers.forEach(clearTimeout)
      timers.clear()
    },
  }
}

export type OrderImport = ReturnType<typeof createOrderImport>
