import { Platform } from 'react-native'

import { parseJson } from '@/base/json'

import { findBridge } from './bridges'

/** Result of a payment step. Errors are results, too: the functions of this file never reject. */
export interface AppPayResult {
  /** PayPal: may be the string "true". */
  success?: boolean | 'true'
  message?: string
  resultStatus?: string
  memo?: string
  result?: string
  /** PayPal only. */
  orderId?: string
  payerId?: string
  /** Payment pages only. */
  redirectUrl?: string
  html?: string
}

export interface WechatPayParams {
  appId: string
  nonceStr: string
  partnerId: string
  prepayId: string
  timeStamp: string | number
  sign: string
}

interface PayBridge<Request> {
  pay(request: Request): Promise<unknown>
}

const paidStatus = '9000'

function readStatus({ resultStatus, memo, result, message }: AppPayResult): AppPayResult {
  return { success: resultStatus === paidStatus, resultStatus, memo, result, message }
}

function readAnswer(answer: unknown): AppPayResult {
  const told = (answer ?? {}) as AppPayResult
  if (typeof told.success === 'boolean') return told
  return told.resultStatus ? readStatus(told) : { success: true }
}

async function payThrough<Request>(
  provider: string,
  bridge: PayBridge<Request> | undefined,
  request: Request,
  read = readAnswer,
): Promise<AppPayResult> {
  if (!bridge) return { success: false, message: `${provider} native bridge not found` }
  try {
    return read(await bridge.pay(request))
  } catch (error) {
    const name = provider.replace(/Pay$/, '')
    console.warn(`${name} Pay failed:`, String(error))
    return { success: false, message: (error as Error | undefined)?.message || `${name} Pay failed` }
  }
}

/** Resolves when the member returns from the WeChat app. */
export function payWithWechat({ timeStamp, ...params }: WechatPayParams) {
  const bridge = findBridge<PayBridge<WechatPayParams>>('WechatPayBridge', 'WXPayBridge')
  return payThrough('WechatPay', bridge, {
    ...params,
    timeStamp: Platform.OS === 'ios' ? String(timeStamp) : timeStamp,
  })
}

export const payWithAlipay = (orderString: string) =>
  payThrough('Alipay', findBridge<PayBridge<string>>('AlipayBridge', 'AliPayBridge'), orderString)

interface PaypalRequest {
  type: 'paypalPay'
  /** The PayPal order id. */
  code: string
}

function readPaypalAnswer(answer: unknown): AppPayResult {
  const told = parseAnswer(answer)
  if (!told) throw new Error()
  if (typeof told.success === 'boolean' || told.success === 'true') return told
  if (told.resultStatus) return readStatus(told)
  return { success: true, payerId: told.payerId, orderId: told.orderId }
}

/** Some versions of the bridge return a JSON string. */
function parseAnswer(answer: unknown): AppPayResult {
  if (typeof answer !== 'string' || !answer.includes('success')) return answer as AppPayResult
  return (parseJson(answer) ?? answer) as AppPayResult
}

export function payWithPaypal(request: PaypalRequest) {
  const names = Platform.OS === 'ios' ? ['PayPalBridge', 'paypalBridge'] : ['BaseBridge', 'baseBridge']
  return payThrough('Paypal', findBridge<PayBridge<PaypalRequest>>(...names), request, readPaypalAnswer)
}
