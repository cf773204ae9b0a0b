import { createState } from '@/base/listeners'
import type { WebViewMessage } from '@/components/webview/webViewMessage'

import type { ImportRules } from './rules/imports'

export interface PageImportState<Entry> {
  /** Whether the marketplace site is visible, for the sign-in. Otherwise the list covers it. */
  isPageShown: boolean
  /** Whether the site has posted a list, even an empty one. */
  isRead: boolean
  entries: Entry[]
  /** Keys of selected entries, including those that a refresh has removed from the list. */
  selected: ReadonlySet<string>
  /** Keys of imported entries, which can't be imported again. */
  taken: ReadonlySet<string>
  isLoadingMore: boolean
  hasMore: boolean
  /** With `readsAll`: whether more entries are loading. */
  isReadingAll: boolean
}

/** Returns the listed entries that are available and not imported yet. */
export const selectableOf = <Entry>(
  { keyOf, canSelect = () => true }: Pick<ImportRules<Entry, unknown>, 'keyOf' | 'canSelect'>,
  { entries, taken }: PageImportState<Entry>,
) => entries.filter((entry) => canSelect(entry) && !taken.has(keyOf(entry)))

interface Surroundings<Entry> {
  /** Runs a script in the marketplace site. */
  run: (script: string) => void
  askForDetail: (key: string, entry?: Entry) => void
  tellLostToken: () => void
  /** Whether the site still shows the member's entries. */
  isAtEntries: () => boolean
}

/** The injected script may be missing, for example while the member signs in. */
const call = (operation: string) =>
  `(function () { if (window.__orders && window.__orders.${operation}) window.__orders.${operation}() })();\ntrue;`

const settleTime = 1000
const longestWait = 10_000

/**
 * Collects the entries (orders or cart lines) that a marketplace site posts, and converts the selected ones to records.
 */
export function createPageImport<Entry, Taken>(
  rules: ImportRules<Entry, Taken>,
  surroundings: Surroundings<Entry>,
) {
  const details = new Map<string, { isKnown: boolean; content: unknown }>()
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let waiting: ReturnType<typeof setTimeout> | undefined
  let readingTimeout: ReturnType<typeof setTimeout> | undefined
  /** Whether the member has selected all entries, including those that load later. */
  let wantsAll = false
  /** Number of entries in the last message, including duplicates. */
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
    // Scrolling may load nothing: the member must be able to try again.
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

  /** Shows the site without the former entries: another member may sign in next. */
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

  /** Adds new entries. Those that are listed already stay unchanged. */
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
      // If this list is the response to `loadMore`, don't load the next one.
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
      // More entries after the end of a list belong to another list of the site.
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

    /** The site posts its known entries again, then loads more. */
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

    /** Sets the keys of all imported entries. */
    setTaken(keys: string[]) {
      const left = [...state.selected].filter((key) => !keys.includes(key))
      change({ selected: new Set(left), taken: new Set(keys) })
    },

    /** Returns the records of the selected entries that are listed. */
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
