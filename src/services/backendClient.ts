import axios, { AxiosError, type AxiosInstance, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'

import { $emit, $on } from '@/base/events'
import { $t, currentLanguage, isTraditionalChinese } from '@/i18n/language'

import { RequestFailure, type ApiResponse } from './envelope'

export type OutgoingRequest = InternalAxiosRequestConfig

/** Where the two back ends differ. */
export interface BackendRules {
  /** Sets base address, tokens and language on a request. */
  prepare(request: OutgoingRequest): void
  keepTokens(reply: AxiosResponse): void
  convertsScript(address: string): boolean
  isSuccess(body: ApiResponse): boolean
  silentMessages: string[]
  /** A reply that its caller wants with status and headers. */
  wantsWholeReply?(request: OutgoingRequest): boolean
  /** Whether an expired sign-in on this request is worth a message. */
  toastsExpiry(request: OutgoingRequest): boolean
}

const localeHeaders: Record<string, string> = { 'zh-Hans': 'zh', 'zh-Hant': 'cht', en: 'en', ja: 'jp' }
export const localeHeader = () => localeHeaders[currentLanguage()]

/** The services may not reach up to the messages of `utils`; the overlay hears the same event. */
const toast = (text: string) => $emit('PAGE_TOAST_SHOW', { text, type: 'info', duration: 2000 })

export const addressOf = (request: { baseURL?: string; url?: string }) =>
  /^https?:\/\//.test(request.url ?? '')
    ? request.url!
    : `${(request.baseURL ?? '').replace(/\/+$/, '')}/${(request.url ?? '').replace(/^\/+/, '')}`

const originOf = (address: string) => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase()

/** Credentials go to the back end's own origin only, and are taken from nowhere else. */
export const isSameOrigin = (request: { baseURL?: string; url?: string }, own: string) =>
  originOf(addressOf(request)) !== undefined && originOf(addressOf(request)) === originOf(own)

function hidesToast(request?: { data?: unknown; quiet?: boolean }) {
  if (request?.quiet) return true
  const data = request?.data
  if (typeof data === 'string') return data.includes('hideToastTip')
  return Boolean((data as { param?: { hideToastTip?: unknown } } | undefined)?.param?.hideToastTip)
}

let signOuts = 0
const sentAfter = new WeakMap<object, number>()
/** A reply that comes after the sign-out must not sign the member in again. */
export const isOfThisSession = (request: object) => sentAfter.get(request) === signOuts
$on('user-logout', () => signOuts++)
$on('user-logouted', () => signOuts++)

async function inTraditionalScript<Body>(body: Body): Promise<Body> {
  try {
    const { traditionalized } = await import('@/base/chineseScript')
    return JSON.parse(traditionalized(JSON.stringify(body))) as Body
  } catch {
    return body
  }
}

async function readReply(rules: BackendRules, reply: AxiosResponse) {
  const request = reply.config
  if (isTraditionalChinese() && rules.convertsScript(request.url ?? '')) {
    reply.data = await inTraditionalScript(reply.data)
  }
  if (rules.wantsWholeReply?.(request)) return reply
  if (isOfThisSession(request)) rules.keepTokens(reply)
  const body = reply.data
  if (typeof body !== 'object' || body === null || rules.isSuccess(body)) return body
  if (body.msg && !hidesToast(request) && !rules.silentMessages.includes(body.msg)) toast(String(body.msg))
  return body
}

function reportFailure(rules: BackendRules, error: AxiosError) {
  const request = error.config
  const status = error.response?.status ?? 0
  const path = (request?.url ?? '').split('?')[0]
  // Never headers or bodies: they hold tokens and passwords.
  console.warn(`${(request?.method ?? 'get').toUpperCase()} ${path} failed: ${status} ${error.message}`)
  const hidden = hidesToast(request)
  if (status === 401 && !hidden && request && rules.toastsExpiry(request)) toast($t('messages.pleaseReLogin'))
  if (status === 0 && !hidden) console.warn($t('messages.networkError'))
  if (status === 500 && !hidden) toast($t('messages.serviceErr'))
  const timedOut = error.code === AxiosError.ECONNABORTED || error.code === AxiosError.ETIMEDOUT
  return new RequestFailure(error.message, status, request?.url ?? '', error.response?.data, timedOut)
}

export function createBackendClient(rules: BackendRules): AxiosInstance {
  const client = axios.create({ timeout: 60_000 })
  client.interceptors.request.use((request) => {
    rules.prepare(request)
    sentAfter.set(request, signOuts)
    return request
  })
  client.interceptors.response.use(
    (reply) => readReply(rules, reply),
    (error: AxiosError) => Promise.reject(reportFailure(rules, error)),
  )
  return client
}
