import { $t } from '@/i18n/language'
import type { AppPayResult } from '@/platform/payments'
import type { PayResponseData } from '@/services/mainApi/types'
import { showToast } from '@/utils/messages'

import { payTypes, type ProviderPayType } from './payMethods'
import {
  alipayAppPay,
  ecpayAppPay,
  jkopayAppPay,
  paypalAppPay,
  wechatAppPay,
  wechatPayParams,
  type PayConfirmOptions,
} from './payProviders'

interface Provider {
  /** Returns the key of an error text if `data` or `options` are incomplete, otherwise `false`. */
  findError: (data: PayResponseData, options: PayConfirmOptions) => string | false
  pay: (data: PayResponseData, options: PayConfirmOptions) => Promise<unknown>
  /** Opens the provider's payment page, without asking afterwards whether the member has paid. */
  openPage?: (data: PayResponseData) => Promise<AppPayResult>
}

const timeoutMs = 5 * 60 * 1000

/** Resolves when the order is paid, when WeChat reports an error, or after a timeout. */
async function payByWechat(
  data: PayResponseData,
  { payOrderCode = '', onConfirmFinished }: PayConfirmOptions,
) {
  let end = () => {}
  const isOver = new Promise<void>((resolve) => (end = resolve))
  const onSuccess = () => {
    onConfirmFinished?.()
    end()
  }
  const result = await wechatAppPay.payAndPoll(wechatPayParams(data), { payOrderCode, onSuccess })
  // The member has returned from WeChat without a result: they can continue while the back end is polled.
  if (result.hasNoResult) return
  if (!result.success) return showToast($t('messages.payFailed'))
  const timer = setTimeout(end, timeoutMs)
  await isOver
  clearTimeout(timer)
}

export const providers: Record<ProviderPayType, Provider> = {
  [payTypes.weChat]: {
    findError: (_, { payOrderCode }) => !payOrderCode && 'messages.orderFailed',
    pay: payByWechat,
  },
  [payTypes.alipay]: {
    findError: ({ html }) => !html && 'messages.orderFailed',
    pay: ({ html }, options) => alipayAppPay.payWithConfirm(html!, options),
  },
  [payTypes.jkopay]: {
    findError: ({ redirectUrl }) => !redirectUrl && 'messages.orderFailed',
    pay: jkopayAppPay.payWithConfirm,
    openPage: jkopayAppPay.pay,
  },
  [payTypes.ecpay]: {
    findError: ({ html }) => !html && 'messages.orderFailed',
    pay: ecpayAppPay.payWithConfirm,
    openPage: ecpayAppPay.pay,
  },
  [payTypes.paypal]: {
    findError: ({ paypayAppOrderResult }) => !paypayAppOrderResult?.orderId && 'messages.paypalOrderFailed',
    pay: ({ paypayAppOrderResult }, options) =>
      paypalAppPay.payWithConfirm(paypayAppOrderResult!.orderId!, options),
  },
}

/** Lets the member pay at a provider. `data` is the back end's response to the payment request. */
export async function payAtProvider(
  payType: ProviderPayType,
  data: PayResponseData,
  options: PayConfirmOptions,
) {
  const { findError, pay } = providers[payType]
  const errorKey = findError(data, options)
  if (errorKey) showToast($t(errorKey))
  else await pay(data, options)
}
