import { Platform, type AlertButton } from 'react-native'

import { isSafeLink } from '@/base/safeLink'
import { timeLeft } from '@/base/timeLeft'
import { $t } from '@/i18n/language'
import { isFramed, postToHostPage } from '@/platform/hostPage'
import { openUrl } from '@/platform/openUrl'
import { openExternal } from '@/platform/openExternal'
import {
  payWithAlipay,
  payWithPaypal,
  payWithWechat,
  type AppPayResult,
  type WechatPayParams,
} from '@/platform/payments'
import { unwrapData, isOutcomeUnknown, isSessionOver } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { PayResponseData } from '@/services/mainApi/types'
import { rethrowUnconfirmed, showError } from '@/utils/errors'
import { showAlert, showToast, dismissAlert } from '@/utils/messages'

import { orReturn, type BridgeAnswer } from './bridgeAnswer'
import { getFetchConfigFromHtml } from './ecpayForm'
import { hostedPage } from './returnPages'

export interface PayConfirmOptions {
  /** Each text has a default that names the provider. */
  confirmTitle?: string
  confirmMessage?: string
  confirmOkText?: string
  confirmCancelText?: string
  /** The member says that the payment is done, or the back end does. */
  onConfirmFinished?: () => void
  onConfirmCancelled?: () => void
  /** The back end is asked about this pay order from the start of the payment on. */
  payOrderCode?: string
  /** Who has left is not asked. */
  isScreenActive?: () => boolean
}

export interface WechatPollOptions {
  payOrderCode: string
  pollIntervalMs?: number
  /** Called once, when the order reads paid. */
  onSuccess?: () => void
}

const isWeb = Platform.OS === 'web'

/** The WeChat data of a pay answer under the names that the app knows. */
export function wechatPayParams(data: PayResponseData = {}): WechatPayParams {
  const given = (data.wxPayAppOrderResult ?? data) as Record<string, string | undefined>
  const first = (...names: string[]) => names.map((name) => given[name]).find(Boolean) ?? ''
  return {
    appId: first('appId', 'appid'),
    nonceStr: first('nonceStr', 'noncestr'),
    partnerId: first('partnerId', 'partnerid'),
    prepayId: first('prepayId', 'prepayid'),
    timeStamp: first('timeStamp', 'timestamp', 'timestampStr'),
    sign: first('sign', 'paySign'),
  }
}

type Provider = 'wechatPay' | 'alipay' | 'paypal' | 'jkopay' | 'ecpay'

/** The buttons of the question that stands about a pay order. */
const questions = new Map<string, AlertButton[]>()
/** Pay orders for which the back end has the money: nobody is asked about them any more. */
const paid = new Set<string>()

/** Asks the member whether the payment is done: of most providers there is no other sign. */
export function confirmPayment(provider: Provider, options: PayConfirmOptions) {
  if (options.payOrderCode && paid.has(options.payOrderCode)) return
  const buttons: AlertButton[] = [
    {
      text: options.confirmCancelText || $t('recharge.alipayConfirmCancel'),
      style: 'cancel',
      onPress: options.onConfirmCancelled,
    },
    { text: options.confirmOkText || $t('recharge.alipayConfirmOk'), onPress: options.onConfirmFinished },
  ]
  if (options.payOrderCode) questions.set(options.payOrderCode, buttons)
  showAlert(
    options.confirmTitle || $t(`recharge.${provider}ConfirmTitle`),
    options.confirmMessage || $t(`recharge.${provider}ConfirmMessage`),
    buttons,
    { mayBeTakenBack: true },
  )
}

const isGone = ({ isScreenActive }: PayConfirmOptions) => isScreenActive?.() === false

/** Also after a failure: the member may have paid all the same. */
async function thenConfirm(provider: Provider, payment: Promise<AppPayResult>, options: PayConfirmOptions) {
  const { payOrderCode, onConfirmFinished } = options
  if (payOrderCode) startPolling({ payOrderCode, onSuccess: onConfirmFinished })
  const result = await orReturn(payment)
  if (isGone(options)) return result
  if (!result.success && !result.isUnanswered) showToast($t('messages.payFailed'))
  confirmPayment(provider, options)
  return result
}

// What the back end knows

const shortestInterval = 1000
const usualInterval = 3000
/** Time in ms in which members pay at a provider, and in which the back end learns of it. */
const paymentTimeoutMs = 10 * 60 * 1000
const polls = new Map<string, ReturnType<typeof setTimeout>>()

export function stopPolling(payOrderCode: string) {
  clearTimeout(polls.get(payOrderCode))
  polls.delete(payOrderCode)
}

/**
 * Whether the back end has received the money for a pay order that was started at `startedAt`. Rejects as long as the
 * member may still be paying; `undefined` if the back end only returns errors, and the payment can't be in progress any more.
 */
export async function hasBeenPaid(payOrderCode: string, startedAt: number): Promise<boolean | undefined> {
  const settings = { headers: { unHideLoading: '1' }, quiet: true }
  const ask = () => mainApi.queryRechargeType({ param: { payOrderCode } }, settings)
  try {
    return Number(unwrapData(await retryOnce(ask))) === 1
  } catch (error) {
    if (isOutcomeUnknown(error) || isSessionOver(error) || timeLeft(paymentTimeoutMs, startedAt)) throw error
    console.warn('The back end does not return the state of a pay order:', String(error))
    return undefined
  }
}

function startPolling({ payOrderCode, pollIntervalMs = usualInterval, onSuccess }: WechatPollOptions) {
  const startedAt = Date.now()
  const askLater = () => {
    const timer = setTimeout(
      async () => {
        const isPaid = await hasBeenPaid(payOrderCode, startedAt).catch(() => false)
        if (polls.get(payOrderCode) !== timer) return
        if (!isPaid && timeLeft(paymentTimeoutMs, startedAt)) return askLater()
        stopPolling(payOrderCode)
        if (!isPaid) return
        paid.add(payOrderCode)
        const question = questions.get(payOrderCode)
        if (question) dismissAlert(question)
        onSuccess?.()
        showToast($t('messages.paySuccess'))
      },
      Math.max(shortestInterval, pollIntervalMs),
    )
    polls.set(payOrderCode, timer)
  }
  stopPolling(payOrderCode)
  askLater()
}

export const wechatAppPay = {
  pay: payWithWechat,
  /**
   * Asks the back end whether the order is paid, whatever the app says, for ten minutes at most. The poll goes on
   * after this has resolved, and after the screen has closed; a newer one for the same order takes its place.
   */
  payAndPoll(params: WechatPayParams, options: WechatPollOptions): Promise<BridgeAnswer> {
    startPolling(options)
    return orReturn(payWithWechat(params))
  },
}

export const alipayAppPay = {
  pay: payWithAlipay,
  payWithConfirm: (orderString: string, options: PayConfirmOptions = {}) =>
    thenConfirm('alipay', payWithAlipay(orderString), options),
}

// PayPal

const confirmDelay = 1000

async function runPaypal(code: string, options: PayConfirmOptions) {
  const { payOrderCode, onConfirmFinished } = options
  if (payOrderCode) startPolling({ payOrderCode, onSuccess: onConfirmFinished })
  const { success, orderId, payerId } = await payWithPaypal({ type: 'paypalPay', code })
  if (!success) showToast($t('messages.payFailed'))
  if (!orderId || !payerId) return showAlert($t('messages.payFailed'))
  const reply = await mainApi
    .payAppconfirmsuccess({ token: orderId, payerID: payerId })
    .catch(rethrowUnconfirmed('messages.paymentUnconfirmed'))
  if (!reply?.success) return showAlert($t('messages.payFailed'), reply?.msg)
  // What PayPal has confirmed is paid, also for who has left.
  setTimeout(
    () => (isGone(options) ? onConfirmFinished?.() : confirmPayment('paypal', options)),
    confirmDelay,
  )
}

export const paypalAppPay = {
  pay: payWithPaypal,
  /** Resolves at once; the payment runs on. */
  async payWithConfirm(orderId: string, options: PayConfirmOptions = {}): Promise<AppPayResult> {
    void runPaypal(orderId, options).catch((error) => isGone(options) || showError(error))
    return { success: true }
  },
}

// Payment pages

/** The page itself leaves on the web; phones open the address beside the client. */
async function openPayPage(address: string): Promise<boolean> {
  if (!isWeb) return openExternal(address)
  openUrl(address)
  return isSafeLink(address)
}

async function payWithJkopay({ redirectUrl }: PayResponseData = {}): Promise<AppPayResult> {
  if (!redirectUrl) return { success: false, message: 'No redirect URL from Jkopay' }
  try {
    const opened = await openPayPage(redirectUrl)
    return opened ? { success: true, redirectUrl } : { success: false, message: 'Cannot open Jkopay URL' }
  } catch (error) {
    console.warn('Jkopay did not open:', String(error))
    return { success: false, message: (error as Error).message || 'Failed to open Jkopay payment' }
  }
}

async function payWithEcpay({ html }: PayResponseData = {}): Promise<AppPayResult> {
  if (!html) return { success: false, message: 'No HTML form from Ecpay' }
  const fetchConfig = getFetchConfigFromHtml(html)
  if (!fetchConfig) return { success: false, message: 'Failed to extract form config from HTML' }
  const query = `fetchConfig=${encodeURIComponent(JSON.stringify(fetchConfig))}`
  const address = `${hostedPage('/static/html/ecpay.html')}?${query}`
  try {
    // ECPay does not show in frames: the page around this one opens it.
    const opened = isFramed()
      ? postToHostPage(`h5Message-openEcpayUrl-${address}`)
      : await openPayPage(address)
    return opened ? { success: true, html } : { success: false, message: 'Cannot open Ecpay URL' }
  } catch (error) {
    console.warn('ECPay did not open:', String(error))
    return { success: false, message: (error as Error).message || 'Failed to open Ecpay payment' }
  }
}

export const jkopayAppPay = {
  pay: payWithJkopay,
  payWithConfirm: (data: PayResponseData, options: PayConfirmOptions = {}) =>
    thenConfirm('jkopay', payWithJkopay(data), options),
}

export const ecpayAppPay = {
  pay: payWithEcpay,
  payWithConfirm: (data: PayResponseData, options: PayConfirmOptions = {}) =>
    thenConfirm('ecpay', payWithEcpay(data), options),
}
