import { Platform } from 'react-native'

import { parseAmount } from '@/base/decimal'
import { hasToken, requireSameSession } from '@/base/session'
import { readPending, findPendingKeys, removePending, storePending } from '@/base/pendingRequests'
import { joinUrl, qebCollectionSite, rechargeItemConfig } from '@/config/site'
import { $t } from '@/i18n/language'
import { payAtProvider } from '@/pages/payment/payAtProvider'
import { payTypes, type ProviderPayType } from '@/pages/payment/payMethods'
import { hasBeenPaid, stopPolling } from '@/pages/payment/payProviders'
import {
  appPayCancelUrl,
  appPaySuccessUrl,
  ecpayRechargeReturnUrl,
  jkopayReturnUrl,
} from '@/pages/payment/returnPages'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { MallPaymentRequest, RechargeGoodsDetail, RechargeOrderLine } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { promptSignIn } from '@/utils/signInPrompt'
import { showSubmitResult } from '@/utils/showSubmitResult'

// Members top up the balance by buying the shop's recharge item. The quantity is the amount.

/** Error responses are shown here, not by the request layer. */
const requestOptions = { headers: { unHideLoading: '1' }, quiet: true }

export const loadRechargeItem = () => mainApi.getRechargeDetail({ param: rechargeItemConfig })

/**
 * Returns the amount to pay: the entered amount or, if the field is empty, the amount of the selected tile. `undefined`
 * if the amount is invalid.
 */
export function rechargeAmount(typed: string, preset: number): number | undefined {
  const amount = typed === '' ? preset : parseAmount(typed)
  return amount && amount > 0 ? amount : undefined
}

const orderLine = (amount: number, item: RechargeGoodsDetail): RechargeOrderLine => {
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

/** Creates a pay order and returns its code. Returns `undefined` after an error that has been shown. */
async function createPayOrder(amount: number, item: RechargeGoodsDetail): Promise<string | undefined> {
  const line = orderLine(amount, item)
  const confirmed = await retryOnce(() =>
    mainApi.confirmOrder({ param: { confirmOrderSkuReqDTOList: [line] } }, requestOptions),
  )
  if (!confirmed?.success) return void showError(confirmed, 'common.prompt.orderFailed')
  const meta = confirmed.data?.confirmOrderSkuRespDTOList?.[0]
  const pricedLine = {
    ...line,
    dealerInfoId: meta?.dealerInfoId,
    dealerItemSpuId: meta?.dealerItemSpuId,
    price: meta?.originalUnitPrice,
  }
  const created = await mainApi.createOrder(
    { param: { createOrderSkuReqDTOList: [pricedLine], giftCardActivityDetailIdList: [] } },
    requestOptions,
  )
  const payOrderCode = created?.success && created.data?.payOrderCode
  return payOrderCode || void showError(created, 'common.orderFailed')
}

// Pay orders are stored until the back end has received the money, since providers report payments late.

const keyPrefix = 'recharge '

/** The latest payment of each pay order, without payments whose request has failed. */
const latestPayments = new Map<string, object | undefined>()

/** Stores a pay order. `terms` are the payment method and amount for which it can be reused. */
const storePayOrder = (payOrderCode: string, terms?: string, startedAt = Date.now()) =>
  storePending(keyPrefix + payOrderCode, { until: startedAt, note: terms })

const findPayOrders = () =>
  findPendingKeys(keyPrefix).map((name) => {
    const { note: terms, until: startedAt = 0 } = readPending<string>(name) ?? {}
    return { payOrderCode: name.slice(keyPrefix.length), terms, startedAt }
  })

/**
 * Returns the pay orders that have been paid since the last call. Throws if the state of a pay order with this amount
 * is unknown.
 */
async function takePaidOrders(amount?: number) {
  const orders = findPayOrders()
  const isPaid = ({ payOrderCode, startedAt, terms }: (typeof orders)[number]) =>
    hasBeenPaid(payOrderCode, startedAt).catch((error) => {
      if (terms?.endsWith(` ${amount}`)) throw error
      console.warn('Failed to load the state of a recharge:', String(error))
      return false
    })
  const states = await requireSameSession(Promise.all(orders.map(isPaid)))
  // Pay orders that the back end does not know must not be reused.
  orders.forEach(({ payOrderCode, startedAt }, index) => {
    if (states[index] === undefined) storePayOrder(payOrderCode, undefined, startedAt)
  })
  const paid = orders.filter((_, index) => states[index])
  if (paid.length) removePending(paid.map(({ payOrderCode }) => keyPrefix + payOrderCode))
  return paid
}

/** Removes paid pay orders from the storage. Ignores the error if another member has signed in. */
const removePaidOrders = () => void takePaidOrders().catch(() => {})

const sitePage = (path: string) => `${joinUrl(qebCollectionSite, path)}?closeWb=true`

/** URLs to which the providers send the member after the payment. */
const returnPages = {
  [payTypes.weChat]: () => ({}),
  [payTypes.alipay]: () => ({
    returnPageUrl: sitePage(appPayCancelUrl),
    successUrl: sitePage(appPaySuccessUrl),
  }),
  [payTypes.jkopay]: () => ({ returnPageUrl: jkopayReturnUrl() }),
  [payTypes.ecpay]: () => ({ returnPageUrl: ecpayRechargeReturnUrl() }),
  [payTypes.paypal]: () => ({ returnPageUrl: sitePage(appPayCancelUrl) }),
} satisfies Record<ProviderPayType, () => Partial<MallPaymentRequest['param']>>

const appOnly: ProviderPayType[] = [payTypes.weChat, payTypes.paypal]

const paymentRequest = (payType: ProviderPayType, payOrderCode: string): MallPaymentRequest => ({
  param: {
    terminal: Platform.OS === 'web' && !appOnly.includes(payType) ? 'h5' : 'app',
    payOrderCode,
    payType,
    ...returnPages[payType](),
  },
})

export interface TopUp {
  amount: number
  payType: ProviderPayType
  item: RechargeGoodsDetail
  /** Called when the balance has changed, or when the member says that they have paid. */
  onPaid: () => void
}

/** Creates the functions with which a screen tops up the balance. Payments only continue while the screen is active. */
export function createTopUps() {
  let isScreenActive = () => false
  /** Codes of the pay orders that the member has tried to pay on this screen. */
  const attempted = new Set<string>()
  /** Code of the pay order whose state is polled. */
  let polledCode = ''

  function pollOnly(payOrderCode: string) {
    stopPolling(polledCode)
    polledCode = payOrderCode
  }

  /** Returns the code of a pay order for this method and amount. Creates one if none can be reused. */
  async function ensurePayOrder({ amount, payType, item, onPaid }: TopUp): Promise<string | undefined> {
    const terms = `${payType} ${amount}`
    const paid = await takePaidOrders(amount)
    if (paid.length) {
      onPaid()
      const isSameRecharge = paid.some((order) => order.terms === terms && attempted.has(order.payOrderCode))
      if (isSameRecharge) return void showToast($t('messages.paySuccess'))
      const openRecords = () => navigationService.navigate('BalanceRecord')
      return void showSubmitResult({ outcome: 'earlier', found: paid }, { openRecords })
    }
    const unpaid = findPayOrders().find((order) => order.terms === terms)
    const payOrderCode = unpaid?.payOrderCode ?? (await requireSameSession(createPayOrder(amount, item)))
    if (payOrderCode) storePayOrder(payOrderCode, terms)
    return payOrderCode
  }

  async function pay(payOrderCode: string, request: TopUp) {
    const { payType, onPaid } = request
    attempted.add(payOrderCode)
    const former = latestPayments.get(payOrderCode)
    const payment = {}
    latestPayments.set(payOrderCode, payment)
    let response
    try {
      response = await requireSameSession(
        mainApi.paymentOrder(paymentRequest(payType, payOrderCode), requestOptions),
      )
    } finally {
      // The member may still approve the former payment in the payment app.
      if (!response?.success) latestPayments.set(payOrderCode, former)
    }
    if (!response?.success) {
      // The pay order may be too old or paid already: the next attempt checks this.
      storePayOrder(payOrderCode)
      return showError(response, 'messages.payFailed')
    }
    if (!isScreenActive()) return
    const onConfirmFinished = () => {
      // If the member submits again after this payment, they want another recharge.
      attempted.delete(payOrderCode)
      onPaid()
      removePaidOrders()
    }
    pollOnly(payOrderCode)
    // Paid pay orders are no longer stored.
    const isPaidAgain = () =>
      latestPayments.get(payOrderCode) !== payment || !readPending(keyPrefix + payOrderCode)
    await payAtProvider(payType, response.data ?? {}, {
      payOrderCode,
      onConfirmFinished,
      isScreenActive,
      isPaidAgain,
    })
  }

  return {
    /** Call on mount. Returns the cleanup, which stops all further steps. */
    open(isFocused = () => true) {
      isScreenActive = isFocused
      // Earlier payments need no message, since the balance that the screen loads includes them.
      removePaidOrders()
      return () => {
        isScreenActive = () => false
        pollOnly('')
      }
    },

    async topUp(request: TopUp): Promise<void> {
      if (!hasToken()) return promptSignIn()
      try {
        const payOrderCode = await ensurePayOrder(request)
        if (payOrderCode && isScreenActive()) await pay(payOrderCode, request)
      } catch (error) {
        if (isScreenActive()) showError(error)
      }
    },
  }
}
