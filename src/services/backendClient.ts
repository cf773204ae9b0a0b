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

/** Options of a request besides URL and body. */
export interface RequestFlags {
  /** Whether the request only reads data: it can be retried, and its screen shows the errors. */
  read?: boolean
  /** Whether the token in the response starts a new session. */
  signsIn?: boolean
  /**
   * Called before the new session starts. If it returns `false`, the current session stays, and the caller gets an
   * error response.
   */
  confirmSession?: (reply: ApiResponse) => Promise<boolean>
  /** Whether the caller retries with a new token after a 401. This first 401 doesn't ask the member to sign in. */
  renewsToken?: boolean
  /** Whether to show no toast for errors, because the caller shows them. */
  quiet?: boolean
}

export type OutgoingRequest = InternalAxiosRequestConfig & RequestFlags

/** The differences between the two back ends. */
interface BackendRules {
  /** Sets base URL, tokens and language. */
  prepare(request: OutgoingRequest): void
  storeTokens(reply: AxiosResponse): void
  convertsScript(address: string): boolean
  isSuccess(body: ApiResponse): boolean
  silentMessages: string[]
  /** Whether the caller needs the status and headers of the response, too. */
  needsFullResponse?(request: OutgoingRequest): boolean
  /** Whether a 401 on this request opens the sign-in prompt. */
  promptsSignIn(request: OutgoingRequest): boolean
}

const localeHeaders: Record<NonChineseLanguage, string> & Record<string, string> = {
  'zh-Hans': 'zh',
  'zh-Hant': 'cht',
  en: 'en',
  ja: 'jp',
}
export const localeHeader = () => localeHeaders[currentLanguage()]

/** Emits an event, since `services` must not import the toasts of `utils`. */
const toast = (text: string, isRead = false) =>
  $emit('PAGE_TOAST_SHOW', { text, type: 'info', duration: 2000, isReadError: isRead })

const addressOf = (request: { baseURL?: string; url?: string }) =>
  /^https?:\/\//.test(request.url ?? '')
    ? request.url!
    : `${(request.baseURL ?? '').replace(/\/+$/, '')}/${(request.url ?? '').replace(/^\/+/, '')}`

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase()

/** Whether a request goes to a back end's own origin. Credentials are sent only there, and accepted only from there. */
export const isSameOrigin = (request: { baseURL?: string; url?: string }, ownUrl: string) =>
  originOf(addressOf(request)) !== undefined && originOf(addressOf(request)) === originOf(ownUrl)

const isOnThisDevice = /^http:\/\/(localhost|127\.0\.0\.1|\[::1\])([:/]|$)/i

/** Release builds of the native apps: throws for unencrypted URLs, except those of the device itself. */
export function requireTls(address: string, isDevelopment = __DEV__ || Platform.OS === 'web') {
  if (isDevelopment || !/^http:/i.test(address) || isOnThisDevice.test(address)) return
  throw new AxiosError('Unencrypted connections are not allowed', AxiosError.ERR_NETWORK)
}

/** Returns no body for a GET, because browsers reject it. */
export const bodyFor = (method: string, data: unknown) =>
  method === 'GET' ? undefined : Array.isArray(data) ? data : { ...(data as object) }

function isToastHidden(request?: { data?: unknown } & RequestFlags) {
  if (request?.quiet) return true
  const data = request?.data
  if (typeof data === 'string') return data.includes('hideToastTip')
  return Boolean((data as { param?: { hideToastTip?: unknown } } | undefined)?.param?.hideToastTip)
}

interface Sender {
  /** Number of the request: earlier requests have lower numbers. */
  turn: number
  isMember: boolean
  memberId: string
  isSameSession: () => boolean
  isNewestSignIn: () => boolean
}
const sentBy = new WeakMap<object, Sender>()
let turns = 0
/** `turn` of the sign-in request that started the current session. */
let signInTurn = 0

/**
 * Whether the session in which the request was sent still exists. If not, the response must not restore the former
 * member's tokens.
 */
export const isOfThisSession = (request: object) =>
  Boolean(sentBy.get(request)?.isSameSession()) && ownsStorage()

/**
 * Whether to drop the response, because somebody has signed in since the request was sent. Another member must not see
 * the result, nor may the caller continue with their token; if it is the same member, only reads are dropped.
 */
const isForFormerMember = (request?: OutgoingRequest) => {
  const sender = request && sentBy.get(request)
  if (!sender?.isMember || request?.signsIn || sender.isNewestSignIn()) return false
  return Boolean(request?.read) || sender.memberId !== sessionMemberId()
}

async function openSession(rules: BackendRules, reply: AxiosResponse) {
  const { confirmSession } = reply.config as OutgoingRequest
  const isAllowed = !confirmSession || (await confirmSession(reply.data))
  // If two sign-ins overlap, the one sent last wins, whichever response arrives first.
  const turn = sentBy.get(reply.config)?.turn ?? 0
  if (turn < signInTurn) throw new SessionChangedError()
  if (!isAllowed) return false
  signInTurn = turn
  startSession(reply.data?.data?.id)
  rules.storeTokens(reply)
  return true
}

async function toTraditionalChinese<Body>(body: Body): Promise<Body> {
  try {
    const { traditionalized } = await import('@/base/chineseScript')
    return JSON.parse(traditionalized(JSON.stringify(body))) as Body
  } catch {
    return body
  }
}

/** Whether visitors may send the request: sign-in, verification codes, registration. */
const isForVisitors = ({ url = '', signsIn }: OutgoingRequest) => signsIn || url.includes('/auth/')

/**
 * Whether the error response means that the member must sign in. After a session has expired, the back end treats the
 * member as a visitor and returns such a response instead of a 401.
 */
const isForMissingSignIn = (request: OutgoingRequest, { success }: ApiResponse) =>
  success === false && isExpired() && !sentBy.get(request)?.isMember && !isForVisitors(request)

type IsSuccess = BackendRules['isSuccess']

function successOf(body: ApiResponse, isSuccess: IsSuccess, isRead: boolean): boolean | undefined {
  const { success, status, code, msg, data } = body
  if (success !== undefined) return Boolean(success)
  if (!isSuccess(body)) return code === undefined && !msg ? undefined : false
  if (isRead || String(status) !== '200' || isSuccess({ ...body, status: undefined })) return true
  // For a write, status 200 may only mean that there is a response: an error code in the same response wins.
  return Boolean(data) || ['', '1', '200'].includes(String(code ?? ''))
}

/**
 * Sets `success` of a response and returns it, or `undefined` if the response doesn't say whether the request worked.
 * Some services only send a `code`, `status` or `msg`.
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
    reply.data = await toTraditionalChinese(reply.data)
  }
  // If the body isn't a record, the response is cut off or comes from a proxy.
  const body: ApiResponse | undefined = isRecord(reply.data) ? reply.data : undefined
  if (body && rules.needsFullResponse?.(request)) return reply
  const success = body && settleSuccess(body, rules.isSuccess, Boolean(request.read))
  const isAccepted = success || Boolean(body?.data?.success)
  if (request.signsIn && reply.headers.authorization && isAccepted) {
    if (!(await openSession(rules, reply))) return { success: false }
    return { ...body, success: true }
  }
  // If a sign-in has no usable response, it is unknown to which member the token belongs.
  if (isOfThisSession(request) && (body || !request.signsIn)) rules.storeTokens(reply)
  if (!body || (success === undefined && !request.read)) {
    const nothing = new AxiosError('No response from the back end', undefined, request, reply.request)
    throw await reportFailure(rules, nothing)
  }
  if (success !== false) return body
  if (isForMissingSignIn(request, body)) {
    const unauthorizedReply = { ...reply, status: 401 }
    throw await reportFailure(
      rules,
      new AxiosError('Not signed in', undefined, request, reply.request, unauthorizedReply),
    )
  }
  if (!body.msg) return body
  await waitForVocabulary()
  if (isToastHidden(request) || rules.silentMessages.includes(body.msg)) return body
  toast(String(body.msg), request.read)
  return body
}

async function reportFailure(rules: BackendRules, error: AxiosError) {
  await waitForTexts()
  const request = error.config as OutgoingRequest | undefined
  const status = error.response?.status ?? 0
  const path = (request?.url ?? '').split('?')[0]
  // Never log headers or bodies: they contain tokens and passwords.
  console.warn(`${(request?.method ?? 'get').toUpperCase()} ${path} failed: ${status} ${error.message}`)
  const hidden = isToastHidden(request)
  // Failed reads show their error on the screen. Only writes open the sign-in prompt.
  const isWrite = request && !request.read && !request.renewsToken
  if (status === 401 && !hidden && isWrite && rules.promptsSignIn(request)) $emit('sign-in-wanted')
  if (status === 0 && !hidden) console.warn($t('messages.networkError'))
  const isShown = status === 500 && !hidden
  if (isShown) toast($t('messages.serviceErr'))
  const timedOut = [504, 524].includes(status) || ['ECONNABORTED', 'ETIMEDOUT'].includes(error.code ?? '')
  return new RequestError(error.message, status, request?.url ?? '', error.response?.data, timedOut, isShown)
}

export function createBackendClient(rules: BackendRules): AxiosInstance {
  // Both back ends identify members by a header, so there is no need to parse cookies for each request.
  const client = axios.create({ timeout: 60_000, withXSRFToken: false })
  client.interceptors.request.use((request: OutgoingRequest) => {
    // If another tab has signed in another member, this member's input must not be sent with the new member's token.
    if (isTakenOver() && !request.signsIn) throw new SessionChangedError()
    rules.prepare(request)
    requireTls(addressOf(request))
    sentBy.set(request, {
      turn: ++turns,
      isMember: hasToken(),
      memberId: sessionMemberId(),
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
