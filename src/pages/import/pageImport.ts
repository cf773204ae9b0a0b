import { createState } from '@/base/listeners'
import type { WebViewMessage } from '@/components/webview/webViewMessage'

import type { ImportRules } from './rules/imports'

export interface PageImportState<Entry> {
  /** Whether the marketplace site is visible, so that the member can sign in. If not, the list of entries covers it. */
  isSiteVisible: boolean
  /** Whether the site has posted a list, even an empty one. */
  isRead: boolean
  entries: Entry[]
  /** Keys of selected entries, including those that a refresh has removed from the list. */
  selected: ReadonlySet<string>
  /** Keys of imported entries, which can't be imported again. */
  imported: ReadonlySet<string>
  isLoadingMore: boolean
  hasMore: boolean
  /** Whether more entries are loading automatically. Only with `readsAll`. */
  isReadingAll: boolean
}

/** Returns the listed entries that are available and not imported yet. */
export const selectableOf = <Entry>(
  { keyOf, canSelect = () => true }: Pick<ImportRules<Entry, unknown>, 'keyOf' | 'canSelect'>,
  { entries, imported }: PageImportState<Entry>,
) => entries.filter((entry) => canSelect(entry) && !imported.has(keyOf(entry)))

interface SiteCallbacks<Entry> {
  /** Runs a script in the marketplace site. */
  run: (script: string) => void
  loadDetail: (key: string, entry?: Entry) => void
  showTokenError: () => void
  /** Whether the site still shows the member's entries. */
  isAtEntries: () => boolean
}

/** Calls a function of the injected script. The script may be missing, for example while the member signs in. */
const callScript = (operation: string) =>
  `(function () { if (window.__orders && window.__orders.${operation}) window.__orders.${operation}() })();\ntrue;`

const settleMs = 1000
const loadTimeoutMs = 10_000

/**
 * Collects the entries (orders or cart lines) that a marketplace site posts, and converts the selected ones to records.
 */
export function createPageImport<Entry, Output>(
  rules: ImportRules<Entry, Output>,
  site: SiteCallbacks<Entry>,
) {
  const details = new Map<string, { isKnown: boolean; content: unknown }>()
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let loadingTimeout: ReturnType<typeof setTimeout> | undefined
  let readingTimeout: ReturnType<typeof setTimeout> | undefined
  /** Whether the member has selected all entries, including those that load later. */
  let areAllSelected = false
  /** Number of entries in the last message, including duplicates. */
  let postedCount = 0
  const { state, patch, get, subscribe } = createState<PageImportState<Entry>>({
    isSiteVisible: true,
    isRead: false,
    entries: [],
    selected: new Set(),
    imported: new Set(),
    isLoadingMore: false,
    hasMore: true,
    isReadingAll: false,
  })

  function runLater(callback: () => void, delayMs = settleMs) {
    const timer = setTimeout(() => {
      timers.delete(timer)
      callback()
    }, delayMs)
    timers.add(timer)
    return timer
  }

  function endLoadingMore() {
    clearTimeout(loadingTimeout)
    if (state.isLoadingMore) patch({ isLoadingMore: false })
  }
  function startLoadingMore() {
    patch({ isLoadingMore: true })
    site.run(callScript('more'))
    // Scrolling may load nothing: the member must be able to try again.
    clearTimeout(loadingTimeout)
    loadingTimeout = runLater(endLoadingMore, loadTimeoutMs)
  }

  function endReading() {
    clearTimeout(readingTimeout)
    if (state.isReadingAll) patch({ isReadingAll: false })
  }
  /** Loads the next entries. If none arrive in time, the member can import those that are listed. */
  function loadNext() {
    clearTimeout(readingTimeout)
    readingTimeout = runLater(endReading, settleMs + loadTimeoutMs)
    patch({ isReadingAll: true })
    runLater(() => state.isSiteVisible || loadMore())
  }

  const canLoadMore = () => !state.isLoadingMore && state.hasMore
  const loadMore = () => {
    if (canLoadMore()) startLoadingMore()
  }

  /** Shows the marketplace site and removes the listed entries: another member may sign in next. */
  function showSite() {
    areAllSelected = false
    endReading()
    patch({
      isSiteVisible: true,
      isRead: false,
      entries: [],
      selected: new Set(),
      hasMore: true,
    })
  }

  /** Adds new entries to the list. Entries that are listed already stay unchanged. */
  function merge(entries: Entry[]) {
    const known = new Set(state.entries.map(rules.keyOf))
    const added = entries.filter((entry) => {
      const key = rules.keyOf(entry)
      if (!key || known.has(key)) return false
      known.add(key)
      return true
    })
    if (added.length) patch({ entries: [...state.entries, ...added], hasMore: true })
    if (areAllSelected && rules.readsAll) {
      const selected = selectableOf(rules, { ...state, entries: added }).map(rules.keyOf)
      patch({ selected: new Set([...state.selected, ...selected]) })
    }
    endLoadingMore()
    if (added.length && rules.readsAll) loadNext()
  }

  function coverSite(isSignedIn: boolean, entries: Entry[]) {
    if (rules.covers === 'signIn' && isSignedIn) {
      runLater(() => {
        if (state.entries.length || site.isAtEntries()) patch({ isSiteVisible: false })
      })
    }
    if (rules.covers === 'firstEntry' && entries.length && state.isSiteVisible) {
      patch({ isSiteVisible: false })
      loadMore()
    }
    if (rules.covers === 'anyList' && (isSignedIn || entries.length)) {
      patch({ isSiteVisible: false })
      // Loads more entries, unless this list is itself the response to `loadMore`.
      if (canLoadMore()) runLater(startLoadingMore)
    }
  }

  return {
    subscribe,
    get,
    loadMore,
    showSite,

    handleMessage(message: WebViewMessage) {
      const { needsSignIn, isSignedIn = false, entries, isEnd, hasTokenError, detail } = rules.read(message)
      if (needsSignIn) showSite()
      else if (needsSignIn === false) patch({ isSiteVisible: false })
      // If entries follow the end of a list, the site has opened another list, which may have more.
      if (entries && entries.length !== postedCount) patch({ hasMore: true })
      postedCount = entries?.length ?? postedCount
      coverSite(isSignedIn, entries ?? [])
      if (entries) merge(entries)
      if (entries && !state.isRead) patch({ isRead: true })
      if (isEnd) {
        patch({ hasMore: false })
        endLoadingMore()
        endReading()
      }
      if (detail) details.set(detail.key, detail)
      if (hasTokenError) site.showTokenError()
    },

    /** Makes the site post its known entries again, then load more. */
    refresh() {
      if (site.isAtEntries()) patch({ entries: [], hasMore: true })
      else showSite()
      site.run(callScript('again'))
      if (!state.isSiteVisible) loadMore()
    },

    toggle(key: string) {
      const selected = new Set(state.selected)
      const isNew = !selected.delete(key)
      if (isNew) selected.add(key)
      patch({ selected })
      if (!isNew || !rules.loadsDetail || details.get(key)?.isKnown) return
      site.loadDetail(
        key,
        state.entries.find((entry) => rules.keyOf(entry) === key),
      )
    },
    toggleAll() {
      const keys = selectableOf(rules, state).map(rules.keyOf)
      areAllSelected = !keys.every((key) => state.selected.has(key))
      patch({ selected: new Set(areAllSelected ? keys : []) })
    },
    deselect: () => patch({ selected: new Set() }),

    /** Sets the keys of all imported entries. */
    setImported(keys: string[]) {
      const left = [...state.selected].filter((key) => !keys.includes(key))
      patch({ selected: new Set(left), imported: new Set(keys) })
    },

    /** Returns the records of the selected entries that are listed. */
    records(): Output[] {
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

export type PageImport<Entry, Output = unknown> = ReturnType<typeof createPageImport<Entry, Output>>
