import { createState } from '@/base/listeners'
import { createSessionCheck, sessionMemberId } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import type { RequestOptions } from '@/services/operation'
import { retryOnce } from '@/services/retryOnce'

import { listCacheKey, readListCache, removeListCache, storeListCache } from './listCache'

export interface PageQuery {
  /** Page number, from 1. */
  pageNum: number
  hasNextPage: true
  pageSize: number
  [filter: string]: any
}

export interface PageReply<Row> {
  /** Missing if the page failed to load. */
  data?: {
    list?: Row[]
    /** Number of rows on all pages. `Infinity` if more rows may follow after an empty page. */
    total?: number | string
  } | null
  /** Exception or error response. */
  error?: unknown
}

export interface ListOptions<Row> {
  /** Loads a page. Pass on the `options`: they hide the error toast of a first attempt that is retried. */
  fetchData: (query: PageQuery, options: RequestOptions) => Promise<PageReply<Row>>
  /** Whether `fetchData` itself retries failed requests. */
  hasOwnRetry?: boolean
  pageSize?: number
  /** Fields that are sent with every request. */
  initialParams?: object
  filterData?: (rows: Row[]) => Row[]
  /** Called with all rows after each page. */
  onDataLoaded?: (rows: Row[]) => void
  uniqueIdList?: boolean
  /** Starts at a random page from 1 to 30, also after every reset. */
  randomPageNo?: boolean
  /** Stores the first page, and shows it next time until the new one is loaded. */
  enableCache?: boolean
  cacheKey?: string
}

export type Filters = Record<string, any>

export interface ListState<Row> {
  items: Row[]
  loading: boolean
  isFinish: boolean
  pageNum: number
  /** Whether the latest page failed to load; `error` is the reason. */
  failed: boolean
  error?: unknown
  /** Whether the rows are from before a reload that failed. */
  isOutdated: boolean
  /** Increases when another list replaces the current one, for instance with other filters. */
  starts: number
  /** Increases with each change that requires a load; see `onRender`. */
  changes: number
}

interface ReceivedPage {
  pageNum: number
  isFinish: boolean
  isFirstRequest: boolean
  /** Id of the member who loaded the rows. */
  memberId: string
}

interface LoadRequest {
  reset?: boolean
  keepRows?: boolean
  /** Number of pages that the first request loads at once. */
  pages?: number
  extra?: Filters
}

const maxRandomPage = 30
/**
 * Number of consecutive pages without new rows after which a list ends, whatever its total. Feeds may have empty pages
 * in between: each is a search for another interest of the member.
 */
const maxEmptyPages = 10
/** Minimum time in ms between the requests for two pages, however often the end of the list becomes visible. */
const nextPageIntervalMs = 300
const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id

function withoutDuplicates<Row>(rows: Row[]) {
  const seen = new Set<unknown>()
  return rows.filter((row) => {
    const id = idOf(row)
    if (!id) return true
    if (seen.has(id)) return false
    seen.add(id)
    return true
  })
}

/**
 * Pages through a list of a back end: holds rows, page and filters, and decides what to load when. The latest request
 * wins: after a reload or new filters, earlier responses are dropped.
 *
 * Call `onRender` after each render, with the `changes` that were rendered. Several changes at once then lead to one
 * load, which uses the latest options. With `atOnce`, reloads and next pages don't wait for the render.
 */
export function createListEngine<Row>(initialOptions: ListOptions<Row>, atOnce = false) {
  let options = initialOptions
  let filters: Filters = {}
  let isFirstRequest = true
  /** Latest page that has been received. After an error the list returns to this page. */
  let lastPage: ReceivedPage | undefined
  let latestRequest: LoadRequest = {}
  /** Increases when responses in flight become stale. */
  let round = 0
  let loadedChanges = 0
  let lastNextPage = -Infinity
  let nextPageTimer: ReturnType<typeof setTimeout> | undefined

  const pageSize = () => options.pageSize ?? 20
  const startPage = () => (options.randomPageNo ? 1 + Math.floor(Math.random() * maxRandomPage) : 1)
  const queryOf = (pageNum: number, extra: Filters = {}): PageQuery => ({
    pageNum,
    hasNextPage: true,
    pageSize: pageSize(),
    ...options.initialParams,
    ...filters,
    ...extra,
  })
  const cacheKeyOf = (query: PageQuery) => listCacheKey(query, options.cacheKey)

  const cachedRows = options.enableCache ? readListCache<Row>(cacheKeyOf(queryOf(1))) : []
  /** Whether the rows are still the cached ones. */
  let isShowingCache = cachedRows.length > 0

  const { state, patch, get, subscribe } = createState<ListState<Row>>({
    items: cachedRows,
    loading: false,
    isFinish: false,
    pageNum: startPage(),
    failed: false,
    isOutdated: false,
    starts: 0,
    changes: 1,
  })

  const isLoadDue = () => loadedChanges !== state.changes
  /** Requests a load with the current options. A response in flight becomes stale. */
  const requestLoad = (change: Partial<ListState<Row>> = {}) => {
    round++
    patch({ ...change, changes: state.changes + 1 })
  }

  const restart = () => {
    clearTimeout(nextPageTimer)
    nextPageTimer = undefined
    isFirstRequest = true
    lastPage = undefined
    return { pageNum: startPage(), isFinish: false, failed: false }
  }

  const resetList = () => {
    const change = { ...restart(), items: [], isOutdated: false }
    isShowingCache = false
    if (change.pageNum === state.pageNum) patch(change)
    else requestLoad(change)
  }

  async function load(request: LoadRequest = {}): Promise<void> {
    const { reset = false, keepRows = false, pages = 1, extra } = request
    // A retry reloads outdated rows, even if a later page has been loaded since.
    if (reset || !state.isOutdated) latestRequest = request
    loadedChanges = state.changes
    if (reset) {
      round++
      const before = lastPage
      const keepsItems = keepRows || (isShowingCache && Object.keys(filters).length === 0)
      patch({ ...restart(), ...(!keepsItems && { items: [], isOutdated: false, starts: state.starts + 1 }) })
      if (keepRows) lastPage = before
    }
    if (state.isFinish) return patch({ loading: false })

    const query = queryOf(state.pageNum, extra)
    query.pageSize *= pages
    patch({ loading: true, failed: false, error: undefined })
    return fetchRows(query, request)
  }

  /**
   * Loads a page. Retries the reload of a list once: the member has usually just changed a record, and must not see its
   * former state.
   */
  async function fetchPage(query: PageQuery, { keepRows }: LoadRequest): Promise<PageReply<Row> | undefined> {
    if (!keepRows || options.hasOwnRetry) return options.fetchData(query, {})
    return retryOnce(async (requestOptions) => {
      const reply = await options.fetchData(query, requestOptions)
      return reply && { ...reply, success: Boolean(reply.data) }
    })
  }

  /** Adds the rows of a page, or of the next page that has new ones. `emptyPages` is the number of pages skipped so far. */
  async function fetchRows(query: PageQuery, request: LoadRequest, emptyPages = 0): Promise<void> {
    const { reset = false, pages = 1 } = request
    const requestRound = round
    const isSameSession = createSessionCheck()
    let reply: PageReply<Row> | undefined
    let error: unknown
    try {
      reply = await fetchPage(query, request)
      if (!reply) throw new Error('No response')
    } catch (thrown) {
      // Logs only the message: the error object contains the response.
      console.warn('Get list error:', String(thrown))
      error = thrown
    }
    if (requestRound !== round) return
    // Another member has signed in since the request: load their rows.
    if (!isSameSession()) return load(request)
    if (!reply) return handleError(state.items.length === 0, error)
    const page = reply.data
    if (!page) return handleError(false, reply.error ?? reply)
    const list = Array.isArray(page.list) ? page.list : []
    const rows = options.filterData ? options.filterData(list) : list

    const isFirst = options.enableCache && isFirstRequest
    // A random page may be beyond the end of the feed: then the cached rows stay.
    const replaces = rows.length
      ? reset || isFirst
      : reset && !(isFirst && isShowingCache && options.randomPageNo)
    const joined = replaces ? rows : [...state.items, ...rows]
    const items = options.uniqueIdList === false ? joined : withoutDuplicates(joined)
    const isEmptyPage = items.length === (replaces ? 0 : state.items.length)
    const isRandomPage = options.randomPageNo && (reset || !lastPage) && emptyPages === 0 && query.pageNum > 1
    const total = Number(page.total ?? NaN)
    // Duplicates are dropped if rows move between two requests, so the number of rows may never reach the total.
    const isLast = total !== Infinity && (list.length === 0 || !(query.pageNum * query.pageSize < total))
    const isFinish = items.length >= total || (isEmptyPage && (isLast || emptyPages + 1 >= maxEmptyPages))
    if (isEmptyPage && (isRandomPage || !isFinish)) {
      return fetchRows({ ...query, pageNum: isRandomPage ? 1 : query.pageNum + 1 }, request, emptyPages + 1)
    }
    if (isFirst && items.length > 0) {
      storeListCache(cacheKeyOf(query), items)
      isFirstRequest = false
    }
    isShowingCache = false
    const pageNum = query.pageNum * pages
    lastPage = { pageNum, isFinish, isFirstRequest, memberId: sessionMemberId() }
    patch({ items, isFinish, pageNum, loading: false, ...(reset && { isOutdated: false }) })
    options.onDataLoaded?.(items)
  }

  /** Returns to the last page received, so that the next attempt requests the failed page again. */
  function handleError(isFinish: boolean, error: unknown) {
    if (lastPage) isFirstRequest = lastPage.isFirstRequest
    patch({
      pageNum: lastPage?.pageNum ?? state.pageNum,
      isFinish: lastPage?.isFinish ?? isFinish,
      loading: false,
      failed: true,
      error,
      isOutdated: state.isOutdated || Boolean(latestRequest.reset && !isShowingCache && state.items.length),
    })
  }

  const loadPage = () => load({ reset: state.pageNum === 1 })

  function requestNextPage() {
    if (state.loading || isLoadDue()) return
    const pause = timeLeft(nextPageIntervalMs, lastNextPage)
    if (pause > 0) {
      nextPageTimer ??= setTimeout(() => {
        nextPageTimer = undefined
        if (!state.isFinish) requestNextPage()
      }, pause)
      return
    }
    lastNextPage = Date.now()
    const pageNum = lastPage ? state.pageNum + 1 : state.pageNum
    if (!atOnce) return requestLoad({ pageNum })
    patch({ pageNum })
    void loadPage()
  }

  return {
    get,
    subscribe,
    setOptions(next: ListOptions<Row>) {
      const before = pageSize()
      options = next
      if (pageSize() !== before) requestLoad()
    },
    /** Starts the pending load, unless there has been a change since this render. */
    onRender(changes: number) {
      if (changes === state.changes && isLoadDue()) void loadPage()
    },

    /** Loads a page at once, with `force` even during another load. */
    async getListFn(reset = false, force = false, extra: Filters = {}) {
      if (state.loading && !isLoadDue() && !force) return
      await load({ reset: reset || (isLoadDue() && state.pageNum === 1), extra })
    },
    /** Replaces the filters. With `reload` the list starts from its first page. */
    getList(params: Filters = {}, reload = false) {
      filters = params ?? {}
      if (atOnce && reload) return void load({ reset: true })
      lastPage = undefined
      requestLoad(reload ? restart() : {})
    },
    setParamsData(next: Filters | ((filters: Filters) => Filters)) {
      filters = (typeof next === 'function' ? next(filters) : next) ?? {}
      lastPage = undefined
      requestLoad()
    },
    getNextPageList() {
      if (!state.isFinish) requestNextPage()
    },
    getNextPageListFn: requestNextPage,
    resetList,
    /**
     * Reloads the list while its current rows stay visible. With `rows`, loads that many, so that the member keeps
     * their scroll position; with `allPages`, as many pages as have been loaded.
     */
    refresh: ({ rows = 0, allPages = false } = {}) =>
      load({
        reset: true,
        keepRows: true,
        pages: allPages ? lastPage?.pageNum : Math.max(1, Math.ceil(rows / pageSize())),
      }),
    /** Retries the latest load. If another member has signed in since, loads their list from the start. */
    retry() {
      const isSameMember = lastPage?.memberId === sessionMemberId()
      if (isSameMember && !latestRequest.reset) return requestNextPage()
      // Outdated rows are all replaced, so that the member keeps their scroll position.
      const pages = isSameMember && state.isOutdated ? lastPage?.pageNum : latestRequest.pages
      void load({ ...latestRequest, reset: true, keepRows: true, pages })
    },
    clearCache() {
      if (options.enableCache) removeListCache(cacheKeyOf(queryOf(1)))
    },
  }
}

export type ListEngine<Row> = ReturnType<typeof createListEngine<Row>>
