/*
 * Sends requests to the mall back end and the consolidation service and keeps their tokens
 * current. `request` goes through `sendWithToken` and `retryRead` to the client, where `prepare`
 * sets base URL and headers and `storeTokens` saves the tokens that a response brings. `plainGet`
 * uses `fetch` without these two hooks, so `appGet` adds the tokens itself. Both token paths read
 * `localStorage`, where a parallel response may have written a newer token; this is what makes a
 * retry after a 401 worthwhile.
 */
import { Platform } from 'react-native'

import { $emit, $on } from '@/base/events'
import { isRecord, normalizeResponse } from '@/base/json'
import { endSession, hasToken, createSessionCheck } from '@/base/session'
import { localStorage } from '@/base/storage'
import {
  collectionBaseURL,
  collectionUrlPrefixs,
  getWebApiBaseUrl,
  h5Prefix,
  isConcentrationApp,
  joinUrl,
  loginUrl,
  qzTokenKey,
  requestConfigUrl,
  runtimeFlags,
  siteConfigs,
  tokenKey,
} from '@/config/site'

import {
  bodyFor,
  createBackendClient,
  requireTls,
  isSameOrigin,
  localeHeader,
  settleSuccess,
  type RequestFlags,
  type OutgoingRequest,
} from './backendClient'
import { internalErrors, isUnauthorized, RequestError, type ApiResponse } from './response'
import { retryRead } from './retryRead'

interface RequestSettings extends RequestFlags {
  headers?: Record<string, string>
  baseURL?: string
}

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

const isWeb = Platform.OS === 'web'
export const mainBaseUrl = () => (isWeb ? getWebApiBaseUrl() : `${requestConfigUrl}/mall/`)

/** Whether a request belongs to the consolidation service, which has its own base URL and token. */
export function isCollectionUrl({ url = '', baseURL = '' }: { url?: string; baseURL?: string }): boolean {
  // The order decides: `iscollectionurl=true` or a consolidation base URL wins even over
  // `uncollection=true`, which only switches off the prefix list. The prefixes match anywhere in
  // the URL, not just at its start.
  if (url.includes('iscollectionurl=true')) return true
  if (baseURL.includes(collectionBaseURL)) return true
  return !url.includes('uncollection=true') && collectionUrlPrefixs.some((fragment) => url.includes(fragment))
}

const isOwn = (request: OutgoingRequest) =>
  isSameOrigin(request, mainBaseUrl()) || isSameOrigin(request, collectionBaseURL)

function isSuccess(body: ApiResponse): boolean {
  return (
    body.msg === 'success' ||
    Boolean(body.success) ||
    body.code === 1 ||
    body.status === 'SUCCESS' ||
    body.status === 200 ||
    body.code === 200 ||
    body.code === '200' ||
    Boolean(body.credentials) ||
    body.status === 300 ||
    Boolean(body.accessKeyId)
  )
}

/** Returns the token for a request. Consolidation requests use a token of their own. */
const tokenFor = (request: { url?: string; baseURL?: string }) =>
  (isCollectionUrl(request) && localStorage.getItem(qzTokenKey)) || localStorage.getItem(tokenKey)

function prepare(request: OutgoingRequest) {
  const { headers } = request
  // The default must be set before `tokenFor`, which looks at the base URL to choose the token.
  request.baseURL ??= mainBaseUrl()
  const token = tokenFor(request)
  if (token) headers.set('authorization', token)
  if (!isWeb && localeHeader()) headers.set('locale', localeHeader())
  if (headers.has('unHideLoading')) {
    if (request.data && !Array.isArray(request.data))
      request.data = { ...request.data, __unHideLoading: true }
    headers.delete('unHideLoading')
  }
  if (isConcentrationApp && !request.url?.includes('unopenaccessjwt=1')) {
    const jwt = localStorage.getItem('openaccessjwt') || runtimeFlags.openaccessjwt
    if (jwt) headers.set('openaccessjwt', jwt)
  }
  if (isCollectionUrl(request)) {
    headers.delete('locale')
    request.baseURL = isWeb ? getWebApiBaseUrl() : collectionBaseURL
  }
  if (headers.has('hiddenToken')) {
    headers.delete('authorization')
    headers.delete('hiddenToken')
  }
  // Has to come last, when `baseURL` is final: an absolute address on another origin must not
  // receive the member's tokens.
  if (!isOwn(request)) {
    headers.delete('authorization')
    headers.delete('openaccessjwt')
  }
}

/** Whether a newer response has replaced the token of the request: after a 401, the request is retried. */
const hasFormerToken = ({ headers }: OutgoingRequest) =>
  hasToken() && ![tokenKey, qzTokenKey].some((key) => localStorage.getItem(key) === headers.authorization)

export const pageShowsVideo = () => isWeb && window.location.search.includes('flv')

export const mainRequestClient = createBackendClient({
  prepare,
  storeTokens(reply) {
    const request = reply.config
    if (!isOwn(request)) return
    const jwt = reply.headers.openaccessjwt
    if (isConcentrationApp && jwt) {
      localStorage.setItem('openaccessjwt', String(jwt))
      runtimeFlags.openaccessjwt = String(jwt)
    }
    const token = reply.headers.authorization
    if (!token) return
    // A token from the consolidation service is stored under both keys, one from the mall only
    // under `tokenKey`.
    localStorage.setItem(tokenKey, String(token))
    if (!isCollectionUrl(request)) return
    localStorage.setItem(qzTokenKey, String(token))
    if (typeof reply.data === 'object' && reply.data !== null) reply.data.qzToken = String(token)
  },
  convertsScript: (address) => address.includes('transfertw=true'),
  isSuccess,
  silentMessages: internalErrors,
  // A request whose token has been replaced gets no prompt, since `sendWithToken` can still repeat
  // it with the new one.
  promptsSignIn: (request) => !isCollectionUrl(request) && !pageShowsVideo() && !hasFormerToken(request),
})

// `prepare` falls back to this copy when storage has none, so a JWT left here would be sent in the
// next session.
$on('session-changed', () => (runtimeFlags.openaccessjwt = ''))

function expire(isQuiet = false) {
  endSession({ isExpired: true })
  $emit('user-logout')
  if (!isQuiet) $emit('sign-in-wanted')
}

/**
 * Whether a 401 opens the sign-in screen. Some tenants close the web app to visitors, apart from the configured paths.
 */
function leadsToSignIn(failure: unknown) {
  if (!isWeb || !siteConfigs.maskToLogin || !isUnauthorized(failure)) return false
  const path = window.location.pathname.replace(h5Prefix, '')
  // The sign-in path counts as open, so that a 401 there does not ask for sign-in again. Entries
  // match anywhere in the path.
  return ![loginUrl, ...(siteConfigs.unLoginUrls ?? [])].some((open) => path.includes(open))
}

/**
 * Sends a request. After a 401, retries it once if another response has renewed the token meanwhile: the back end has
 * not processed the first attempt.
 */
async function sendWithToken<Reply>(
  readToken: () => string | null,
  send: (token: string | null) => Promise<Reply>,
): Promise<Reply> {
  const isSameSession = createSessionCheck()
  const token = readToken()
  try {
    return await send(token)
  } catch (failure) {
    // If A was sent and B is stored now, the request is retried with B. If A is still stored, or
    // nothing after a sign-out, the failure stands. The session check keeps a request of one
    // session from being repeated in another.
    const isFormer = token !== readToken() && readToken() !== null
    if (!isUnauthorized(failure) || !isFormer || !isSameSession()) throw failure
    return send(readToken())
  }
}

export async function request<Data = any>(
  address: string,
  data: unknown = {},
  method: Method = 'GET',
  { read = method === 'GET', ...settings }: RequestSettings = {},
): Promise<ApiResponse<Data>> {
  const flags: RequestFlags = { read }
  const send = () =>
    retryRead(read, () =>
      mainRequestClient.request<never, ApiResponse<Data>>({
        url: address,
        method,
        data: bodyFor(method, data),
        ...flags,
        ...settings,
      }),
    )
  const isSameSession = createSessionCheck()
  // Must resolve URL and base URL as `prepare` does, since `send` is not handed the token:
  // `prepare` reads it from storage again for each attempt.
  const readToken = () => tokenFor({ baseURL: mainBaseUrl(), ...settings, url: address })
  let sentToken: string | null = null
  try {
    return await sendWithToken(readToken, (token) => {
      sentToken = token
      return send()
    })
  } catch (failure) {
    if (leadsToSignIn(failure)) {
      $emit('sign-in-needed')
      // The promise resolves to undefined here, which the cast hides from callers.
      return undefined as unknown as ApiResponse<Data>
    }
    // Only the rejection of a token that is still stored can end the session; a 401 for a replaced
    // token says nothing about the new one, and a visitor without a token has nothing to expire.
    const isCurrent = sentToken && isSameSession() && sentToken === readToken()
    if (isUnauthorized(failure) && isCurrent && address.includes('user/queryCurrentUser'))
      expire(settings.quiet)
    throw failure
  }
}

export const get = <Data = any>(address: string, data?: unknown, settings?: RequestSettings) =>
  request<Data>(address, data, 'GET', settings)

export const post = <Data = any>(address: string, data?: unknown, settings?: RequestSettings) =>
  request<Data>(address, data, 'POST', settings)

/** Sends a GET by `fetch` with its own headers, without error messages and retries. */
export async function plainGet<Reply = any>(
  address: string,
  headers: Record<string, string> = {},
): Promise<Reply> {
  requireTls(address)
  const reply = await fetch(address, { headers }).catch((error: Error) => {
    throw new RequestError(error.message, 0, address)
  })
  // A body that is not JSON becomes undefined, so that an HTML page with status 502 is reported as
  // a 502 and not as a parse error.
  const body: unknown = await reply.json().catch(() => undefined)
  if (!reply.ok) throw new RequestError(`HTTP error! status: ${reply.status}`, reply.status, address, body)
  if (!isRecord(body)) throw new RequestError('No response from the back end', 0, address)
  settleSuccess(normalizeResponse(body), isSuccess, true)
  return body as Reply
}

export const plainHeaders = {
  Accept: 'application/json, text/plain, */*',
  'Cache-Control': 'no-cache',
  Pragma: 'no-cache',
}

/** Like `plainGet`, for consolidation URLs and with the member's tokens. Native only. */
export function appGet<Reply = any>(path: string): Promise<Reply> {
  const address = joinUrl(collectionBaseURL, path)
  const jwt = localStorage.getItem('openaccessjwt')
  // The token is added by hand, as `prepare` does not run for `fetch`. Spreading null or an empty
  // string adds no header.
  return sendWithToken(
    () => tokenFor({ baseURL: collectionBaseURL }),
    (token) =>
      plainGet(address, {
        ...plainHeaders,
        ...(token && { authorization: token }),
        ...(jwt && { openaccessjwt: jwt }),
      }),
  )
}
