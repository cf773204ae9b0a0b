import { Platform } from 'react-native'

import { isWeChatBrowser } from '@/base/text'
import { pageOrigin } from '@/config/pageOrigin'
import { h5Prefix, joinUrl, qebCollectionSite, urlScheme } from '@/config/site'
import { isFramed } from '@/platform/hostPage'
import type { Id } from '@/services/mainApi/types'

// Where payment providers send the member when they have paid, or have not.

const isWeb = Platform.OS === 'web'

export const appPaySuccessUrl = '/static/html/app_pay_success.html'
export const appPayCancelUrl = '/static/html/app_pay_cancel.html'
export const appPayCallbackUrl = '/static/html/ok_jkopay_callback.html'
export const appEcPayCallbackUrl = '/static/html/ok_ecpay_callback.html'

/** Brings the member back into the app. */
const appLink = `${urlScheme}://to_launch:8080/openApp`

/** A page beside the client, or, for phones, on the shop's own site. */
export const hostedPage = (path: string) =>
  joinUrl(isWeb ? joinUrl(pageOrigin(), h5Prefix) : qebCollectionSite, path)

const phoneReturn = (path: string) =>
  `${hostedPage(path)}?type=recharge&appScheme=${encodeURIComponent(appLink)}&pay=true`

/** The same for recharges and orders. */
export const jkopayReturnUrl = () =>
  isWeb ? `${hostedPage(appPayCallbackUrl)}?type=recharge&pay=true` : phoneReturn(appPayCallbackUrl)

/** Back to a page of the client itself. No session goes along: the provider would read it. */
export function ecpayReturnUrl(page: string) {
  if (!isWeb) return phoneReturn(appEcPayCallbackUrl)
  if (isFramed()) return hostedPage(appEcPayCallbackUrl)
  const address = hostedPage(page)
  return isWeChatBrowser() ? `${address}${address.includes('?') ? '&' : '?'}urlToken=` : address
}

export const ecpayRechargeReturnUrl = () => ecpayReturnUrl('/pages/userPages/income')

export const ecpayOrderReturnUrl = (orderId: Id = '') =>
  ecpayReturnUrl(`/pages/collectiveTransport/ParcelOrderDetail?id=${orderId}&backindex=true`)
