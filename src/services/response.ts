import { SessionChangedError } from '@/base/session'

/** The reply envelope of both back ends. */
export interface ApiResponse<Data = any> {
  success?: boolean
  code?: number | string
  msg?: string
  message?: string
  status?: number | string
  data?: Data
  credentials?: unknown
  accessKeyId?: string
  /** The new token, set on collection replies that carry one. */
  qzToken?: string
}

/** A paged query; pages are counted from 0. */
export interface PageListRequest<Filters = Record<string, unknown>> {
  param?: Filters & { pageNo?: number; pageSize?: number; hideToastTip?: boolean | 1 }
}

export interface PageListResult<Entry = any> {
  dataList?: Entry[]
  totalRecord?: number | string
}

/** The parcel and H5 order lists name the same things differently. */
export interface PageList<Entry = any> {
  list?: Entry[]
  total?: number | string
}

/** What was answered: `unwrapData(await mainApi.…)`. A refusal is thrown, for whoever tells the member. */
export function unwrapData<Data>(reply: ApiResponse<Data>): Data | undefined {
  if (!reply.success) throw reply
  return reply.data
}

/** Who has not paid, earned or entered anything yet may have no record: that is an empty one, not a failure. */
export const orEmptyRecord = (reply: ApiResponse): ApiResponse =>
  reply?.success && !reply.data ? { ...reply, data: {} } : reply

/** The session has ended: the back end has done nothing of what was asked. */
export const isUnauthorized = (error: unknown) => error instanceof RequestError && error.status === 401

/** Nothing is to be looked up or told for somebody who is signed in no more. */
export const isSessionOver = (error: unknown) => isUnauthorized(error) || error instanceof SessionChangedError

/** A request that got no usable reply. `status` 0: no connection, no answer in time, or none of the back end's. */
export class RequestError extends Error {
  constructor(
    message: string,
    readonly status: number,
    readonly address: string,
    readonly reply?: unknown,
    readonly timedOut = false,
    /** The member has read of it already. */
    readonly isTold = false,
  ) {
    super(message)
    this.name = 'RequestError'
  }
}

/**
 * Nobody knows what has become of the request. A proxy says 502 or 504 when the back end has not answered it; delivery
 * networks have numbers of their own for that, from 520.
 */
export const isOutcomeUnknown = (failure: unknown): failure is RequestError =>
  failure instanceof RequestError && ([0, 502, 504].includes(failure.status) || failure.status >= 520)

/** `await send().catch(errorToResponse)`: a refusal that comes with an error status is an answer, and none that was lost. */
export function errorToResponse(error: unknown): ApiResponse {
  if (error instanceof RequestError && error.status >= 400 && error.status < 500 && !isUnauthorized(error)) {
    const reply = error.reply as ApiResponse | undefined
    if (reply?.success === false) return reply
  }
  throw error
}
