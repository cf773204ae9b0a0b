import { Platform } from 'react-native'

import { parseAmount } from '@/base/decimal'
import { joinUrl, qebCollectionSite, rechargeItemConfig } from '@/config/site'
import { $t } from '@/i18n/language'
import { payTypeOf, type PayMethod } from '@/pages/payment/payMethods'
import {
  alipayAppPay,
  ecpayAppPay,
  hasBeenPaid,
  jkopayAppPay,
  paypalAppPay,
  stopPolling,
  wechatAppPay,
  wechatPayParams,
  type PayConfirmOptions,
} from '@/pages/payment/payProviders'
import {
  appPayCancelUrl,
  appPaySuccessUrl,
  ecpayRechargeReturnUrl,
  jkopayReturnUrl,
} from '@/pages/payment/returnPages'
import { mainApi } from '@/services/mainApi'
import type { MallPaymentRequest, PayResponseData, RechargeGoodsDetail } from '@/services/mainApi/types'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

// The balance is topped up by buying the shop's recharge item: the amount is the quantity bought.

/** What is refused is told here. */
const unhidden = { headers: { unHideLoading: '1' }, quiet: true }

export const loadRechargeItem = () => mainApi.getRechargeDetail({ param: rechargeItemConfig })

/** A typed amount wins over a tile. Nothing when it is no amount to pay. */
export function rechargeAmount(typed: string, preset: number): number | undefined {
  const amount = typed === '' ? preset : parseAmount(typed)
  return amount && amount > 0 ? amount : undefined
}

const orderLine = (amount: number, item: RechargeGoodsDetail) => {
  const sku = item.dealerItemSkuRespDTOS?.[0]
  return {
    dealerShopLivePlanId: null,
    dealerShopLiveStreamerId: null,
    dealerShopId: item.dealerShopId,
    dealerItemSkuId: sku?.id,
    spItemSkuSpecConfig: $t('common.充值支付订单'),
    buyAmount: amount,
    dealerItemSpuTitle: item.title,
    dealerItemSpuIconUrl: sku?.iconUrl,
    inventory: sku?.inventory,
  }
}

/** The code of the new pay order, or nothing after a refusal that the member has been told of. */
async function createPayOrder(amount: number, item: RechargeGoodsDetail): Promise<string | undefined> {
  const line = orderLine(amount, item)
  const confirmed = await mainApi.confirmOrder({ param: { confirmOrderSkuReqDTOList: [line] } }, unhidden)
  if (!confirmed?.success) return void tellFailure(confirmed, 'common.prompt.orderFailed')
  const meta = confirmed.data?.confirmOrderSkuRespDTOList?.[0]
  const priced = {
    ...line,
    dealerInfoId: meta?.dealerInfoId,
    dealerItemSpuId: meta?.dealerItemSpuId,
    price: meta?.originalUnitPrice,
  }
  const created = await mainApi.createOrder(
    { param: { createOrderSkuReqDTOList: [priced], giftCardActivityDetailIdList: [] } },
    unhidden,
  )
  const payOrderCode = created?.success && created.data?.payOrderCode
  return payOrderCode || void tellFailure(created, 'common.orderFailed')
}

const appOnly = ['weChat', 'paypal']
const sitePage = (path: string) => `${joinUrl(qebCollectionSite, path)}?closeWb=true`

function paymentRequest(method: PayMethod, payOrderCode: string): MallPaymentRequest {
  const returnPages: Record<string, object> = {
    alipay: { returnPageUrl: sitePage(appPayCancelUrl), successUrl: sitePage(appPaySuccessUrl) },
    paypal: { returnPageUrl: sitePage(appPayCancelUrl) },
    jkopay: { returnPageUrl: jkopayReturnUrl() },
    ecpay: { returnPageUrl: ecpayRechargeReturnUrl() },
  }
  return {
    param: {
      terminal: Platform.OS === 'web' && !appOnly.includes(method.value) ? 'h5' : 'app',
      payOrderCode,
      payType: payTypeOf(method),
      ...returnPages[method.value],
    },
  } as MallPaymentRequest
}

interface Road {
  /** Whether the answer holds what the provider needs; else the text that says so. */
  lacks?: (data: PayResponseData) => string | false
  pay: (data: PayResponseData, options: PayConfirmOptions) => Promise<unknown>
}

const roads: Record<string, Road> = {
  alipay: {
    lacks: (data) => !data.html && 'messages.orderFailed',
    pay: (data, options) => alipayAppPay.payWithConfirm(data.html!, options),
  },
  paypal: {
    lacks: (data) => !data.paypayAppOrderResult?.orderId && 'messages.paypalOrderFailed',
    pay: (data, options) => paypalAppPay.payWithConfirm(data.paypayAppOrderResult!.orderId!, options),
  },
  jkopay: {
    lacks: (data) => !data.redirectUrl && 'messages.orderFailed',
    pay: jkopayAppPay.payWithConfirm,
  },
  ecpay: {
    lacks: (data) => !data.html && 'messages.orderFailed',
    pay: ecpayAppPay.payWithConfirm,
  },
}

const longestWait = 5 * 60 * 1000

/** Resolves when the order reads paid, when WeChat reports a failure, or after a while without either. */
async function payByWechat(data: PayResponseData, payOrderCode: string, onPaid: () => void) {
  let end = () => {}
  const isOver = new Promise<void>((resolve) => (end = resolve))
  const onSuccess = () => {
    onPaid()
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

export interface TopUp {
  amount: number
  method: PayMethod
  item: RechargeGoodsDetail
  /** The balance has changed, or the member says so. */
  onPaid: () => void
}

/** Recharges the balance, for as long as the member is there to pay. */
export function createTopUps() {
  let isHere = () => false
  /** It may still be paid, or be paid already: the same amount by the same method needs no second one. */
  let unpaid: { payOrderCode: string; terms: string } | undefined
  /** The back end is asked for the state of this pay order. */
  let watched = ''

  function watch(payOrderCode: string) {
    stopPolling(watched)
    watched = payOrderCode
  }

  function settle(payOrderCode: string, { onPaid }: TopUp) {
    if (unpaid?.payOrderCode === payOrderCode) unpaid = undefined
    onPaid()
  }

  /** The pay order for these terms, made if there is none that could be paid. */
  async function ensurePayOrder(wish: TopUp): Promise<string | undefined> {
    const { amount, method, item } = wish
    const terms = `${method.value} ${amount}`
    if (unpaid?.terms === terms) {
      const { payOrderCode } = unpaid
      if (!(await hasBeenPaid(payOrderCode))) return payOrderCode
      showToast($t('messages.paySuccess'))
      return void settle(payOrderCode, wish)
    }
    const payOrderCode = await createPayOrder(amount, item)
    unpaid = payOrderCode ? { payOrderCode, terms } : undefined
    return payOrderCode
  }

  async function pay(payOrderCode: string, wish: TopUp) {
    const { method } = wish
    const answer = await mainApi.paymentOrder(paymentRequest(method, payOrderCode), unhidden)
    if (!answer?.success) {
      unpaid = undefined
      return tellFailure(answer, 'messages.payFailed')
    }
    if (!isHere()) return
    const data = answer.data ?? {}
    const onConfirmFinished = () => settle(payOrderCode, wish)
    watch(payOrderCode)
    if (method.value === 'weChat') return payByWechat(data, payOrderCode, onConfirmFinished)
    const road = roads[method.value]
    const lacking = road?.lacks?.(data)
    if (lacking) showToast($t(lacking))
    else await road?.pay(data, { payOrderCode, onConfirmFinished, isHere })
  }

  return {
    /** The screen is there; the result tells that it has gone, and with it all further steps. */
    open(isFocused = () => true) {
      isHere = isFocused
      return () => {
        isHere = () => false
        watch('')
      }
    },

    async topUp(wish: TopUp): Promise<void> {
      try {
        const payOrderCode = await ensurePayOrder(wish)
        if (payOrderCode && isHere()) await pay(payOrderCode, wish)
      } catch (error) {
        if (isHere()) tellFailure(error)
      }
    },
  }
}
