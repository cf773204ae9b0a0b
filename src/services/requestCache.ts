import { $on } from '@/base/events'
import { timeLeft } from '@/base/timeLeft'
import { currentLanguage } from '@/i18n/language'

import type { CachedAnswer } from './cacheTags'
import type { ApiResponse } from './response'

export interface CacheFetchOptions {
  dataCacheKey?: CachedAnswer
  /** Reuse a successful answer whatever its age. */
  isFore?: boolean
  /** Ask the server even when an answer is at hand. */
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
  answeredAt?: number
  succeeded?: boolean
}

const reuseWindow = 3000
const forgetters: ((buckets?: string[]) => void)[] = []

/** After a write of the member's own the next read is fresh. Without names all that members asked is forgotten. */
export function invalidateCache(buckets?: CachedAnswer[]) {
  for (const forget of forgetters) forget(buckets)
}

// Answers belong to the member who asked.
$on('session-changed', () => invalidateCache())

/**
 * Equal requests within a moment are one request: a call joins the one in flight or takes its fresh answer.
 * Nothing outlives the run.
 */
export function createRequestCache(backend: { get: Send; post: Send }, now: () => number = Date.now) {
  const buckets = new Map<string, Map<string, Entry>>()
  // What is kept for the whole run holds nothing of a member.
  const lasting = new Set<string>()

  forgetters.push((names) => {
    for (const name of names ?? [...buckets.keys()].filter((key) => !lasting.has(key))) buckets.delete(name)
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
    if (isFore) lasting.add(dataCacheKey)
    // Names of goods and levels come in the language in which they were asked for.
    const key = `${currentLanguage()} ${entryKey}`
    const isFresh = ({ answeredAt, succeeded }: Entry) =>
      answeredAt === undefined || (isFore && succeeded) || timeLeft(reuseWindow, answeredAt, now()) > 0
    // Every page of every list has an entry: they would pile up.
    for (const [old, entry] of bucket) if (!isFresh(entry)) bucket.delete(old)
    const known = bucket.get(key)
    if (known && !reload) return known.reply
    if (reload) onSureToReloading?.(false)
    const entry: Entry = { reply: backend[method](url, data, { headers, ...options }) }
    bucket.set(key, entry)
    entry.reply.then(
      (reply) => {
        entry.answeredAt = now()
        entry.succeeded = Boolean(reply?.success ?? reply?.data)
      },
      () => {
        if (bucket.get(key) === entry) bucket.delete(key)
      },
    )
    return entry.reply
  }

  return {
    /** One entry for each bucket and request body. */
    initMultipleCacheWillFetch: (request: CachedRequest, options: CacheFetchOptions = {}) =>
      fetchThrough(request, { ...options, isFore: false }, JSON.stringify(request.data ?? {})),
    /** One entry for each bucket, whatever the body. */
    initSingleCacheWillFetch: (request: CachedRequest, options: CacheFetchOptions = {}) =>
      fetchThrough(request, options, ''),
  }
}
