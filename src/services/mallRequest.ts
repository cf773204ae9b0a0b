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
  type CallMarks,
  type OutgoingRequest,
} from './backendClient'
import { isUnauthorized, RequestError, type ApiResponse, type PageListResult } from './response'
import { isCollectionUrl, pageShowsVideo, post, type Method } from './mainRequest'
import type { MallUser } from './mallApi/types'
import { createRequestCache, invalidateCache } from './requestCache'
import { ensureShop, readState } from './state'

const developerHosts = ['localhost', '127.0.0.1', '[::1]']

/** A page reaches the mall over its own scheme; on a developer's machine it has a mall of its own. */
export function mallUrlForPage(url: string, page: { protocol: string; hostname: string }): string {
  if (developerHosts.includes(page.hostname)) return developmentMallUrl
  return `${page.protocol}//${url.replace(/^https?:/i, '').replace(/^\/+/, '')}`
}

/** Base address of the shop's mall back end; empty when the shop has none, and with it no mall features. */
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
/** The member's sign-in at the mall that may be on its way: other calls need its token. */
let signingIn: Promise<unknown> | undefined

const keepToken = (token: unknown) => localStorage.setItem(mallTokenKey, String(token))

function prepare(request: OutgoingRequest) {
  request.baseURL = mallUrl()
  // Without a base the request would go to the page's own site.
  if (!request.baseURL) {
    // A shop whose record has not come may have one.
    const refusal = readState()?.app.shopInfor.offiaccountFollowData && {
      status: 404,
      data: { success: false, msg: $t('messages.notOffered') },
    }
    throw new AxiosError('The shop has no mall', undefined, request, undefined, refusal as AxiosResponse)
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
  keepTokens: ({ headers }) => {
    if (headers.authorization) keepToken(headers.authorization)
  },
  convertsScript: (address) => !address.includes('untransfer=true'),
  isSuccess,
  silentMessages: [],
  wantsWholeReply: ({ headers, data }) =>
    headers.has('GetAllResponse') || (typeof data === 'string' && data.includes('"___GetAllResponse"')),
  tellsExpiry: (request) => !isCollectionUrl(request) && !pageShowsVideo(),
})

// The remote configuration can name a member whose failed calls are to stand out in the log.
mallRequestClient.interceptors.response.use(undefined, (failure: unknown) => {
  const state = readState()
  const isWatched = state?.app.config.rmId && state.app.config.rmId === state.user.memberCode
  if (isWatched && failure instanceof RequestError && !failure.address.includes('/webSitelog/create')) {
    console.debug(`err-${failure.address.split('?')[0]}`, failure.message)
  }
  return Promise.reject(failure)
})

/**
 * Gets a new token in place of one that the mall has refused, or that never came. The mall gives one to whoever names a
 * member, so the main back end is asked first whether his own session still holds; false where it does not.
 */
async function renewToken(refused: string | null): Promise<boolean> {
  const hasNewOne = () => ![null, refused].includes(localStorage.getItem(mallTokenKey))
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

/** Calls that are refused together wait for the same new token. */
let renewal: Promise<boolean> | undefined
$on('session-changed', () => (renewal = undefined))

function replaceToken(refused: string | null): Promise<boolean> {
  const own = (renewal ??= renewToken(refused).finally(() => {
    if (renewal === own) renewal = undefined
  }))
  return own
}

/**
 * A call of the mall back end. A token that the mall refuses is replaced once: what was refused has done nothing, so
 * it can be sent again. Beside that nothing is sent a second time.
 */
export async function request<Data = any>(
  path: string,
  data: unknown = {},
  method: Method = 'GET',
  options: AxiosRequestConfig & CallMarks = {},
): Promise<ApiResponse<Data>> {
  const send = (marks: CallMarks = {}) =>
    mallRequestClient.request<never, ApiResponse<Data>>({
      ...options,
      ...marks,
      url: path,
      method,
      data: bodyFor(method, data),
    })
  const isStillHere = createSessionCheck()
  const isMember = hasToken()
  // Only the shop's record tells where its mall is.
  if (!mallUrl()) await ensureShop()
  if (path.startsWith(guestSignIn)) return send()
  await signingIn
  // A visitor may have become a member meanwhile, a member no other one.
  if (isMember && !isStillHere()) throw new SessionChangedError()
  if (!mallUrl() || !readState()?.user.memberCode) return send()
  const isSameSession = createSessionCheck()
  const sendForMember = (marks?: CallMarks) => {
    if (!isSameSession()) throw new SessionChangedError()
    return send(marks)
  }
  if (!localStorage.getItem(mallTokenKey)) {
    await replaceToken(null).catch((failure) => {
      // The mall itself may say why it gives none; without a connection there is nothing to ask it.
      if (failure instanceof RequestError) throw failure
    })
  }
  const refused = localStorage.getItem(mallTokenKey)
  if (!refused) return sendForMember()
  try {
    return await sendForMember({ renewsToken: true })
  } catch (failure) {
    if (!isUnauthorized(failure) || !isSameSession() || !(await replaceToken(refused))) throw failure
    return sendForMember()
  }
}

export const mallGet = <Data = any>(path: string, data?: unknown, options?: AxiosRequestConfig & CallMarks) =>
  request<Data>(path, data, 'GET', options)

export const mallPost = <Data = any>(
  path: string,
  data?: unknown,
  options?: AxiosRequestConfig & CallMarks,
) => request<Data>(path, data, 'POST', options)

const { initSingleCacheWillFetch } = createRequestCache({ get: mallGet, post: mallPost })

/** Signs a member of the main back end in at the mall, as a guest under their member code. */
export function getMallTokenByApi(memberCode = readState()?.user.memberCode) {
  const answer = askForToken(memberCode)
  signingIn = answer.catch(() => {})
  return answer
}

async function askForToken(memberCode?: string): Promise<Record<string, any>> {
  const answer: unknown = await initSingleCacheWillFetch(
    {
      url: `${guestSignIn}?uncollection=true&&unopenaccessjwt=1`,
      data: {
        ___GetAllResponse: 1,
        param: { thirdParty: PLK_THIRD_PARTY_KEY, thirdPartyId: memberCode, thirdPartyType: 'Plk' },
      },
    },
    { dataCacheKey: guestTokens },
  )
  const reply = answer as AxiosResponse<ApiResponse | undefined>
  const token = reply.headers.authorization
  if (!token || !isOfThisSession(reply.config)) {
    console.warn('The mall gave no token for the member')
    return Promise.reject(reply)
  }
  keepToken(token)
  return reply.data?.data ?? {}
}

/** The mall's own record of a member; empty when it cannot be had. */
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
    console.warn('The mall does not know the member:', error instanceof Error ? error.message : 'no token')
    return {}
  }
}
