import { Platform } from 'react-native'

import { parseJson } from '@/base/json'

import { findBridge } from './bridges'

/** Result of a payment step. Errors are returned as results, too: the functions of this file never reject. */
export interface AppPayResult {
  /** PayPal can return the string "true". */
  success?: boolean | 'true'
  message?: string
  resultStatus?: string
  memo?: string
  result?: string
  /** Only PayPal returns these ids. */
  orderId?: string
  payerId?: string
  /** Only payment pages return these fields. */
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

function parseStatus({ resultStatus, memo, result, message }: AppPayResult): AppPayResult {
  return { success: resultStatus === paidStatus, resultStatus, memo, result, message }
}

function parseResult(response: unknown): AppPayResult {
  const result = (response ?? {}) as AppPayResult
  if (typeof result.success === 'boolean') return result
  return result.resultStatus ? parseStatus(result) : { success: true }
}

async function payWithBridge<Request>(
  provider: string,
  bridge: PayBridge<Request> | undefined,
  request: Request,
  parse = parseResult,
): Promise<AppPayResult> {
  if (!bridge) return { success: false, message: `${provider} native bridge not found` }
  try {
    return parse(await bridge.pay(request))
  } catch (error) {
    const name = provider.replace(/Pay$/, '')
    console.warn(`${name} Pay failed:`, String(error))
    return { success: false, message: (error as Error | undefined)?.message || `${name} Pay failed` }
  }
}

/** Pays in the WeChat app. Resolves when the member returns from there. */
export function payWithWechat({ timeStamp, ...params }: WechatPayParams) {
  const bridge = findBridge<PayBridge<WechatPayParams>>('WechatPayBridge', 'WXPayBridge')
  return payWithBridge('WechatPay', bridge, {
    ...params,
    timeStamp: Platform.OS === 'ios' ? String(timeStamp) : timeStamp,
  })
}

export const payWithAlipay = (orderString: string) =>
  payWithBridge('Alipay', findBridge<PayBridge<string>>('AlipayBridge', 'AliPayBridge'), orderString)

interface PaypalRequest {
  type: 'paypalPay'
  /** The PayPal order id. */
  code: string
}

function parsePaypalResult(response: unknown): AppPayResult {
  const result = parsePaypalResponse(response)
  if (!result) throw new Error()
  if (typeof result.success === 'boolean' || result.success === 'true') return result
  if (result.resultStatus) return parseStatus(result)
  return { success: true, payerId: result.payerId, orderId: result.orderId }
}

/** Some versions of the PayPal bridge return a JSON string. */
function parsePaypalResponse(response: unknown): AppPayResult {
  if (typeof response !== 'string' || !response.includes('success')) return response as AppPayResult
  return (parseJson(response) ?? response) as AppPayResult
}

export function payWithPaypal(request: PaypalRequest) {
  const names = Platform.OS === 'ios' ? ['PayPalBridge', 'paypalBridge'] : ['BaseBridge', 'baseBridge']
  return payWithBridge('Paypal', findBridge<PayBridge<PaypalRequest>>(...names), request, parsePaypalResult)
}
