import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios'

import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { isRecord, normalizeResponse } from '@/base/json'
import {
  hasToken,
  isExpired,
  isTakenOver,
  createSessionCheck,
  createSignInCheck,
  ownsStorage,
  SessionChangedError,
  sessionMemberId,
  startSession,
} from '@/base/session'
import {
  $t,
  currentLanguage,
  isTraditionalChinese,
  waitForTexts,
  type NonChineseLanguage,
} from '@/i18n/language'

import { RequestError, type ApiResponse } from './response'
import { waitForVocabulary } from './vocabulary'

/** What a call says about itself beside its address and body. */
export interface CallMarks {
  /** Changes nothing on the server. */
  read?: boolean
  /** Its answer's token opens a new session. */
  signsIn?: boolean
  /** Asked before that happens; after "no" everything stays as it was, and the answer counts as a refusal. */
  mayStart?: (reply: ApiResponse) => Promise<boolean>
  /** Sent again with a new token when this one is refused, so there is nothing to tell yet. */
  renewsToken?: boolean
  /** No toast of a refusal or a failure: the caller tells the member. */
  quiet?: boolean
}

export type OutgoingRequest = InternalAxiosRequestConfig & CallMarks

/** Where the two back ends differ. */
interface BackendRules {
  /** Sets base address, tokens and language on a request. */
  prepare(request: OutgoingRequest): void
  keepTokens(reply: AxiosResponse): void
  convertsScript(address: string): boolean
  isSuccess(body: ApiResponse): boolean
  silentMessages: string[]
  /** A reply that its caller wants with status and headers. */
  wantsWholeReply?(request: OutgoingRequest): boolean
  /** Whether an expired sign-in on this request is worth a message. */
  tellsExpiry(request: OutgoingRequest): boolean
}

const localeHeaders: Record<NonChineseLanguage, string> & Record<string, string> = {
  'zh-Hans': 'zh',
  'zh-Hant': 'cht',
  en: 'en',
  ja: 'jp',
}
export const localeHeader = () => localeHeaders[currentLanguage()]

/** The services may not reach up to the messages of `utils`; the overlay hears the same event. */
const toast = (text: string, isOfLoad = false) =>
  $emit('PAGE_TOAST_SHOW', { text, type: 'info', duration: 2000, isOfLoad })

const addressOf = (request: { baseURL?: string; url?: string }) =>
  /^https?:\/\//.test(request.url ?? '')
    ? request.url!
    : `${(request.baseURL ?? '').replace(/\/+$/, '')}/${(request.url ?? '').replace(/^\/+/, '')}`

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase()

/** Credentials go to the back end's own origin only, and are taken from nowhere else. */
export const isSameOrigin = (request: { baseURL?: string; url?: string }, own: string) =>
  originOf(addressOf(request)) !== undefined && originOf(addressOf(request)) === originOf(own)

const isOnThisDevice = /^http:\/\/(localhost|127\.0\.0\.1|\[::1\])([:/]|$)/i

/**
 * Tokens and personal data leave a phone encrypted or not at all. In the page the browser sees to it: what was served
 * over TLS cannot call without.
 */
export function requireTls(address: string, isDevelopment = __DEV__ || Platform.OS === 'web') {
  if (isDevelopment || !/^http:/i.test(address) || isOnThisDevice.test(address)) return
  throw new AxiosError('Only encrypted connections are used', AxiosError.ERR_NETWORK)
}

/** What a request takes along. Browsers refuse a GET with a body. */
export const bodyFor = (method: string, data: unknown) =>
  method === 'GET' ? undefined : Array.isArray(data) ? data : { ...(data as object) }

function hidesToast(request?: { data?: unknown } & CallMarks) {
  if (request?.quiet) return true
  const data = request?.data
  if (typeof data === 'string') return data.includes('hideToastTip')
  return Boolean((data as { param?: { hideToastTip?: unknown } } | undefined)?.param?.hideToastTip)
}

interface Sender {
  /** Its place among all requests. */
  turn: number
  isMember: boolean
  owner: string
  isSameSession: () => boolean
  isNewestSignIn: () => boolean
}
const sentBy = new WeakMap<object, Sender>()
let turns = 0
/** Of the sign-in that holds. */
let signInTurn = 0

/** A reply that comes after a sign-out or another sign-in must not bring the former member's tokens back. */
export const isOfThisSession = (request: object) =>
  Boolean(sentBy.get(request)?.isSameSession()) && ownsStorage()

/**
 * What a tap has begun ends here when another sign-in came while it waited: the rest would go out with the next member's
 * token, and he would read what became of it. Who has signed in again himself still learns how his changes went.
 */
const isForFormerMember = (request?: OutgoingRequest) => {
  const sender = request && sentBy.get(request)
  if (!sender?.isMember || request?.signsIn || sender.isNewestSignIn()) return false
  return Boolean(request?.read) || sender.owner !== sessionMemberId()
}

async function openSession(rules: BackendRules, reply: AxiosResponse) {
  const { mayStart } = reply.config as OutgoingRequest
  const isAllowed = !mayStart || (await mayStart(reply.data))
  // Who has typed another account while the first one was on its way gets that, whichever answer comes first.
  const turn = sentBy.get(reply.config)?.turn ?? 0
  if (turn < signInTurn) throw new SessionChangedError()
  if (!isAllowed) return false
  signInTurn = turn
  startSession(reply.data?.data?.id)
  rules.keepTokens(reply)
  return true
}

async function inTraditionalScript<Body>(body: Body): Promise<Body> {
  try {
    const { traditionalized } = await import('@/base/chineseScript')
    return JSON.parse(traditionalized(JSON.stringify(body))) as Body
  } catch {
    return body
  }
}

/** Sign-ins, codes, registration and the like. */
const isForVisitors = ({ url = '', signsIn }: OutgoingRequest) => signsIn || url.includes('/auth/')

/**
 * Whoever has been signed out is a visitor to the back end, which refuses in words what only members may do. That means
 * what a 401 means: he can sign in and go on.
 */
const isForMissingSignIn = (request: OutgoingRequest, { success }: ApiResponse) =>
  success === false && isExpired() && !sentBy.get(request)?.isMember && !isForVisitors(request)

type IsSuccess = BackendRules['isSuccess']

function successOf(body: ApiResponse, isSuccess: IsSuccess, isRead: boolean): boolean | undefined {
  const { success, status, code, msg, data } = body
  if (success !== undefined) return Boolean(success)
  if (!isSuccess(body)) return code === undefined && !msg ? undefined : false
  if (isRead || String(status) !== '200' || isSuccess({ ...body, status: undefined })) return true
  // Of a change, 200 may say no more than that there was an answer: the code of a refusal beside it holds.
  return Boolean(data) || ['', '1', '200'].includes(String(code ?? ''))
}

/**
 * Whether a reply says that it has worked; nothing where it does not tell. Some services say so by `code`, `status` or
 * `msg` alone: from here on it stands in `success`.
 */
export function settleSuccess(body: ApiResponse, isSuccess: IsSuccess, isRead: boolean) {
  const success = successOf(body, isSuccess, isRead)
  if (success !== undefined) body.success ??= success
  return success
}

async function readReply(rules: BackendRules, reply: AxiosResponse): Promise<any> {
  const request = reply.config as OutgoingRequest
  if (isForFormerMember(request)) throw new SessionChangedError()
  normalizeResponse(reply.data)
  if (isTraditionalChinese() && rules.convertsScript(request.url ?? '')) {
    reply.data = await inTraditionalScript(reply.data)
  }
  // Anything else comes from somewhere on the way, as from a proxy that gave up waiting, or was cut off there.
  const body: ApiResponse | undefined = isRecord(reply.data) ? reply.data : undefined
  if (body && rules.wantsWholeReply?.(request)) return reply
  const success = body && settleSuccess(body, rules.isSuccess, Boolean(request.read))
  const isAccepted = success || Boolean(body?.data?.success)
  if (request.signsIn && reply.headers.authorization && isAccepted) {
    if (!(await openSession(rules, reply))) return { success: false }
    return { ...body, success: true }
  }
  // The token of a sign-in of which nothing else is known is nobody's yet.
  if (isOfThisSession(request) && (body || !request.signsIn)) rules.keepTokens(reply)
  if (!body || (success === undefined && !request.read)) {
    const nothing = new AxiosError('No answer of the back end', undefined, request, reply.request)
    throw await reportFailure(rules, nothing)
  }
  if (success !== false) return body
  if (isForMissingSignIn(request, body)) {
    const refusal = { ...reply, status: 401 }
    throw await reportFailure(
      rules,
      new AxiosError('Not signed in', undefined, request, reply.request, refusal),
    )
  }
  if (!body.msg) return body
  await waitForVocabulary()
  if (hidesToast(request) || rules.silentMessages.includes(body.msg)) return body
  toast(String(body.msg), request.read)
  return body
}

async function reportFailure(rules: BackendRules, error: AxiosError) {
  await waitForTexts()
  const request = error.config as OutgoingRequest | undefined
  const status = error.response?.status ?? 0
  const path = (request?.url ?? '').split('?')[0]
  // Never headers or bodies: they hold tokens and passwords.
  console.warn(`${(request?.method ?? 'get').toUpperCase()} ${path} failed: ${status} ${error.message}`)
  const hidden = hidesToast(request)
  // What only reads has a place on its screen that says so.
  const isWrite = request && !request.read && !request.renewsToken
  if (status === 401 && !hidden && isWrite && rules.tellsExpiry(request)) $emit('sign-in-wanted')
  if (status === 0 && !hidden) console.warn($t('messages.networkError'))
  const isTold = status === 500 && !hidden
  if (isTold) toast($t('messages.serviceErr'))
  const timedOut = [504, 524].includes(status) || ['ECONNABORTED', 'ETIMEDOUT'].includes(error.code ?? '')
  return new RequestError(error.message, status, request?.url ?? '', error.response?.data, timedOut, isTold)
}

export function createBackendClient(rules: BackendRules): AxiosInstance {
  // Both back ends know a member by a header, not by a cookie: no request needs to wait for a look at the cookies.
  const client = axios.create({ timeout: 60_000, withXSRFToken: false })
  client.interceptors.request.use((request: OutgoingRequest) => {
    // What one member has typed must not go out with another one's token.
    if (isTakenOver() && !request.signsIn) throw new SessionChangedError()
    rules.prepare(request)
    requireTls(addressOf(request))
    sentBy.set(request, {
      turn: ++turns,
      isMember: hasToken(),
      owner: sessionMemberId(),
      isSameSession: createSessionCheck(),
      isNewestSignIn: createSignInCheck(),
    })
    return request
  })
  client.interceptors.response.use(
    (reply) => readReply(rules, reply),
    async (error: AxiosError | SessionChangedError) => {
      if (error instanceof SessionChangedError) throw error
      if (isForFormerMember(error.config)) throw new SessionChangedError()
      throw await reportFailure(rules, error)
    },
  )
  return client
}
