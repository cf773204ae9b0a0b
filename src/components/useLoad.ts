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
  /** The newest load did not come; `error` says why. What came before stays in `data`. */
  failed: boolean
  error?: unknown
  /**
   * Asks again; what is there stays in sight. Something has mostly changed, so one refusal does not count: an order that has
   * just been cancelled would still ask to be paid.
   */
  reload: () => Promise<void>
}

const isRefused = (reply: ApiResponse | undefined) =>
  !reply || reply.success === false || (!reply.success && reply.data == null)

/** The answer where an address leaves out which record it means. */
export const noSuchRecord = async (): Promise<ApiResponse<never>> => ({ success: false })

/**
 * One record of a back end: `const parcel = useLoad(() => mainApi.getParceDetailInfo({ id }), [id])`. Loads at
 * first and whenever one of `asked` changes, which empties it. The newest answer wins, another member's never.
 * Nothing is asked while `ask` gives nothing. Whoever hands `how` on to the call spares the member the toast of a refusal
 * that does not count.
 */
export function useLoad<Data>(
  ask: (how: RequestOptions) => Promise<ApiResponse<Data>> | undefined,
  asked: readonly unknown[] = [],
): Loaded<Data> {
  const [state, setState] = useState<Omit<Loaded<Data>, 'reload'>>({ loading: true, failed: false })
  const start = useRaceGuard()

  async function load(keeps: boolean): Promise<void> {
    const isLatest = start()
    const isSameSession = createSessionCheck()
    const request = keeps ? ask({ quiet: true }) : ask({})
    setState(({ data }) => ({ data: keeps ? data : undefined, loading: Boolean(request), failed: false }))
    if (!request) return
    const answer = await (keeps ? retryOnce((how) => (how.reload && ask(how)) || request) : request).then(
      (reply) => (isRefused(reply) ? { error: reply } : { data: reply.data }),
      (error: unknown) => ({ error }),
    )
    if (!isLatest()) return
    // What was asked for a former member is asked again for who is here now.
    if (!isSameSession()) return load(keeps)
    setState(({ data }) =>
      'error' in answer
        ? { data, loading: false, failed: true, error: answer.error }
        : { data: answer.data, loading: false, failed: false },
    )
  }

  const open = useEffectEvent(() => void load(false))
  const key = JSON.stringify(asked)
  useEffect(() => open(), [key])

  // He may have signed in for it.
  useOnRefocus(() => {
    if (state.failed) void load(true)
  })

  const reload = () => {
    invalidateCache()
    return load(true)
  }
  return { ...state, reload }
}
