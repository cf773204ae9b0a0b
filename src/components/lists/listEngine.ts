import { createState } from '@/base/listeners'
import { createSessionCheck, sessionMemberId } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import { invalidateCache } from '@/services/requestCache'

import { listCacheKey, readListCache, removeListCache, storeListCache } from './listCache'

export interface PageQuery {
  /** From 1. */
  pageNum: number
  hasNextPage: true
  pageSize: number
  [filter: string]: any
}

export interface PageReply<Row> {
  /** Without it the page counts as failed. */
  data?: {
    list?: Row[]
    /** `Infinity` if more rows may follow after an empty page. */
    total?: number | string
  } | null
  /** Exception or error response. */
  error?: unknown
}

export interface ListOptions<Row> {
  fetchData: (query: PageQuery) => Promise<PageReply<Row>>
  pageSize?: number
  /** Sent with every request. */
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
  /** Increases when another list replaces the current one, for instance with other filters. */
  starts: number
  /** Increases with each change that requires a load; see `follow`. */
  changes: number
}

interface Delivered {
  pageNum: number
  isFinish: boolean
  isFirstRequest: boolean
  /** Id of the member who loaded the rows. */
  owner: string
}

interface Load {
  reset?: boolean
  keepRows?: boolean
  /** Number of pages that the first request loads at once. */
  pages?: number
  extra?: Filters
}

const lastRandomPage = 30
/**
 * Number of consecutive pages without new rows after which a list ends, whatever its total. Feeds may have empty pages
 * in between: each is a search for another interest of the member.
 */
const mostInVain = 10
/** Minimum time in ms between two next pages, however often the end of the list becomes visible. */
const nextPagePause = 300
const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id

function withoutRepeats<Row>(rows: Row[]) {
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
 * Call `follow` after each render, with the `changes` that were rendered. Several changes at once then lead to one
 * load, which uses the latest options. With `atOnce`, reloads and next pages don't wait for the render.
 */
export function createListEngine<Row>(given: ListOptions<Row>, atOnce = false) {
  let options = given
  let filters: Filters = {}
  let isFirstRequest = true
  /** The last page received of the current rows. After an error the list returns to it. */
  let delivered: Delivered | undefined
  let latest: Load = {}
  /** Increases when responses in flight become stale. */
  let round = 0
  let followed = 0
  let lastNextPage = -Infinity
  let laterPage: ReturnType<typeof setTimeout> | undefined

  const pageSize = () => options.pageSize ?? 20
  const startPage = () => (options.randomPageNo ? 1 + Math.floor(Math.random() * lastRandomPage) : 1)
  const queryOf = (pageNum: number, extra: Filters = {}): PageQuery => ({
    pageNum,
    hasNextPage: true,
    pageSize: pageSize(),
    ...options.initialParams,
    ...filters,
    ...extra,
  })
  const copyKey = (query: PageQuery) => listCacheKey(query, options.cacheKey)

  const copy = options.enableCache ? readListCache<Row>(copyKey(queryOf(1))) : []
  /** Whether the rows are still the cached ones. */
  let isCopy = copy.length > 0

  const { state, patch, get, subscribe } = createState<ListState<Row>>({
    items: copy,
    loading: false,
    isFinish: false,
    pageNum: startPage(),
    failed: false,
    starts: 0,
    changes: 1,
  })

  const isDue = () => followed !== state.changes
  /** Requests a load with the current options. A response in flight becomes stale. */
  const askForLoad = (change: Partial<ListState<Row>> = {}) => {
    round++
    patch({ ...change, changes: state.changes + 1 })
  }

  const restart = () => {
    clearTimeout(laterPage)
    laterPage = undefined
    isFirstRequest = true
    delivered = undefined
    return { pageNum: startPage(), isFinish: false, failed: false }
  }

  const resetList = () => {
    const change = { ...restart(), items: [] }
    isCopy = false
    if (change.pageNum === state.pageNum) patch(change)
    else askForLoad(change)
  }

  async function load(wish: Load = {}): Promise<void> {
    const { reset = false, keepRows = false, pages = 1, extra } = wish
    latest = wish
    followed = state.changes
    if (reset) {
      round++
      const before = delivered
      const keeps = keepRows || (isCopy && Object.keys(filters).length === 0)
      patch({ ...restart(), ...(!keeps && { items: [], starts: state.starts + 1 }) })
      if (keepRows) delivered = before
    }
    if (state.isFinish) return patch({ loading: false })

    const query = queryOf(state.pageNum, extra)
    query.pageSize *= pages
    patch({ loading: true, failed: false, error: undefined })
    return fetchRows(query, wish)
  }

  /** Retries once after an error response if rows are reloaded: the member has usually just changed something. */
  async function fetchPage(query: PageQuery, { keepRows }: Load) {
    const reply = await options.fetchData(query)
    if (!reply || reply.data || !keepRows) return reply
    invalidateCache()
    return options.fetchData(query)
  }

  /** Adds the rows of a page, or of the next page that has new ones. `inVain` is the number of pages skipped so far. */
  async function fetchRows(query: PageQuery, wish: Load, inVain = 0): Promise<void> {
    const { reset = false, pages = 1 } = wish
    const own = round
    const isSameSession = createSessionCheck()
    let reply: PageReply<Row> | undefined
    let error: unknown
    try {
      reply = await fetchPage(query, wish)
      if (!reply) throw new Error('no reply')
    } catch (thrown) {
      // Logs only the message: the error object contains the response.
      console.warn('Get list error:', String(thrown))
      error = thrown
    }
    if (own !== round) return
    // Another member has signed in since the request: load their rows.
    if (!isSameSession()) return load(wish)
    if (!reply) return giveBack(state.items.length === 0, error)
    const page = reply.data
    if (!page) return giveBack(false, reply.error ?? reply)
    const list = Array.isArray(page.list) ? page.list : []
    const rows = options.filterData ? options.filterData(list) : list

    const isFirst = options.enableCache && isFirstRequest
    // A random page may be beyond the end of the feed: then the cached rows stay.
    const replaces = rows.length ? reset || isFirst : reset && !(isFirst && isCopy && options.randomPageNo)
    const joined = replaces ? rows : [...state.items, ...rows]
    const items = options.uniqueIdList === false ? joined : withoutRepeats(joined)
    const isInVain = items.length === (replaces ? 0 : state.items.length)
    const isDrawn = options.randomPageNo && (reset || !delivered) && inVain === 0 && query.pageNum > 1
    const total = Number(page.total ?? NaN)
    // Rows that moved between two requests come twice and are dropped, so their number may never reach the total.
    const isLast = total !== Infinity && (list.length === 0 || !(query.pageNum * query.pageSize < total))
    const isFinish = items.length >= total || (isInVain && (isLast || inVain + 1 >= mostInVain))
    if (isInVain && (isDrawn || !isFinish)) {
      return fetchRows({ ...query, pageNum: isDrawn ? 1 : query.pageNum + 1 }, wish, inVain + 1)
    }
    if (isFirst && items.length > 0) {
      storeListCache(copyKey(query), items)
      isFirstRequest = false
    }
    isCopy = false
    const pageNum = query.pageNum * pages
    delivered = { pageNum, isFinish, isFirstRequest, owner: sessionMemberId() }
    patch({ items, isFinish, pageNum, loading: false })
    options.onDataLoaded?.(items)
  }

  /** Returns to the last page received, so that the next attempt requests the failed page again. */
  function giveBack(isFinish: boolean, error: unknown) {
    if (delivered) isFirstRequest = delivered.isFirstRequest
    patch({
      pageNum: delivered?.pageNum ?? state.pageNum,
      isFinish: delivered?.isFinish ?? isFinish,
      loading: false,
      failed: true,
      error,
    })
  }

  const loadPage = () => load({ reset: state.pageNum === 1 })

  function askForNextPage() {
    if (state.loading || isDue()) return
    const pause = timeLeft(nextPagePause, lastNextPage)
    if (pause > 0) {
      laterPage ??= setTimeout(() => {
        laterPage = undefined
        if (!state.isFinish) askForNextPage()
      }, pause)
      return
    }
    lastNextPage = Date.now()
    const pageNum = delivered ? state.pageNum + 1 : state.pageNum
    if (!atOnce) return askForLoad({ pageNum })
    patch({ pageNum })
    void loadPage()
  }

  return {
    get,
    subscribe,
    setOptions(next: ListOptions<Row>) {
      const before = pageSize()
      options = next
      if (pageSize() !== before) askForLoad()
    },
    /** Starts the pending load, unless there has been a change since this render. */
    follow(changes: number) {
      if (changes === state.changes && isDue()) void loadPage()
    },

    /** Loads a page at once, with `force` even during another load. */
    async getListFn(reset = false, force = false, extra: Filters = {}) {
      if (state.loading && !isDue() && !force) return
      await load({ reset: reset || (isDue() && state.pageNum === 1), extra })
    },
    /** Replaces the filters. With `reload` the list starts from its first page. */
    getList(params: Filters = {}, reload = false) {
      filters = params ?? {}
      if (atOnce && reload) return void load({ reset: true })
      delivered = undefined
      askForLoad(reload ? restart() : {})
    },
    setParamsData(next: Filters | ((filters: Filters) => Filters)) {
      filters = (typeof next === 'function' ? next(filters) : next) ?? {}
      delivered = undefined
      askForLoad()
    },
    getNextPageList() {
      if (!state.isFinish) askForNextPage()
    },
    getNextPageListFn: askForNextPage,
    resetList,
    /**
     * Reloads the list while its current rows stay visible. With `rows`, loads that many, so that the member keeps
     * their scroll position.
     */
    refresh: ({ rows = 0 } = {}) =>
      load({ reset: true, keepRows: true, pages: Math.max(1, Math.ceil(rows / pageSize())) }),
    /** Retries the latest load. If another member has signed in since, loads their list from the start. */
    retry() {
      if (delivered?.owner === sessionMemberId() && !latest.reset) askForNextPage()
      else void load({ ...latest, reset: true, keepRows: true })
    },
    clearCache() {
      if (options.enableCache) removeListCache(copyKey(queryOf(1)))
    },
  }
}

export type ListEngine<Row> = ReturnType<typeof createListEngine<Row>>
