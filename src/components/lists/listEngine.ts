import { createState } from '@/base/listeners'
import { createSessionCheck, sessionMemberId } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import { invalidateCache } from '@/services/requestCache'

import { listCacheKey, readListCache, removeListCache, storeListCache } from './listCache'

export interface PageQuery {
  /** Counted from 1. */
  pageNum: number
  hasNextPage: true
  pageSize: number
  [filter: string]: any
}

export interface PageReply<Row> {
  /** Without it the page counts as not delivered. */
  data?: {
    list?: Row[]
    /** `Infinity` where there may be more after a page without rows. */
    total?: number | string
  } | null
  /** Why it was not. */
  error?: unknown
}

export interface ListOptions<Row> {
  fetchData: (query: PageQuery) => Promise<PageReply<Row>>
  pageSize?: number
  /** Filters sent with every query. */
  initialParams?: object
  filterData?: (rows: Row[]) => Row[]
  /** Hears the whole list after each page. */
  onDataLoaded?: (rows: Row[]) => void
  uniqueIdList?: boolean
  /** Starts at a page drawn from 1 to 30, also after every reset. */
  randomPageNo?: boolean
  /** Keeps the first page in storage and shows it at once next time. */
  enableCache?: boolean
  cacheKey?: string
}

export type Filters = Record<string, any>

export interface ListState<Row> {
  items: Row[]
  loading: boolean
  isFinish: boolean
  pageNum: number
  /** The last page asked for did not come; `error` says why. */
  failed: boolean
  error?: unknown
  /** Counts the lists that took the place of another one: other filters, another search. */
  starts: number
  /** Counts the changes that ask for a load; see `follow`. */
  changes: number
}

interface Delivered {
  pageNum: number
  isFinish: boolean
  isFirstRequest: boolean
  /** Whose rows they are. */
  owner: string
}

interface Load {
  reset?: boolean
  keepRows?: boolean
  /** A first page may stand for several: so many of them. */
  pages?: number
  extra?: Filters
}

const lastRandomPage = 30
/** So many pages in a row without anything new are the end, whatever the total: a member has no more interests. */
const mostInVain = 10
/** One next page within this time, however often the end of the list comes into sight. */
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
 * Pages through a list of a back end: keeps rows, page and filters, and decides what is fetched when. The newest
 * wish wins: a reload, new filters or another page size make the answer that is still on its way worthless.
 *
 * Whoever draws the list calls `follow` after each drawing, with the `changes` that it has drawn. That way several
 * changes in one turn give one load, and the load sees what else the screen has changed with them.
 * With `atOnce`, reloads and next pages start without waiting for that.
 */
export function createListEngine<Row>(given: ListOptions<Row>, atOnce = false) {
  let options = given
  let filters: Filters = {}
  let isFirstRequest = true
  /** The last page that came for the rows on screen; after a failure the list stands there again. */
  let delivered: Delivered | undefined
  let latest: Load = {}
  /** A reply of an earlier round is dropped. */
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
  /** Rows of the last visit, until a page replaces them. */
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
  /** Asks for a load with what holds now; one that is running is no longer worth waiting for. */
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

  /** Rows that stay in sight are loaded again because something has changed: one refusal does not count. */
  async function fetchPage(query: PageQuery, { keepRows }: Load) {
    const reply = await options.fetchData(query)
    if (!reply || reply.data || !keepRows) return reply
    invalidateCache()
    return options.fetchData(query)
  }

  /** Takes the rows of a page, or of the next one that has any; `inVain` counts those before it that had none. */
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
      // Only the message: a failed request carries its reply.
      console.warn('Get list error:', String(thrown))
      error = thrown
    }
    if (own !== round) return
    // Rows of somebody who has gone meanwhile are not shown to whoever came after.
    if (!isSameSession()) return load(wish)
    if (!reply) return giveBack(state.items.length === 0, error)
    const page = reply.data
    if (!page) return giveBack(false, reply.error ?? reply)
    const list = Array.isArray(page.list) ? page.list : []
    const rows = options.filterData ? options.filterData(list) : list

    const isFirst = options.enableCache && isFirstRequest
    // Drawn pages may lie beyond the end of their feed: that is no reason to take away what is there.
    const replaces = rows.length ? reset || isFirst : reset && !(isFirst && isCopy && options.randomPageNo)
    const joined = replaces ? rows : [...state.items, ...rows]
    const items = options.uniqueIdList === false ? joined : withoutRepeats(joined)
    const isInVain = items.length === (replaces ? 0 : state.items.length)
    const isDrawn = options.randomPageNo && (reset || !delivered) && inVain === 0 && query.pageNum > 1
    const total = Number(page.total ?? NaN)
    // Rows that have moved on since the last page come twice, so the count may never reach the total.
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

  /** After a page that did not come: the next wish for more asks for the same page again. */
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
    /** Starts the load that is due, unless a newer drawing will come for it. */
    follow(changes: number) {
      if (changes === state.changes && isDue()) void loadPage()
    },

    /** Loads a page at once; `force` also while another load runs. */
    async getListFn(reset = false, force = false, extra: Filters = {}) {
      if (state.loading && !isDue() && !force) return
      await load({ reset: reset || (isDue() && state.pageNum === 1), extra })
    },
    /** Replaces the filters; with `reload` the list starts anew. */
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
     * Loads the list again; what is there stays in sight until then. With `rows`, as many of them as the member had
     * before him, so that he finds his place.
     */
    refresh: ({ rows = 0 } = {}) =>
      load({ reset: true, keepRows: true, pages: Math.max(1, Math.ceil(rows / pageSize())) }),
    /** Tries once more what the last load was to bring. Who has signed in meanwhile gets a list of his own. */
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
