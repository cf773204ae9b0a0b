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
  lacks: (data: PayResponseData, options: PayConfirmOptions) => string | false
  pay: (data: PayResponseData, options: PayConfirmOptions) => Promise<unknown>
  /** Opens the provider's payment page, without asking afterwards whether the member has paid. */
  openPage?: (data: PayResponseData) => Promise<AppPayResult>
}

const longestWait = 5 * 60 * 1000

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
  // The member has returned without a result. They can continue while the back end is polled.
  if (result.isUnanswered) return
  if (!result.success) return showToast($t('messages.payFailed'))
  const timer = setTimeout(end, longestWait)
  await isOver
  clearTimeout(timer)
}

export const providers: Record<ProviderPayType, Provider> = {
  [payTypes.weChat]: {
    lacks: (_, { payOrderCode }) => !payOrderCode && 'messages.orderFailed',
    pay: payByWechat,
  },
  [payTypes.alipay]: {
    lacks: ({ html }) => !html && 'messages.orderFailed',
    pay: ({ html }, options) => alipayAppPay.payWithConfirm(html!, options),
  },
  [payTypes.jkopay]: {
    lacks: ({ redirectUrl }) => !redirectUrl && 'messages.orderFailed',
    pay: jkopayAppPay.payWithConfirm,
    openPage: jkopayAppPay.pay,
  },
  [payTypes.ecpay]: {
    lacks: ({ html }) => !html && 'messages.orderFailed',
    pay: ecpayAppPay.payWithConfirm,
    openPage: ecpayAppPay.pay,
  },
  [payTypes.paypal]: {
    lacks: ({ paypayAppOrderResult }) => !paypayAppOrderResult?.orderId && 'messages.paypalOrderFailed',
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
  const { lacks, pay } = providers[payType]
  const lacking = lacks(data, options)
  if (lacking) showToast($t(lacking))
  else await pay(data, options)
}
