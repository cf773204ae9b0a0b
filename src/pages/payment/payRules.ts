import { Platform } from 'react-native'

import { parseFlag } from '@/base/json'
import { readPending } from '@/base/pendingRequests'
import { $t } from '@/i18n/language'
import { isCancelled } from '@/pages/parcels/shippingOrder'
import type {
  CreatedOrderInfo,
  Id,
  ParcelOrder,
  PayResponseData,
  ShippingOrderPayRequest,
} from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showAlert, showToast } from '@/utils/messages'

import { payTypes, type PayType, type ProviderPayType } from './payMethods'
import {
  appPayCancelUrl,
  appPaySuccessUrl,
  ecpayOrderReturnUrl,
  hostedPage,
  jkopayReturnUrl,
} from './returnPages'

/** An order to pay. `id` is the id for its detail screen, by default `orderId`. */
export interface PayableOrder extends CreatedOrderInfo {
  id?: Id
}

/** Whether the order needs no payment. `payFlag` isn't enough, since packing can make a paid order payable again. */
export const isPaidFor = ({ payFlag, canBePayFlag }: Partial<ParcelOrder>) =>
  parseFlag(payFlag) && !parseFlag(canBePayFlag)

/** Key of an order's payment among the pending requests. */
export const paymentKey = ({ orderCode }: PayableOrder) => `order ${orderCode}`

/** Stored on devices with the pending payment: don't rename its fields. */
export interface PaymentNote {
  payType: PayType
  taobaoShopLink?: string
}

/**
 * Whether the order is being paid in the shop's Taobao store, which excludes other payment methods until the shop has
 * received the money. Falls back to the payment type stored on this device if the back end sends none.
 */
export function waitsForTaobao(order: ParcelOrder): boolean {
  if (isCancelled(order) || parseFlag(order.payFlag) || parseFlag(order.canBePayFlag)) return false
  const storedPayType = readPending<PaymentNote>(paymentKey(order))?.note?.payType
  return String(Number(order.payType) ? order.payType : storedPayType) === payTypes.taobao
}

type ReturnPages = Pick<ShippingOrderPayRequest, 'returnPageUrl' | 'quitUrl'>

/** The differences between paying a new order and paying an existing one. */
export interface PayRules {
  terminal: string
  /** URLs to which the provider returns the member. */
  returnPages: Record<ProviderPayType, (orderId?: Id) => ReturnPages>
  /**
   * Web: messages shown when the browser leaves the app for a payment page, or if the provider has none. The order's
   * details open first, so that the browser's back button leads there, not to the submitted form.
   */
  redirectTexts?: Record<ProviderPayType, string | undefined>
  /** Returns the code with which the back end is polled for the payment. */
  payOrderCode: (order: PayableOrder, data: PayResponseData) => string | undefined
  /** Whether a dialog asks the member if they have paid with WeChat. */
  asksAfterWechat: boolean
  showPaid: (text: string) => void
  /** Shows an error if a provider or the Taobao store can't be opened. */
  showProblem: (text: string) => void
  /** Whether lists of orders reload immediately, not only once they reflect the payment. */
  reloadsListsAtOnce?: boolean
  /** Screen that opens after a payment from the balance. Default: the order's details. */
  screenAfterBalance?: 'PackageManage'
  detailParams: { backindex?: boolean }
}

const isWeb = Platform.OS === 'web'

export const showTextAlert = (text: string) => showAlert('', getTransfersTextByKey(text))

const appReturnPages = (): ReturnPages => ({
  returnPageUrl: hostedPage(appPaySuccessUrl),
  quitUrl: `${hostedPage(appPayCancelUrl)}?closeWb=true`,
})
const noReturnPages = () => ({})
const jkopayPages = () => ({ returnPageUrl: jkopayReturnUrl() })
const ecpayPages = (orderId?: Id) => ({ returnPageUrl: ecpayOrderReturnUrl(orderId) })

export const newOrderRules: PayRules = {
  terminal: isWeb ? 'h5' : 'app',
  returnPages: {
    [payTypes.weChat]: noReturnPages,
    [payTypes.alipay]: isWeb ? noReturnPages : appReturnPages,
    [payTypes.jkopay]: jkopayPages,
    [payTypes.ecpay]: ecpayPages,
    [payTypes.paypal]: isWeb ? noReturnPages : appReturnPages,
  },
  redirectTexts: isWeb
    ? {
        [payTypes.weChat]: 'messages.wechatPaymentRedirect',
        [payTypes.alipay]: 'messages.alipayPaymentRedirect',
        [payTypes.jkopay]: 'messages.jkopayPaymentRedirect',
        [payTypes.ecpay]: 'messages.ecpayPaymentRedirect',
        [payTypes.paypal]: undefined,
      }
    : undefined,
  payOrderCode: ({ payNo }) => payNo,
  asksAfterWechat: false,
  showPaid: showToast,
  showProblem: showTextAlert,
  detailParams: { backindex: true },
}

export const unpaidOrderRules: PayRules = {
  terminal: 'app',
  returnPages: {
    [payTypes.weChat]: noReturnPages,
    [payTypes.alipay]: noReturnPages,
    [payTypes.jkopay]: jkopayPages,
    [payTypes.ecpay]: ecpayPages,
    [payTypes.paypal]: noReturnPages,
  },
  payOrderCode: ({ payNo }, { payOrderCode }) => payOrderCode || payNo,
  asksAfterWechat: true,
  showPaid: showTextAlert,
  showProblem: showToast,
  reloadsListsAtOnce: true,
  screenAfterBalance: 'PackageManage',
  detailParams: {},
}

export const showPaymentFailed = (text?: string) => showTextAlert(text || $t('messages.payFailed'))
