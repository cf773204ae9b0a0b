import { $on } from '@/base/events'
import { timeLeft } from '@/base/timeLeft'
import { currentLanguage } from '@/i18n/language'

import type { CacheTag } from './cacheTags'
import type { ApiResponse } from './response'

export interface CacheFetchOptions {
  /** The cache tag. */
  dataCacheKey?: CacheTag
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
const invalidators: ((tags?: CacheTag[]) => void)[] = []

/** Removes cached responses after a write. Without tags, removes all responses of the member. */
export function invalidateCache(tags?: CacheTag[]) {
  for (const invalidate of invalidators) invalidate(tags)
}

// Cached responses belong to the member who requested them.
$on('session-changed', () => invalidateCache())

/**
 * Sends equal requests once: within 3 s, a second request gets the same response, even if it is still in flight. The
 * cache is in memory only.
 */
export function createRequestCache(backend: { get: Send; post: Send }, now: () => number = Date.now) {
  const entriesByTag = new Map<CacheTag, Map<string, Entry>>()
  // Cache tags used with `isFore`: their responses are public data, which is kept until the app is closed.
  const permanentTags = new Set<CacheTag>()

  invalidators.push((tags) => {
    for (const tag of tags ?? [...entriesByTag.keys()].filter((key) => !permanentTags.has(key)))
      entriesByTag.delete(tag)
  })

  function fetchThrough(
    { method = 'post', url = '', data = {}, headers, options }: CachedRequest,
    {
      dataCacheKey: tag = 'queryDealerShop',
      isFore = false,
      reload = false,
      onSureToReloading,
    }: CacheFetchOptions,
    entryKey: string,
  ): Promise<ApiResponse> {
    const entries = entriesByTag.get(tag) ?? new Map<string, Entry>()
    entriesByTag.set(tag, entries)
    if (isFore) permanentTags.add(tag)
    // The language is part of the key, since back ends translate names by the language of the request.
    const key = `${currentLanguage()} ${entryKey}`
    const isFresh = ({ receivedAt, succeeded }: Entry) =>
      receivedAt === undefined || (isFore && succeeded) || timeLeft(reuseMs, receivedAt, now()) > 0
    // Removes expired entries, which would pile up: every page of every list adds an entry.
    for (const [old, entry] of entries) if (!isFresh(entry)) entries.delete(old)
    const known = entries.get(key)
    if (known && !reload) return known.reply
    if (reload) onSureToReloading?.(false)
    const entry: Entry = { reply: backend[method](url, data, { headers, ...options }) }
    entries.set(key, entry)
    entry.reply.then(
      (reply) => {
        entry.receivedAt = now()
        entry.succeeded = Boolean(reply?.success ?? reply?.data)
      },
      () => {
        if (entries.get(key) === entry) entries.delete(key)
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
