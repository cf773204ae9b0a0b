import { Platform } from 'react-native'

import { isWeChatBrowser } from '@/base/text'
import { pageOrigin } from '@/config/pageOrigin'
import { h5Prefix, joinUrl, qebCollectionSite, urlScheme } from '@/config/site'
import { isFramed } from '@/platform/hostPage'
import type { Id } from '@/services/mainApi/types'

// URLs to which payment providers return the member.

const isWeb = Platform.OS === 'web'

export const appPaySuccessUrl = '/static/html/app_pay_success.html'
export const appPayCancelUrl = '/static/html/app_pay_cancel.html'
export const appPayCallbackUrl = '/static/html/ok_jkopay_callback.html'
export const appEcPayCallbackUrl = '/static/html/ok_ecpay_callback.html'

/** URL that opens the native app. */
const appLink = `${urlScheme}://to_launch:8080/openApp`

/** URL of a static page: next to the web app, or on the service's H5 site for native apps. */
export const hostedPage = (path: string) =>
  joinUrl(isWeb ? joinUrl(pageOrigin(), h5Prefix) : qebCollectionSite, path)

const phoneReturn = (path: string) =>
  `${hostedPage(path)}?type=recharge&appScheme=${encodeURIComponent(appLink)}&pay=true`

/** URL with which Jkopay returns the member after a top-up or an order. */
export const jkopayReturnUrl = () =>
  isWeb ? `${hostedPage(appPayCallbackUrl)}?type=recharge&pay=true` : phoneReturn(appPayCallbackUrl)

/** URL with which ECPay returns the member to the app. It contains no session, since the provider could read it. */
export function ecpayReturnUrl(page: string) {
  if (!isWeb) return phoneReturn(appEcPayCallbackUrl)
  if (isFramed()) return hostedPage(appEcPayCallbackUrl)
  const address = hostedPage(page)
  return isWeChatBrowser() ? `${address}${address.includes('?') ? '&' : '?'}urlToken=` : address
}

export const ecpayRechargeReturnUrl = () => ecpayReturnUrl('/pages/userPages/income')

export const ecpayOrderReturnUrl = (orderId: Id = '') =>
  ecpayReturnUrl(`/pages/collectiveTransport/ParcelOrderDetail?id=${orderId}&backindex=true`)
