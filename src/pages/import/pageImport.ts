import { createState } from '@/base/listeners'
import type { WebViewMessage } from '@/components/webview/webViewMessage'

import type { ImportRules } from './rules/imports'

export interface PageImportState<Entry> {
  /** The marketplace's page, where the member signs in; else the list of its entries covers it. */
  isPageShown: boolean
  /** The page has said what there is, be it nothing. */
  isRead: boolean
  entries: Entry[]
  /** Keys of entries, also of those that a refresh has taken off the list. */
  selected: ReadonlySet<string>
  /** What has been taken along: it is not taken twice. */
  taken: ReadonlySet<string>
  isLoadingMore: boolean
  hasMore: boolean
  /** With `readsAll`: whether the list is still being completed. */
  isReadingAll: boolean
}

/** The listed entries that can be taken along. */
export const selectableOf = <Entry>(
  { keyOf, canSelect = () => true }: Pick<ImportRules<Entry, unknown>, 'keyOf' | 'canSelect'>,
  { entries, taken }: PageImportState<Entry>,
) => entries.filter((entry) => canSelect(entry) && !taken.has(keyOf(entry)))

interface Surroundings<Entry> {
  /** Runs a script in the page. */
  run: (script: string) => void
  askForDetail: (key: string, entry?: Entry) => void
  tellLostToken: () => void
  /** Whether the page is still where the member's entries are. */
  isAtEntries: () => boolean
}

/** The page's script may not be there, for instance while the member signs in. */
const call = (operation: string) =>
  `(function () { if (window.__orders && window.__orders.${operation}) window.__orders.${operation}() })();\ntrue;`

const settleTime = 1000
const longestWait = 10_000

/** What a marketplace's page hands over, orders or a cart, from the first message to the records that are taken along. */
export function createPageImport<Entry, Taken>(
  rules: ImportRules<Entry, Taken>,
  surroundings: Surroundings<Entry>,
) {
  const details = new Map<string, { isKnown: boolean; content: unknown }>()
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let waiting: ReturnType<typeof setTimeout> | undefined
  let readingTimeout: ReturnType<typeof setTimeout> | undefined
  /** The member has chosen all, also those that are still being read. */
  let wantsAll = false
  /** How many entries the page last had, repeats included. */
  let posted = 0
  const {
    state,
    patch: change,
    get,
    subscribe,
  } = createState<PageImportState<Entry>>({
    isPageShown: true,
    isRead: false,
    entries: [],
    selected: new Set(),
    taken: new Set(),
    isLoadingMore: false,
    hasMore: true,
    isReadingAll: false,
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

  function endReading() {
    clearTimeout(readingTimeout)
    if (state.isReadingAll) change({ isReadingAll: false })
  }
  /** Loads the next entries. If none arrive in time, the member can import those that are listed. */
  function readOn() {
    clearTimeout(readingTimeout)
    readingTimeout = later(endReading, settleTime + longestWait)
    change({ isReadingAll: true })
    later(() => state.isPageShown || loadMore())
  }

  const mayAsk = () => !state.isLoadingMore && state.hasMore
  const loadMore = () => {
    if (mayAsk()) askForMore()
  }

  /** Whoever signs in next must not find the entries of another member. */
  function showPage() {
    wantsAll = false
    endReading()
    change({
      isPageShown: true,
      isRead: false,
      entries: [],
      selected: new Set(),
      hasMore: true,
    })
  }

  /** An entry that is listed stays as it came first. */
  function merge(entries: Entry[]) {
    const known = new Set(state.entries.map(rules.keyOf))
    const added = entries.filter((entry) => {
      const key = rules.keyOf(entry)
      if (!key || known.has(key)) return false
      known.add(key)
      return true
    })
    if (added.length) change({ entries: [...state.entries, ...added], hasMore: true })
    if (wantsAll && rules.readsAll) {
      const chosen = selectableOf(rules, { ...state, entries: added }).map(rules.keyOf)
      change({ selected: new Set([...state.selected, ...chosen]) })
    }
    endWaiting()
    if (added.length && rules.readsAll) readOn()
  }

  function cover(isSignedIn: boolean, entries: Entry[]) {
    if (rules.covers === 'signIn' && isSignedIn) {
      later(() => {
        if (state.entries.length || surroundings.isAtEntries()) change({ isPageShown: false })
      })
    }
    if (rules.covers === 'firstEntry' && entries.length && state.isPageShown) {
      change({ isPageShown: false })
      loadMore()
    }
    if (rules.covers === 'anyList' && (isSignedIn || entries.length)) {
      change({ isPageShown: false })
      // A list that was asked for does not ask for the next one.
      if (mayAsk()) later(askForMore)
    }
  }

  return {
    subscribe,
    get,
    loadMore,
    showPage,

    hear(message: WebViewMessage) {
      const { needsPage, isSignedIn = false, entries, isEnd, hasLostToken, detail } = rules.read(message)
      if (needsPage) showPage()
      else if (needsPage === false) change({ isPageShown: false })
      // Entries that come after an end show that it was the end of another list.
      if (entries && entries.length !== posted) change({ hasMore: true })
      posted = entries?.length ?? posted
      cover(isSignedIn, entries ?? [])
      if (entries) merge(entries)
      if (entries && !state.isRead) change({ isRead: true })
      if (isEnd) {
        change({ hasMore: false })
        endWaiting()
        endReading()
      }
      if (detail) details.set(detail.key, detail)
      if (hasLostToken) surroundings.tellLostToken()
    },

    /** The page still has what it read before and posts it again; then it looks for more. */
    refresh() {
      if (surroundings.isAtEntries()) change({ entries: [], hasMore: true })
      else showPage()
      surroundings.run(call('again'))
      if (!state.isPageShown) loadMore()
    },

    toggle(key: string) {
      const selected = new Set(state.selected)
      const isNew = !selected.delete(key)
      if (isNew) selected.add(key)
      change({ selected })
      if (!isNew || !rules.asksForDetail || details.get(key)?.isKnown) return
      surroundings.askForDetail(
        key,
        state.entries.find((entry) => rules.keyOf(entry) === key),
      )
    },
    toggleAll() {
      const keys = selectableOf(rules, state).map(rules.keyOf)
      wantsAll = !keys.every((key) => state.selected.has(key))
      change({ selected: new Set(wantsAll ? keys : []) })
    },
    deselect: () => change({ selected: new Set() }),

    /** These and no others have been taken along. */
    setTaken(keys: string[]) {
      const left = [...state.selected].filter((key) => !keys.includes(key))
      change({ selected: new Set(left), taken: new Set(keys) })
    },

    /** The selected entries that are listed, as they are taken along. */
    records(): Taken[] {
      return state.entries
        .filter((entry) => state.selected.has(rules.keyOf(entry)))
        .flatMap((entry) => {
          const detail = details.get(rules.keyOf(entry))
          return rules.records(entry, detail?.isKnown ? detail.content : undefined)
        })
    },

    end() {
      timers.forEach(clearTimeout)
      timers.clear()
    },
  }
}

export type PageImport<Entry, Taken = unknown> = ReturnType<typeof createPageImport<Entry, Taken>>
