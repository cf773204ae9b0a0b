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
  /** Whether there is all that the provider needs; else the text that says so. */
  lacks: (data: PayResponseData, options: PayConfirmOptions) => string | false
  pay: (data: PayResponseData, options: PayConfirmOptions) => Promise<unknown>
  /** Leaves for its page, where it has one, without a question afterwards. */
  openPage?: (data: PayResponseData) => Promise<AppPayResult>
}

const longestWait = 5 * 60 * 1000

/** Resolves when the order reads paid, when WeChat reports a failure, or after a while without either. */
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
  // Back without an answer: the member may go on, and the back end is asked meanwhile.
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

/** Lets the member pay what the back end has made ready for it in `data`. */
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
