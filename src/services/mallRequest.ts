import { AxiosError, type AxiosRequestConfig, type AxiosResponse } from 'axios'
import { Platform } from 'react-native'

import { $on } from '@/base/events'
import { parseShopSettings } from '@/base/shopSettings'
import { hasToken, createSessionCheck, SessionChangedError } from '@/base/session'
import { localStorage } from '@/base/storage'
import { developmentMallUrl, mallTokenKey, PLK_THIRD_PARTY_KEY } from '@/config/site'
import type { ShopInfor } from '@/config/stateTypes'
import { $t } from '@/i18n/language'

import {
  bodyFor,
  createBackendClient,
  isOfThisSession,
  localeHeader,
  type RequestFlags,
  type OutgoingRequest,
} from './backendClient'
import { isUnauthorized, RequestError, type ApiResponse, type PageListResult } from './response'
import { isCollectionUrl, pageShowsVideo, post, type Method } from './mainRequest'
import type { MallUser } from './mallApi/types'
import { createRequestCache, invalidateCache } from './requestCache'
import { retryRead } from './retryRead'
import { ensureShop, readState } from './state'

const developerHosts = ['localhost', '127.0.0.1', '[::1]']

/**
 * Returns the mall's URL with the scheme of the web app, to avoid mixed content. Developers' machines have a mall of
 * their own.
 */
export function mallUrlForPage(url: string, page: { protocol: string; hostname: string }): string {
  if (developerHosts.includes(page.hostname)) return developmentMallUrl
  return `${page.protocol}//${url.replace(/^https?:/i, '').replace(/^\/+/, '')}`
}

/**
 * Returns the base URL of the shop's mall back end. Empty string if the shop has no mall: the mall's features are
 * hidden then.
 */
export function getMallApiUrlByShopConfig(shop?: ShopInfor): string {
  if (!shop) return ''
  const known: unknown = shop.offiaccountFollowData?.otherJson
  const { offiaccountFollowData } = known && typeof known === 'object' ? shop : parseShopSettings(shop)
  const url = offiaccountFollowData?.otherJson.mallApiUrl
  if (!url) return ''
  return Platform.OS === 'web' ? mallUrlForPage(url, window.location) : url
}

const mallUrl = () => getMallApiUrlByShopConfig(readState()?.app.shopInfor)

const guestSignIn = '/portal/auth/loginTourists'
const guestTokens = 'loginTourists'
/** The request that signs the member in at the mall, while it is in flight. Other requests wait for its token. */
let signingIn: Promise<unknown> | undefined

const storeToken = (token: unknown) => localStorage.setItem(mallTokenKey, String(token))

function prepare(request: OutgoingRequest) {
  request.baseURL = mallUrl()
  // Without a base URL the request would go to the web app's own origin.
  if (!request.baseURL) {
    // Without the shop's record it is unknown whether the shop has a mall, so the error contains no response.
    const errorResponse = readState()?.app.shopInfor.offiaccountFollowData && {
      status: 404,
      data: { success: false, msg: $t('messages.notOffered') },
    }
    throw new AxiosError(
      'The shop has no mall',
      undefined,
      request,
      undefined,
      errorResponse as AxiosResponse,
    )
  }
  const token = localStorage.getItem(mallTokenKey)
  if (token) request.headers.set('authorization', token)
  if (localeHeader()) request.headers.set('locale', localeHeader())
  request.headers.delete('unHideLoading')
}

function isSuccess({ msg, success, code, status, credentials, accessKeyId }: ApiResponse): boolean {
  if (msg === 'success' || success || credentials || accessKeyId) return true
  return String(code) === '1' || ['SUCCESS', '200', '300'].includes(String(status))
}

export const mallRequestClient = createBackendClient({
  prepare,
  storeTokens: ({ headers }) => {
    if (headers.authorization) storeToken(headers.authorization)
  },
  convertsScript: (address) => !address.includes('untransfer=true'),
  isSuccess,
  silentMessages: [],
  needsFullResponse: ({ headers, data }) =>
    headers.has('GetAllResponse') || (typeof data === 'string' && data.includes('"___GetAllResponse"')),
  promptsSignIn: (request) => !isCollectionUrl(request) && !pageShowsVideo(),
})

// For support: failed requests are logged if the remote configuration names the current member.
mallRequestClient.interceptors.response.use(undefined, (failure: unknown) => {
  const state = readState()
  const isWatched = state?.app.config.rmId && state.app.config.rmId === state.user.memberCode
  if (isWatched && failure instanceof RequestError && !failure.url.includes('/webSitelog/create')) {
    console.debug(`err-${failure.url.split('?')[0]}`, failure.message)
  }
  return Promise.reject(failure)
})

/**
 * Loads a new token if the current one was rejected or is missing. Returns `false` if the member's session has expired:
 * the mall gives a token to every member code, so the main back end has to confirm the session first.
 */
async function renewToken(rejectedToken: string | null): Promise<boolean> {
  const hasNewOne = () => ![null, rejectedToken].includes(localStorage.getItem(mallTokenKey))
  if (hasNewOne()) return true
  const member = await post(
    '/portal/user/queryCurrentUser?uncollection=true&untransfer=true',
    {},
    { read: true },
  )
  if (!member?.success) return false
  if (hasNewOne()) return true
  localStorage.removeItem(mallTokenKey)
  invalidateCache([guestTokens])
  await getMallTokenByApi()
  return true
}

/** The request for a new token, shared by all requests that fail meanwhile. */
let renewal: Promise<boolean> | undefined
$on('session-changed', () => (renewal = undefined))

function replaceToken(rejectedToken: string | null): Promise<boolean> {
  const current = (renewal ??= renewToken(rejectedToken).finally(() => {
    if (renewal === current) renewal = undefined
  }))
  return current
}

/**
 * Sends a request to the mall. After a 401 it renews the token and retries once, since the mall has not processed the
 * first request.
 */
export async function request<Data = any>(
  path: string,
  data: unknown = {},
  method: Method = 'GET',
  options: AxiosRequestConfig & RequestFlags = {},
): Promise<ApiResponse<Data>> {
  const send = (flags: RequestFlags = {}) =>
    retryRead(options.read, () =>
      mallRequestClient.request<never, ApiResponse<Data>>({
        ...options,
        ...flags,
        url: path,
        method,
        data: bodyFor(method, data),
      }),
    )
  const isInitialSession = createSessionCheck()
  const isMember = hasToken()
  // The shop's record contains the mall's URL.
  if (!mallUrl()) await ensureShop()
  if (path.startsWith(guestSignIn)) return send()
  await signingIn
  // The session may have changed meanwhile: a member's request must not be sent for another member.
  if (isMember && !isInitialSession()) throw new SessionChangedError()
  if (!mallUrl() || !readState()?.user.memberCode) return send()
  const isSameSession = createSessionCheck()
  const sendForMember = (flags?: RequestFlags) => {
    if (!isSameSession()) throw new SessionChangedError()
    return send(flags)
  }
  if (!localStorage.getItem(mallTokenKey)) {
    await replaceToken(null).catch((failure) => {
      // Without a token the request is sent anyway, and the mall returns the reason.
      if (failure instanceof RequestError) throw failure
    })
  }
  const sentToken = localStorage.getItem(mallTokenKey)
  if (!sentToken) return sendForMember()
  try {
    return await sendForMember({ renewsToken: true })
  } catch (failure) {
    if (!isUnauthorized(failure) || !isSameSession() || !(await replaceToken(sentToken))) throw failure
    return sendForMember()
  }
}

export const mallGet = <Data = any>(
  path: string,
  data?: unknown,
  options?: AxiosRequestConfig & RequestFlags,
) => request<Data>(path, data, 'GET', options)

export const mallPost = <Data = any>(
  path: string,
  data?: unknown,
  options?: AxiosRequestConfig & RequestFlags,
) => request<Data>(path, data, 'POST', options)

const { initSingleCacheWillFetch } = createRequestCache({ get: mallGet, post: mallPost })

/** Signs the member in at the mall, as a guest who is identified by the member code. */
export function getMallTokenByApi(memberCode = readState()?.user.memberCode) {
  const loading = loadToken(memberCode)
  signingIn = loading.catch(() => {})
  return loading
}

async function loadToken(memberCode?: string): Promise<Record<string, any>> {
  const result: unknown = await initSingleCacheWillFetch(
    {
      url: `${guestSignIn}?uncollection=true&&unopenaccessjwt=1`,
      data: {
        ___GetAllResponse: 1,
        param: { thirdParty: PLK_THIRD_PARTY_KEY, thirdPartyId: memberCode, thirdPartyType: 'Plk' },
      },
    },
    { dataCacheKey: guestTokens },
  )
  const reply = result as AxiosResponse<ApiResponse | undefined>
  const token = reply.headers.authorization
  if (!token || !isOfThisSession(reply.config)) {
    console.warn('The mall returned no token')
    return Promise.reject(reply)
  }
  storeToken(token)
  return reply.data?.data ?? {}
}

/** Loads the mall's record of a member. Resolves to an empty record after an error. */
export async function collectionUserToMallUser(member: {
  id?: string
  memberCode?: string
}): Promise<MallUser> {
  try {
    if (!member.id || !localStorage.getItem(mallTokenKey)) await getMallTokenByApi(member.memberCode)
    const path = '/portal/user/queryCurrentUser?untransfer=true'
    const reply = await mallPost<PageListResult<MallUser>>(path, {}, { read: true })
    return reply.data?.dataList?.[0] ?? {}
  } catch (error) {
    console.warn(
      'Failed to load the member record of the mall:',
      error instanceof Error ? error.message : 'no token',
    )
    return {}
  }
}
