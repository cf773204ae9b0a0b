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

/** An order that a member pays. `id` leads to its detail when it differs from `orderId`. */
export interface PayableOrder extends CreatedOrderInfo {
  id?: Id
}

/** Packing can make a paid order payable once more. */
export const isPaidFor = ({ payFlag, canBePayFlag }: Partial<ParcelOrder>) =>
  parseFlag(payFlag) && !parseFlag(canBePayFlag)

/** The mark of its payment. */
export const paymentKey = ({ orderCode }: PayableOrder) => `order ${orderCode}`

/** What the mark of a payment says of it. */
export interface PaymentNote {
  payType: PayType
  taobaoShopLink?: string
}

/**
 * The member pays it in the shop's Taobao store, or has done so: until the shop has seen the money, it can't be paid in
 * any other way. Not every back end names the way before that; where one does, it may have been changed on another device.
 */
export function waitsForTaobao(order: ParcelOrder): boolean {
  if (isCancelled(order) || parseFlag(order.payFlag) || parseFlag(order.canBePayFlag)) return false
  const noted = readPending<PaymentNote>(paymentKey(order))?.note?.payType
  return String(Number(order.payType) ? order.payType : noted) === payTypes.taobao
}

type ReturnPages = Pick<ShippingOrderPayRequest, 'returnPageUrl' | 'quitUrl'>

/** In what paying a new order and paying a waiting one differ. */
export interface PayRules {
  terminal: string
  /** Where the provider sends the member afterwards. */
  returnPages: Record<ProviderPayType, (orderId?: Id) => ReturnPages>
  /**
   * What says by whom the order is to be paid, where a browser leaves the client for the provider's page, or can open
   * nothing. The way back from the page is to lead to the order, not to a spent form.
   */
  redirectTexts: Partial<Record<ProviderPayType, string>>
  /** Under which the back end is asked whether the order is paid. */
  payOrderCode: (order: PayableOrder, data: PayResponseData) => string | undefined
  /** Whether the member may say that WeChat Pay is done before the back end knows. */
  asksAfterWechat: boolean
  sayPaid: (text: string) => void
  /** For what keeps a provider from opening. */
  sayProblem: (text: string) => void
  /** Before lists of orders load again. */
  newsDelay: number
  /** Where a payment from the balance leads; otherwise to the order. */
  afterBalance?: 'PackageManage'
  detailParams: { backindex?: boolean }
}

const isWeb = Platform.OS === 'web'

export const showTextAlert = (text: string) => showAlert('', getTransfersTextByKey(text))

const appReturnPages = (): ReturnPages => ({
  returnPageUrl: hostedPage(appPaySuccessUrl),
  quitUrl: `${hostedPage(appPayCancelUrl)}?closeWb=true`,
})
const noPages = () => ({})
const jkopayPages = () => ({ returnPageUrl: jkopayReturnUrl() })
const ecpayPages = (orderId?: Id) => ({ returnPageUrl: ecpayOrderReturnUrl(orderId) })

export const newOrderRules: PayRules = {
  terminal: isWeb ? 'h5' : 'app',
  returnPages: {
    [payTypes.weChat]: noPages,
    [payTypes.alipay]: isWeb ? noPages : appReturnPages,
    [payTypes.jkopay]: jkopayPages,
    [payTypes.ecpay]: ecpayPages,
    [payTypes.paypal]: isWeb ? noPages : appReturnPages,
  },
  redirectTexts: isWeb
    ? {
        [payTypes.weChat]: 'messages.wechatPaymentRedirect',
        [payTypes.alipay]: 'messages.alipayPaymentRedirect',
        [payTypes.jkopay]: 'messages.jkopayPaymentRedirect',
        [payTypes.ecpay]: 'messages.ecpayPaymentRedirect',
      }
    : {},
  payOrderCode: ({ payNo }) => payNo,
  asksAfterWechat: false,
  sayPaid: showToast,
  sayProblem: showTextAlert,
  newsDelay: 1000,
  detailParams: { backindex: true },
}

export const unpaidOrderRules: PayRules = {
  terminal: 'app',
  returnPages: {
    [payTypes.weChat]: noPages,
    [payTypes.alipay]: noPages,
    [payTypes.jkopay]: jkopayPages,
    [payTypes.ecpay]: ecpayPages,
    [payTypes.paypal]: noPages,
  },
  redirectTexts: {},
  payOrderCode: ({ payNo }, { payOrderCode }) => payOrderCode || payNo,
  asksAfterWechat: true,
  sayPaid: showTextAlert,
  sayProblem: showToast,
  newsDelay: 0,
  afterBalance: 'PackageManage',
  detailParams: {},
}

export const showPaymentFailed = (text?: string) => showTextAlert(text || $t('messages.payFailed'))
