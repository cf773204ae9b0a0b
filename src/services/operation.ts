import { parseFlags } from '@/base/json'
import { appType, getShopId } from '@/config/site'

import type { CacheTag } from './cacheTags'
import type { ApiResponse } from './response'
import { createRequestCache, invalidateCache, type CacheFetchOptions } from './requestCache'
import { transferKeysConfigToSetMap } from './translation'

type Send = (address: string, data?: unknown, settings?: any) => Promise<ApiResponse>

/**
 * Moves the filters of a paged query out of `param`, and converts `pageNo`, counted from 0, to `pageNum`, counted from
 * 1.
 */
export function pageFrom1(input?: any): Record<string, unknown> {
  if (!input?.param) return input ?? {}
  const { pageNo, ...filters } = input.param
  return pageNo === undefined ? filters : { ...filters, pageNum: Number(pageNo) + 1 }
}

const bodies = {
  /** Adds the shop's id as `dealerShopId`. */
  shop: (input?: object) => ({ ...input, dealerShopId: getShopId() }),
  /** Adds the type of this client as `appType`. */
  type: (input?: object) => ({ ...input, appType }),
  /** Shows no toast for error responses: the caller shows them. */
  quiet: (input?: any) => ({ ...input, param: { ...input?.param, hideToastTip: true } }),
  pageFrom1,
}

/** Options of an operation besides method and path. */
export interface Row<Body, Data = any> {
  /** Whether the request only reads: it is retried after a lost connection. */
  read?: boolean
  /** Whether the token in the response starts a new session. */
  signsIn?: boolean
  /** Converts the argument to the request body: one of `bodies`, or a function. */
  body?: keyof typeof bodies | ((input: Body | undefined) => unknown)
  headers?: () => Record<string, string>
  baseURL?: () => string
  /** Cache tag of the responses. The cache has one entry per request body. */
  cache?: CacheTag
  /**
   * Cache tag of the response. The cache has a single entry, whatever the body. With `keep`, a successful response
   * never expires.
   */
  singleCache?: CacheTag
  keep?: boolean
  /**
   * Flag fields of `data` to convert to booleans, since back ends write flags in several ways. For the rows of a list,
   * use `parseFlag`.
   */
  flags?: (keyof Data)[]
  /** Fills in missing fields before the texts are translated. */
  complete?: (reply: ApiResponse) => ApiResponse<Data>
  /** Paths of the fields to translate. Set `systemText` to 1 for the back end's own vocabulary. */
  translate?: string[][]
  systemText?: 0 | 1
  /** The only texts to translate. Other texts stay unchanged. */
  translateOnly?: string[]
  /** Cache tags that this write invalidates. */
  stale?: CacheTag[]
}

export interface RequestOptions extends Omit<CacheFetchOptions, 'dataCacheKey' | 'isFore'> {
  headers?: Record<string, string>
  baseURL?: string
  /** Called before a sign-in takes effect. Return `false` to cancel the sign-in. */
  confirmSession?: (reply: ApiResponse) => Promise<boolean>
  /** Whether to skip the translations. A caller that shows the texts then loads the translations itself. */
  untranslated?: boolean
  /** Whether to show no toast for errors, because the caller shows them. */
  quiet?: boolean
}

export type Operation<Body, Data> = (input?: Body, settings?: RequestOptions) => Promise<ApiResponse<Data>>

function bodyOf<Body>(input: Body | undefined, body: Row<Body>['body']) {
  if (!body) return input ?? {}
  return typeof body === 'function' ? body(input) : bodies[body](input as object)
}

/** Returns `get` and `post`, which define the operations of a back end. */
export function createOperations(backend: { get: Send; post: Send }) {
  const cache = createRequestCache(backend)

  const operations =
    (method: 'get' | 'post') =>
    <Body = any, Data = any>(
      path: string | ((input: Body | undefined) => string),
      row: Row<Body, Data> = {},
    ): Operation<Body, Data> =>
    async (
      input,
      {
        reload,
        onSureToReloading,
        headers,
        baseURL = row.baseURL?.(),
        untranslated,
        quiet,
        confirmSession,
      } = {},
    ) => {
      const address = typeof path === 'function' ? path(input) : path
      const url = address.endsWith('?d=') ? address + Date.now() : address
      const data = bodyOf(input, row.body)
      const settings = {
        read: row.read ?? method === 'get',
        ...(row.signsIn && { signsIn: true, confirmSession }),
        headers: { ...row.headers?.(), ...headers },
        ...(baseURL && { baseURL }),
        ...(quiet && { quiet }),
      }
      const tag = row.cache ?? row.singleCache
      const fetchThroughCache = row.cache ? cache.initMultipleCacheWillFetch : cache.initSingleCacheWillFetch
      try {
        const response = await (tag
          ? fetchThroughCache(
              { method, url, data, options: settings },
              { dataCacheKey: tag, isFore: row.keep, reload, onSureToReloading },
            )
          : backend[method](url, data, settings))
        const completed = row.complete ? row.complete(response) : response
        const reply =
          row.flags && completed.data
            ? { ...completed, data: parseFlags(completed.data, row.flags) }
            : completed
        if (!row.translate || untranslated) return reply
        // The message of a successful response is never shown.
        const isRead = ([field]: string[]) => field !== 'msg' || !reply.success
        return await transferKeysConfigToSetMap(
          {
            transferKeysConfig: row.translate.filter(isRead),
            isSystemText: row.systemText,
            filterData:
              row.translateOnly && Object.fromEntries(row.translateOnly.map((text) => [text, true])),
          },
          reply,
        )
      } finally {
        // Also invalidates after an error: the write may have taken effect although its response was lost.
        if (row.stale) invalidateCache(row.stale)
      }
    }

  return { get: operations('get'), post: operations('post') }
}
