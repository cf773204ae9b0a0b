import { Platform, type AlertButton } from 'react-native'

import { isSafeLink } from '@/base/safeLink'
import { expectedMemberId } from '@/base/session'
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
import { errorText, rethrowUnconfirmed, showError } from '@/utils/errors'
import { showAlert, showToast, dismissAlert } from '@/utils/messages'
import { hasResponded } from '@/utils/otherApp'

import { resultOrReturn, type BridgeAnswer } from './bridgeAnswer'
import { getFetchConfigFromHtml } from './ecpayForm'
import { payTypes, type ProviderPayType } from './payMethods'
import { hostedPage } from './returnPages'

export interface PayConfirmOptions {
  /** Texts of the dialog that asks whether the member has paid. The default texts name the provider. */
  confirmTitle?: string
  confirmMessage?: string
  confirmOkText?: string
  confirmCancelText?: string
  /** Called when the member or the back end confirms the payment. */
  onConfirmFinished?: () => void
  onConfirmCancelled?: () => void
  /** Pay order whose state is polled from the start of the payment. */
  payOrderCode?: string
  /** Whether the payment screen is still visible. If not, the member isn't asked whether they have paid. */
  isScreenActive?: () => boolean
  /** Whether another payment of the same order has started or succeeded since the time `startedAt`. */
  isPaidAgain?: (startedAt: number) => boolean
}

export interface WechatPollOptions {
  payOrderCode: string
  pollIntervalMs?: number
  /** Called once, when the order is paid. */
  onSuccess?: () => void
}

const isWeb = Platform.OS === 'web'

/** Converts the WeChat data of a payment response to the field names of the app. */
export function wechatPayParams(data: PayResponseData = {}): WechatPayParams {
  const source = (data.wxPayAppOrderResult ?? data) as Record<string, string | undefined>
  const firstOf = (...names: string[]) => names.map((name) => source[name]).find(Boolean) ?? ''
  return {
    appId: firstOf('appId', 'appid'),
    nonceStr: firstOf('nonceStr', 'noncestr'),
    partnerId: firstOf('partnerId', 'partnerid'),
    prepayId: firstOf('prepayId', 'prepayid'),
    timeStamp: firstOf('timeStamp', 'timestamp', 'timestampStr'),
    sign: firstOf('sign', 'paySign'),
  }
}

/** Title and text of the dialog that asks whether the member has paid. */
const confirmTexts: Record<ProviderPayType, [title: string, message: string]> = {
  [payTypes.weChat]: ['recharge.wechatPayConfirmTitle', 'recharge.wechatPayConfirmMessage'],
  [payTypes.alipay]: ['recharge.alipayConfirmTitle', 'recharge.alipayConfirmMessage'],
  [payTypes.jkopay]: ['recharge.jkopayConfirmTitle', 'recharge.jkopayConfirmMessage'],
  [payTypes.ecpay]: ['recharge.ecpayConfirmTitle', 'recharge.ecpayConfirmMessage'],
  [payTypes.paypal]: ['recharge.paypalConfirmTitle', 'recharge.paypalConfirmMessage'],
}

/** Open payment dialogs by pay order. The buttons identify the dialog when it is dismissed. */
const openDialogs = new Map<string, AlertButton[]>()
/** Pay orders that the back end has confirmed as paid: the member isn't asked whether they have paid. */
const paid = new Set<string>()

/** Asks the member whether they have paid, since most providers send the app no result. */
export function confirmPayment(payType: ProviderPayType, options: PayConfirmOptions) {
  if (options.payOrderCode && paid.has(options.payOrderCode)) return
  const buttons: AlertButton[] = [
    {
      text: options.confirmCancelText || $t('recharge.alipayConfirmCancel'),
      style: 'cancel',
      onPress: options.onConfirmCancelled,
    },
    { text: options.confirmOkText || $t('recharge.alipayConfirmOk'), onPress: options.onConfirmFinished },
  ]
  if (options.payOrderCode) openDialogs.set(options.payOrderCode, buttons)
  const [title, message] = confirmTexts[payType]
  showAlert(options.confirmTitle || $t(title), options.confirmMessage || $t(message), buttons, {
    isDismissible: true,
  })
}

const hasLeftScreen = ({ isScreenActive }: PayConfirmOptions) => isScreenActive?.() === false

/**
 * Waits for the provider, then asks the member whether they have paid. Asks after an error, too, since the payment may
 * have succeeded.
 */
async function payThenConfirm(
  payType: ProviderPayType,
  payment: Promise<AppPayResult>,
  options: PayConfirmOptions,
) {
  const { payOrderCode, onConfirmFinished } = options
  if (payOrderCode) startPolling({ payOrderCode, onSuccess: onConfirmFinished })
  const result = await resultOrReturn(payment)
  if (hasLeftScreen(options)) return result
  if (!result.success && !result.hasNoResult) showToast($t('messages.payFailed'))
  confirmPayment(payType, options)
  return result
}

// Polling

const minIntervalMs = 1000
const defaultIntervalMs = 3000
/** Time in ms that a payment may take. */
const paymentTimeoutMs = 10 * 60 * 1000
const polls = new Map<string, ReturnType<typeof setTimeout>>()

export function stopPolling(payOrderCode: string) {
  clearTimeout(polls.get(payOrderCode))
  polls.delete(payOrderCode)
}

/**
 * Whether the back end has received the money for a pay order. `undefined` if it still returns an error response after
 * the timeout of the payment; rejects after other errors.
 */
export async function hasBeenPaid(payOrderCode: string, startedAt: number): Promise<boolean | undefined> {
  const settings = { headers: { unHideLoading: '1' }, quiet: true }
  const loadState = () => mainApi.queryRechargeType({ param: { payOrderCode } }, settings)
  try {
    return Number(unwrapData(await retryOnce(loadState))) === 1
  } catch (error) {
    if (isOutcomeUnknown(error) || isSessionOver(error) || timeLeft(paymentTimeoutMs, startedAt)) throw error
    console.warn('The back end does not return the state of a pay order:', String(error))
    return undefined
  }
}

function startPolling({ payOrderCode, pollIntervalMs = defaultIntervalMs, onSuccess }: WechatPollOptions) {
  const startedAt = Date.now()
  const memberId = expectedMemberId()
  const intervalMs = Math.max(minIntervalMs, pollIntervalMs)
  // Counts checks instead of time: phones stop timers while the member pays in another app.
  let checksLeft = Math.floor(paymentTimeoutMs / intervalMs)
  const scheduleCheck = () => {
    checksLeft--
    const timer = setTimeout(async () => {
      const isPaid = await hasBeenPaid(payOrderCode, startedAt).catch(() => false)
      if (polls.get(payOrderCode) !== timer) return
      if (!isPaid && checksLeft > 0) return scheduleCheck()
      stopPolling(payOrderCode)
      if (!isPaid) return
      paid.add(payOrderCode)
      const dialog = openDialogs.get(payOrderCode)
      if (dialog) dismissAlert(dialog)
      onSuccess?.()
      // Another member may have signed in meanwhile.
      if (memberId === expectedMemberId()) showToast($t('messages.paySuccess'))
    }, intervalMs)
    polls.set(payOrderCode, timer)
  }
  stopPolling(payOrderCode)
  scheduleCheck()
}

export const wechatAppPay = {
  pay: payWithWechat,
  /**
   * Opens WeChat, and polls the back end for ten minutes in the foreground, whatever WeChat reports and even if the
   * screen is closed. A new payment of the same order restarts the polling.
   */
  payAndPoll(params: WechatPayParams, options: WechatPollOptions): Promise<BridgeAnswer> {
    startPolling(options)
    return resultOrReturn(payWithWechat(params))
  },
}

export const alipayAppPay = {
  pay: payWithAlipay,
  payWithConfirm: (orderString: string, options: PayConfirmOptions = {}) =>
    payThenConfirm(payTypes.alipay, payWithAlipay(orderString), options),
}

// PayPal

const confirmDelayMs = 1000

/** Confirms a PayPal payment to the back end, then asks the member whether they have paid. */
async function confirmPaypal({ success, orderId, payerId }: AppPayResult, options: PayConfirmOptions) {
  if (!success) showToast($t('messages.payFailed'))
  if (!orderId || !payerId) return showAlert($t('messages.payFailed'))
  const reply = await mainApi
    .payAppconfirmsuccess({ token: orderId, payerID: payerId })
    .catch(rethrowUnconfirmed('messages.paymentUnconfirmed'))
  if (!reply?.success) return showAlert($t('messages.payFailed'), errorText(reply, 'messages.serviceErr'))
  await new Promise((resolve) => setTimeout(resolve, confirmDelayMs))
  // Finishes the payment even if the member has left the screen, since PayPal has confirmed it.
  if (hasLeftScreen(options)) options.onConfirmFinished?.()
  else confirmPayment(payTypes.paypal, options)
}

export const paypalAppPay = {
  pay: payWithPaypal,
  /**
   * Resolves when the member is asked whether they have paid, after an error, or when they return from PayPal without a
   * response. A late response still counts, unless the order has been paid again since.
   */
  async payWithConfirm(orderId: string, options: PayConfirmOptions = {}): Promise<AppPayResult> {
    const { payOrderCode, onConfirmFinished, isPaidAgain } = options
    const startedAt = Date.now()
    const memberId = expectedMemberId()
    if (payOrderCode) startPolling({ payOrderCode, onSuccess: onConfirmFinished })
    const payment = payWithPaypal({ type: 'paypalPay', code: orderId })
    const confirm = (result: AppPayResult) =>
      confirmPaypal(result, options).catch((error) => hasLeftScreen(options) || showError(error))
    const isCurrent = () => memberId === expectedMemberId() && !isPaidAgain?.(startedAt)
    if (await hasResponded(payment)) await confirm(await payment)
    else void payment.then((result) => (isCurrent() ? confirm(result) : undefined))
    return { success: true }
  },
}

// Payment pages

/** Web: the payment page replaces the app in its browser tab. Native: it opens outside the app. */
async function openPayPage(url: string): Promise<boolean> {
  if (!isWeb) return openExternal(url)
  openUrl(url)
  return isSafeLink(url)
}

async function payWithJkopay({ redirectUrl }: PayResponseData = {}): Promise<AppPayResult> {
  if (!redirectUrl) return { success: false, message: 'No redirect URL from Jkopay' }
  try {
    const opened = await openPayPage(redirectUrl)
    return opened ? { success: true, redirectUrl } : { success: false, message: 'Cannot open Jkopay URL' }
  } catch (error) {
    console.warn('Failed to open Jkopay:', String(error))
    return { success: false, message: (error as Error).message || 'Failed to open Jkopay payment' }
  }
}

async function payWithEcpay({ html }: PayResponseData = {}): Promise<AppPayResult> {
  if (!html) return { success: false, message: 'No HTML form from Ecpay' }
  const fetchConfig = getFetchConfigFromHtml(html)
  if (!fetchConfig) return { success: false, message: 'Failed to extract form config from HTML' }
  const query = `fetchConfig=${encodeURIComponent(JSON.stringify(fetchConfig))}`
  const url = `${hostedPage('/static/html/ecpay.html')}?${query}`
  try {
    // ECPay can't be shown in a frame, so the embedding window opens it.
    const opened = isFramed() ? postToHostPage(`h5Message-openEcpayUrl-${url}`) : await openPayPage(url)
    return opened ? { success: true, html } : { success: false, message: 'Cannot open Ecpay URL' }
  } catch (error) {
    console.warn('Failed to open ECPay:', String(error))
    return { success: false, message: (error as Error).message || 'Failed to open Ecpay payment' }
  }
}

export const jkopayAppPay = {
  pay: payWithJkopay,
  payWithConfirm: (data: PayResponseData, options: PayConfirmOptions = {}) =>
    payThenConfirm(payTypes.jkopay, payWithJkopay(data), options),
}

export const ecpayAppPay = {
  pay: payWithEcpay,
  payWithConfirm: (data: PayResponseData, options: PayConfirmOptions = {}) =>
    payThenConfirm(payTypes.ecpay, payWithEcpay(data), options),
}
