import { parseFlags } from '@/base/json'
import { appType, getShopId } from '@/config/site'

import type { CachedAnswer } from './cacheTags'
import type { ApiResponse } from './response'
import { createRequestCache, invalidateCache, type CacheFetchOptions } from './requestCache'
import { transferKeysConfigToSetMap } from './translation'

type Send = (address: string, data?: unknown, settings?: any) => Promise<ApiResponse>

/** The filters of a paged query without their `param`, the page counted from 1 as `pageNum`. */
export function pageFrom1(given?: any): Record<string, unknown> {
  if (!given?.param) return given ?? {}
  const { pageNo, ...filters } = given.param
  return pageNo === undefined ? filters : { ...filters, pageNum: Number(pageNo) + 1 }
}

const bodies = {
  /** With the shop's id as `dealerShopId`. */
  shop: (given?: object) => ({ ...given, dealerShopId: getShopId() }),
  /** With the type of this client as `appType`. */
  type: (given?: object) => ({ ...given, appType }),
  /** A refusal shows no toast: the caller reports it. */
  quiet: (given?: any) => ({ ...given, param: { ...given?.param, hideToastTip: true } }),
  pageFrom1,
}

/** What an operation does beside sending its argument to its path. */
export interface Row<Body, Data = any> {
  /** Changes nothing on the server: sent again after a lost connection. */
  read?: boolean
  /** The token in its answer opens a session of the member who signs in. */
  signsIn?: boolean
  /** A usual change of the argument by its name (see `bodies`), or a function that builds the body. */
  body?: keyof typeof bodies | ((given: Body | undefined) => unknown)
  headers?: () => Record<string, string>
  baseURL?: () => string
  /** Bucket of the request cache with one entry for each body. */
  cache?: CachedAnswer
  /** Bucket with one entry, whatever the body; `keep` reuses a good answer for the whole run. */
  singleCache?: CachedAnswer
  keep?: boolean
  /**
   * Fields that say yes or no, which back ends write in several ways: they come out as true or false. For data that are
   * one record; rows of a list are read with `parseFlag`.
   */
  flags?: (keyof Data)[]
  /** Completes a reply before its texts are translated. */
  complete?: (reply: ApiResponse) => ApiResponse<Data>
  /** Reply fields to translate, and whether they are the back end's own vocabulary. */
  translate?: string[][]
  systemText?: 0 | 1
  /** The only texts that are worth a translation. */
  translateOnly?: string[]
  /** Buckets whose answers this write makes stale. */
  stale?: CachedAnswer[]
}

export interface RequestOptions extends Omit<CacheFetchOptions, 'dataCacheKey' | 'isFore'> {
  headers?: Record<string, string>
  baseURL?: string
  /** Asked before the answer of a sign-in counts. */
  mayStart?: (reply: ApiResponse) => Promise<boolean>
  /** Does not wait for translations: whoever shows the texts asks for them. */
  untranslated?: boolean
  /** No toast of a refusal or a failure: the caller tells the member. */
  quiet?: boolean
}

export type Operation<Body, Data> = (given?: Body, settings?: RequestOptions) => Promise<ApiResponse<Data>>

function bodyOf<Body>(given: Body | undefined, body: Row<Body>['body']) {
  if (!body) return given ?? {}
  return typeof body === 'function' ? body(given) : bodies[body](given as object)
}

/** The helpers with which the tables of a back end are written, a row an operation. */
export function createOperations(backend: { get: Send; post: Send }) {
  const cache = createRequestCache(backend)

  const operations =
    (method: 'get' | 'post') =>
    <Body = any, Data = any>(
      path: string | ((given: Body | undefined) => string),
      row: Row<Body, Data> = {},
    ): Operation<Body, Data> =>
    async (
      given,
      { reload, onSureToReloading, headers, baseURL = row.baseURL?.(), untranslated, quiet, mayStart } = {},
    ) => {
      const address = typeof path === 'function' ? path(given) : path
      const url = address.endsWith('?d=') ? address + Date.now() : address
      const data = bodyOf(given, row.body)
      const settings = {
        read: row.read ?? method === 'get',
        ...(row.signsIn && { signsIn: true, mayStart }),
        headers: { ...row.headers?.(), ...headers },
        ...(baseURL && { baseURL }),
        ...(quiet && { quiet }),
      }
      const bucket = row.cache ?? row.singleCache
      const fetchThroughCache = row.cache ? cache.initMultipleCacheWillFetch : cache.initSingleCacheWillFetch
      try {
        const answer = await (bucket
          ? fetchThroughCache(
              { method, url, data, options: settings },
              { dataCacheKey: bucket, isFore: row.keep, reload, onSureToReloading },
            )
          : backend[method](url, data, settings))
        const whole = row.complete ? row.complete(answer) : answer
        const reply = row.flags && whole.data ? { ...whole, data: parseFlags(whole.data, row.flags) } : whole
        if (!row.translate || untranslated) return reply
        // The message of a success is shown nowhere.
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
        // Also after a failure: a write whose reply was lost may have taken effect.
        if (row.stale) invalidateCache(row.stale)
      }
    }

  return { get: operations('get'), post: operations('post') }
}
