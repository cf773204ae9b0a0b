import { SessionChangedError } from '@/base/session'

/** The response format of both back ends. */
export interface ApiResponse<Data = any> {
  success?: boolean
  code?: number | string
  msg?: string
  message?: string
  status?: number | string
  data?: Data
  credentials?: unknown
  accessKeyId?: string
  /** The new token, copied from the headers of consolidation responses. */
  qzToken?: string
}

/** A paged query. Pages are counted from 0. */
export interface PageListRequest<Filters = Record<string, unknown>> {
  param?: Filters & { pageNo?: number; pageSize?: number; hideToastTip?: boolean | 1 }
}

export interface PageListResult<Entry = any> {
  dataList?: Entry[]
  totalRecord?: number | string
}

/** A page of parcels or shipping orders, whose fields have other names than in `PageListResult`. */
export interface PageList<Entry = any> {
  list?: Entry[]
  total?: number | string
}

/**
 * Returns `data` of a response: `unwrapData(await mainApi.…)`. Throws an error response, so that the caller can show
 * it.
 */
export function unwrapData<Data>(reply: ApiResponse<Data>): Data | undefined {
  if (!reply.success) throw reply
  return reply.data
}

/** Adds an empty record to a successful response without one: new members may have no record yet. */
export const orEmptyRecord = (reply: ApiResponse): ApiResponse =>
  reply?.success && !reply.data ? { ...reply, data: {} } : reply

/** The back ends' messages about unexpected errors. Members must not see them. */
export const internalErrors = ['内部服务错误', '內部服務錯誤']

/** Whether the request failed because the session has expired. The back end has not processed such a request. */
export const isUnauthorized = (error: unknown) => error instanceof RequestError && error.status === 401

/**
 * Whether the request failed because the member is no longer signed in. The caller neither rechecks nor shows anything.
 */
export const isSessionOver = (error: unknown) => isUnauthorized(error) || error instanceof SessionChangedError

/**
 * The error of a request without a usable response. `status` is 0 after a lost connection, a timeout, or a response
 * that doesn't come from the back end.
 */
export class RequestError extends Error {
  constructor(
    message: string,
    readonly status: number,
    readonly url: string,
    readonly reply?: unknown,
    readonly timedOut = false,
    /** Whether the member has seen the error already. */
    readonly isShown = false,
  ) {
    super(message)
    this.name = 'RequestError'
  }
}

/**
 * Whether the outcome of the request is unknown. Proxies return 502 or 504 if the back end did not respond, CDNs 520
 * and above.
 */
export const isOutcomeUnknown = (failure: unknown): failure is RequestError =>
  failure instanceof RequestError && ([0, 502, 504].includes(failure.status) || failure.status >= 520)

/**
 * Makes an error response with status 4xx resolve like one with status 200: `await send().catch(errorToResponse)`. Lost
 * responses still reject.
 */
export function errorToResponse(error: unknown): ApiResponse {
  if (error instanceof RequestError && error.status >= 400 && error.status < 500 && !isUnauthorized(error)) {
    const reply = error.reply as ApiResponse | undefined
    if (reply?.success === false) return reply
  }
  throw error
}
