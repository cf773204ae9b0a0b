import { $on } from '@/base/events'
import { timeLeft } from '@/base/timeLeft'
import { currentLanguage } from '@/i18n/language'

import type { CachedAnswer } from './cacheTags'
import type { ApiResponse } from './response'

export interface CacheFetchOptions {
  dataCacheKey?: CachedAnswer
  /** Whether to reuse a successful response, whatever its age. */
  isFore?: boolean
  /** Whether to ignore the cached response. */
  reload?: boolean
  onSureToReloading?: (loading: false) => void
}

interface CachedRequest {
  method?: 'get' | 'post'
  url?: string
  data?: unknown
  headers?: Record<string, string>
  options?: Record<string, unknown>
}

type Send = (address: string, data: unknown, settings: Record<string, unknown>) => Promise<ApiResponse>

interface Entry {
  reply: Promise<ApiResponse>
  receivedAt?: number
  succeeded?: boolean
}

const reuseMs = 3000
const invalidators: ((buckets?: string[]) => void)[] = []

/** Removes cached responses after a write. Without tags, removes all responses of the member. */
export function invalidateCache(buckets?: CachedAnswer[]) {
  for (const invalidate of invalidators) invalidate(buckets)
}

// Cached responses belong to the member who requested them.
$on('session-changed', () => invalidateCache())

/**
 * Sends equal requests once: within 3 s, a second request gets the same response, even if it is still in flight. The
 * cache is in memory only.
 */
export function createRequestCache(backend: { get: Send; post: Send }, now: () => number = Date.now) {
  const buckets = new Map<string, Map<string, Entry>>()
  // Cache tags used with `isFore`: their responses are public data, which is kept until the app is closed.
  const permanentTags = new Set<string>()

  invalidators.push((names) => {
    for (const name of names ?? [...buckets.keys()].filter((key) => !permanentTags.has(key)))
      buckets.delete(name)
  })

  function fetchThrough(
    { method = 'post', url = '', data = {}, headers, options }: CachedRequest,
    {
      dataCacheKey = 'queryDealerShop',
      isFore = false,
      reload = false,
      onSureToReloading,
    }: CacheFetchOptions,
    entryKey: string,
  ): Promise<ApiResponse> {
    const bucket = buckets.get(dataCacheKey) ?? new Map<string, Entry>()
    buckets.set(dataCacheKey, bucket)
    if (isFore) permanentTags.add(dataCacheKey)
    // The language is part of the key, since back ends translate names by the language of the request.
    const key = `${currentLanguage()} ${entryKey}`
    const isFresh = ({ receivedAt, succeeded }: Entry) =>
      receivedAt === undefined || (isFore && succeeded) || timeLeft(reuseMs, receivedAt, now()) > 0
    // Removes expired entries, which would pile up: every page of every list adds an entry.
    for (const [old, entry] of bucket) if (!isFresh(entry)) bucket.delete(old)
    const known = bucket.get(key)
    if (known && !reload) return known.reply
    if (reload) onSureToReloading?.(false)
    const entry: Entry = { reply: backend[method](url, data, { headers, ...options }) }
    bucket.set(key, entry)
    entry.reply.then(
      (reply) => {
        entry.receivedAt = now()
        entry.succeeded = Boolean(reply?.success ?? reply?.data)
      },
      () => {
        if (bucket.get(key) === entry) bucket.delete(key)
      },
    )
    return entry.reply
  }

  return {
    /** Caches one response per tag and request body. */
    initMultipleCacheWillFetch: (request: CachedRequest, options: CacheFetchOptions = {}) =>
      fetchThrough(request, { ...options, isFore: false }, JSON.stringify(request.data ?? {})),
    /** Caches one response per tag, whatever the request body. */
    initSingleCacheWillFetch: (request: CachedRequest, options: CacheFetchOptions = {}) =>
      fetchThrough(request, options, ''),
  }
}
