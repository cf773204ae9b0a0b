import { useEffect, useEffectEvent, useState } from 'react'

import { createSessionCheck } from '@/base/session'
import type { ApiResponse } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import type { RequestOptions } from '@/services/operation'
import { invalidateCache } from '@/services/requestCache'

import { useRaceGuard } from './useRaceGuard'
import { useOnRefocus } from './useOnRefocus'

export interface Loaded<Data> {
  data?: Data
  loading: boolean
  /** Whether the latest load failed; `error` is the reason. Earlier data stays in `data`. */
  failed: boolean
  error?: unknown
  /**
   * Whether the member has changed the record since it was loaded. Show `LoadStatus` in place of the old state, but keep
   * typed input, open dialogs and rows.
   */
  isOutdated: boolean
  /** Loads again while the former data stays visible. Retries once after an error response. */
  reload: () => Promise<void>
  /** Like `reload`, but after a change by the member: the data is outdated until a load succeeds. */
  reloadChanged: () => Promise<void>
  /** Marks the data as outdated without loading it, for a screen that reloads when the member returns. */
  markOutdated: () => void
}

const isErrorResponse = (reply: ApiResponse | undefined) =>
  !reply || reply.success === false || (!reply.success && reply.data == null)

/** Returns an error response. For screens whose URL lacks the id of the record. */
export const noSuchRecord = async (): Promise<ApiResponse<never>> => ({ success: false })

/**
 * Turns a successful response without data into an error, for screens that can't do without the record:
 * `useLoad(() => mainApi.getParceDetailInfo({ id }).then(requireData))`.
 */
export const requireData = <Data>(reply: ApiResponse<Data>): ApiResponse<Data> =>
  reply?.success && !reply.data ? { success: false } : reply

/**
 * Loads one record of a back end: `const parcel = useLoad((options) => mainApi.getParceDetailInfo({ id }, options),
 * [id])`. Loads again if one of the `dependencies` changes, and nothing while `load` returns `undefined`. Pass on the
 * `options`: they hide the error toast of a first attempt that is retried.
 */
export function useLoad<Data>(
  load: (options: RequestOptions) => Promise<ApiResponse<Data>> | undefined,
  dependencies: readonly unknown[] = [],
): Loaded<Data> {
  const [state, setState] = useState<Omit<Loaded<Data>, 'reload' | 'reloadChanged' | 'markOutdated'>>({
    loading: true,
    failed: false,
    isOutdated: false,
  })
  const start = useRaceGuard()

  async function run(isReload: boolean): Promise<void> {
    const isLatest = start()
    const isSameSession = createSessionCheck()
    const request = isReload ? load({ quiet: true }) : load({})
    setState(({ data, isOutdated }) => ({
      ...(isReload ? { data, isOutdated } : { isOutdated: false }),
      loading: Boolean(request),
      failed: false,
    }))
    if (!request) return
    const result = await (
      isReload ? retryOnce((options) => (options.reload && load(options)) || request) : request
    ).then(
      (reply) => (isErrorResponse(reply) ? { error: reply } : { data: reply.data }),
      (error: unknown) => ({ error }),
    )
    if (!isLatest()) return
    // Another member has signed in since the request: load their data.
    if (!isSameSession()) return run(isReload)
    setState(({ data, isOutdated }) =>
      'error' in result
        ? { data, isOutdated, loading: false, failed: true, error: result.error }
        : { data: result.data, isOutdated: false, loading: false, failed: false },
    )
  }

  const open = useEffectEvent(() => void run(false))
  const key = JSON.stringify(dependencies)
  useEffect(() => open(), [key])

  // Retries a failed load when the member returns, as they may have signed in meanwhile.
  useOnRefocus(() => {
    if (state.failed) void run(true)
  })

  const reload = () => {
    invalidateCache()
    return run(true)
  }
  const markOutdated = () => setState((now) => ({ ...now, isOutdated: now.data !== undefined }))
  const reloadChanged = () => {
    markOutdated()
    return reload()
  }
  return { ...state, reload, reloadChanged, markOutdated }
}
