import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { createState } from '@/base/listeners'
import { requireSameSession } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import { readPending, isInFlight, storePending, wasInFlight } from '@/base/pendingRequests'
import { $t } from '@/i18n/language'
import { isCancelled, notifyListsChangedLater } from '@/pages/parcels/shippingOrder'
import { openExternal } from '@/platform/openExternal'
import { isSessionOver } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type {
  Amount,
  Id,
  PayResponseData,
  Quotation,
  ShippingOrderPayRequest,
} from '@/services/mainApi/types'
import { sendTracked } from '@/services/sendTracked'
import { waitForOutcome } from '@/services/waitForOutcome'
import { copyText } from '@/utils/copyText'
import { errorText, showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { notifyListsChanged } from '@/utils/notifyListsChanged'
import { StackActions } from '@/utils/stackActions'

import { loadAmountDue, priceOf, type OrderTerms } from './amountDue'
import { providers } from './payAtProvider'
import { isAtProvider, payTypes, type PayType, type ProviderPayType } from './payMethods'
import { confirmPayment, wechatAppPay, wechatPayParams, type PayConfirmOptions } from './payProviders'
import {
  isPaidFor,
  paymentKey,
  showPaymentFailed,
  showTextAlert,
  type PayableOrder,
  type PaymentNote,
  type PayRules,
  waitsForTaobao,
} from './payRules'

export interface PayState {
  /** `{}` until there is an order to pay. */
  order: PayableOrder
  isPaying: boolean
  isTaobaoShown: boolean
  /** The current amount, once it has been loaded. */
  due?: Quotation
}

/** The payment that the member starts with the pay button. */
export interface Payment {
  payType: PayType
  /** Id of the shop. */
  dealerInfoId?: Id
  terms: OrderTerms
  /** The amount shown next to the button. */
  price?: Amount
  currencySymbol?: string
  taobaoShopLink?: string
}

/** Replaces the payment screen, even if another screen covers it. */
export type ReplaceScreen = (
  action: ReturnType<typeof StackActions.replace | typeof StackActions.popTo>,
) => void

const { wallet, offline, taobao, weChat, paypal } = payTypes
const immediateTypes: PayType[] = [wallet, offline]
const wechatConfirmDelayMs = 2000
/** Safari: a site can only open a window within a second after a tap. */
const taobaoDelayMs = Platform.OS === 'web' ? 300 : 1000
const redirectDelayMs = 500
/** Time in ms after its creation in which a new order can't have been paid in another tab or on another device. */
const newOrderMs = 1000
/** How long the device remembers that an order is being paid in the Taobao store, in ms. */
const taobaoNoteMs = 14 * 24 * 60 * 60_000

/** Pays a shipping order by any of the shop's payment methods. Used for new orders and for existing unpaid ones. */
export function createPaymentFlow(rules: PayRules, leave: ReplaceScreen) {
  const { state, patch, get, subscribe } = createState<PayState>({
    order: {},
    isPaying: false,
    isTaobaoShown: false,
  })
  let payment: Partial<Payment> = {}
  let isOpen = false
  let isScreenFocused = () => true
  let hasLeft = false
  /** Whether the order may have been paid, although the app has received no confirmation. */
  let isPaymentUnconfirmed = false

  /**
   * Leaves the payment screen, but only once: a late response must not close a screen that the member has opened since.
   */
  function leaveFor(action: Parameters<ReplaceScreen>[0]) {
    if (!isOpen || hasLeft) return
    hasLeft = true
    leave(action)
  }

  /** Ignores calls while an earlier one is running, so that a double tap doesn't pay twice. */
  async function once(work: () => Promise<void>) {
    if (state.isPaying || hasLeft) return
    patch({ isPaying: true })
    try {
      await work()
    } catch (error) {
      showError(error)
    } finally {
      patch({ isPaying: false })
    }
  }

  function reloadOrderLists() {
    if (rules.reloadsListsAtOnce) notifyListsChanged()
    notifyListsChangedLater()
  }

  /** Notifies other screens that their data of the order is out of date. */
  const notifySettled = (isExpected = false) =>
    $emit('shipping-order-settled', { ...state.order, isExpected })

  function finish(route: 'ParcelOrderDetail' | 'OrderPage' = 'ParcelOrderDetail', isExpected = false) {
    const { id, orderId } = state.order
    const params = route === 'ParcelOrderDetail' ? { id: id ?? orderId, ...rules.detailParams } : undefined
    reloadOrderLists()
    notifySettled(isExpected)
    // `popTo` returns to the target if it is below this screen. If another screen covers this one, `replace` keeps that
    // screen open.
    const createAction = isScreenActive() ? StackActions.popTo : StackActions.replace
    leaveFor(createAction(route, params))
  }

  const isScreenActive = () => isOpen && !hasLeft && isScreenFocused()

  function finishPaid(text = 'messages.paySuccess') {
    const show = isScreenActive() ? rules.showPaid : showToast
    show($t(text))
    // `finish` also reloads the lists of orders: the member may have opened one that still shows the order as unpaid.
    if (payment.payType !== wallet || !rules.screenAfterBalance || !isScreenActive()) return finish()
    notifySettled()
    notifyListsChangedLater()
    leaveFor(StackActions.popTo(rules.screenAfterBalance, {}))
  }

  /** Shows that the order was cancelled, by the shop or on another device. */
  function finishCancelled() {
    const show = isScreenActive() ? showTextAlert : showToast
    show($t('messages.orderHasBeenCancelled'))
    finish()
  }

  /**
   * Loads the state of the order. `expected` means a payment in the Taobao store, `false` an unpaid order, and
   * `undefined` that the state failed to load.
   */
  async function findOutcome(): Promise<'paid' | 'cancelled' | 'expected' | false | undefined> {
    try {
      const id = state.order.id ?? state.order.orderId!
      const { data } = await retryOnce((options) =>
        mainApi.getParceOrderDetailInfo({ id }, { ...options, untranslated: true }),
      )
      if (!data) return undefined
      if (isCancelled(data)) return 'cancelled'
      if (isPaidFor(data)) return 'paid'
      return waitsForTaobao(data) && 'expected'
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('The state of an order failed to load:', String(error))
      return undefined
    }
  }

  const pendingKey = () => paymentKey(state.order)
  /**
   * Whether an earlier payment from this device may have succeeded. Its pending request keeps a note until the outcome
   * is known.
   */
  const canBeOwnPayment = () => isPaymentUnconfirmed || Boolean(readPending(pendingKey())?.note)

  /**
   * Returns whether the order needs no further payment, and shows the reason. Also returns `true` if the check failed.
   */
  async function isSettled(): Promise<boolean> {
    const isOwnPayment = canBeOwnPayment()
    const outcome = await waitForOutcome(pendingKey(), findOutcome, 'messages.checkingPayment')
    if (outcome === 'paid') finishPaid(isOwnPayment ? undefined : 'messages.orderHasBeenPaid')
    if (outcome === 'cancelled') finishCancelled()
    if (outcome === 'expected') patch({ isTaobaoShown: true })
    if (outcome === undefined)
      showTextAlert($t(isOwnPayment ? 'messages.paymentUnconfirmed' : 'feedback.loadFailed'))
    return outcome !== false
  }

  /**
   * Returns `false` and asks the member to confirm if the amount is higher than shown. A coupon may have been used on
   * another device, for example.
   */
  async function confirmAmount(newPayment: Payment): Promise<boolean> {
    const { terms, price, currencySymbol = '' } = newPayment
    const reply = await requireSameSession(loadAmountDue(state.order.orderCode, terms))
    const due = priceOf(reply?.data)
    if (due === undefined || due === null) {
      // The back end returns no amount if the order was paid elsewhere.
      if (await isSettled()) return false
      throw reply
    }
    patch({ due: reply.data })
    if (Number(due) <= Number(price)) return true
    if (!isScreenActive()) return false
    const payNewAmount = () => void once(() => run({ ...newPayment, price: due }))
    showAlert(
      $t('common.prompt.systemNotice'),
      $t('messages.amountChanged', { amount: currencySymbol + due }),
      [
        { text: $t('actions.cancel'), style: 'cancel' },
        { text: $t('actions.pay'), onPress: payNewAmount },
      ],
    )
    return false
  }

  function toRequest({ payType, terms, dealerInfoId }: Payment): ShippingOrderPayRequest {
    const { order } = state
    const { terminal } = rules
    return {
      userCouponId: terms.userCouponId || null,
      integral: terms.integral || null,
      dealerInfoId,
      orderCode: order.orderCode,
      ...(isAtProvider(payType) && {
        terminal,
        payTerminal: terminal,
        ...rules.returnPages[payType](order.orderId),
      }),
      serviceProductId: order.productId,
      payOrderCode: order.payNo,
      payType,
      orderId: order.orderId,
      deliveryOrderCode: order.deliveryOrderCode,
      param: { hideToastTip: 1 },
    }
  }

  async function payThroughWechat(data: PayResponseData, { payOrderCode = '' }: PayConfirmOptions) {
    const payment = wechatAppPay
      .payAndPoll(wechatPayParams(data), { payOrderCode, onSuccess: () => finish() })
      .then(({ success, hasNoResult }) => {
        if (!success && !hasNoResult && isScreenActive()) showToast($t('messages.payFailed'))
      })
    if (!rules.asksAfterWechat) return payment
    // WeChat sends no result if members switch back to the app manually, so a dialog asks whether they have paid.
    const answer = new Promise<void>((resolve) => {
      const onConfirmFinished = () => finish('OrderPage')
      const promptMember = () =>
        isScreenActive() &&
        confirmPayment(weChat, { payOrderCode, onConfirmFinished, onConfirmCancelled: resolve })
      setTimeout(promptMember, wechatConfirmDelayMs)
    })
    await Promise.race([payment, answer])
  }

  async function payAt(payType: ProviderPayType, data: PayResponseData) {
    const { findError, pay, openPage } = providers[payType]
    const redirectText = rules.redirectTexts?.[payType]
    if (redirectText && !openPage) return showToast($t(redirectText))
    const key = pendingKey()
    const options: PayConfirmOptions = {
      payOrderCode: rules.payOrderCode(state.order, data),
      onConfirmFinished: () => finish(),
      isScreenActive,
      isPaidAgain: (startedAt) => state.isPaying || wasInFlight(key, startedAt),
    }
    const errorKey = findError(data, options)
    if (errorKey) return (payType === paypal ? showToast : rules.showProblem)($t(errorKey))
    if (payType === weChat) return payThroughWechat(data, options)
    if (!redirectText || !openPage) return pay(data, options)
    showToast($t(redirectText))
    finish()
    // Waits until the browser shows the URL of the order, so that the payment page's back button leads there.
    await new Promise((resolve) => setTimeout(resolve, redirectDelayMs))
    const { success } = await openPage(data)
    if (!success) showToast($t('messages.payFailed'))
  }

  /** Last step of the payment methods without a provider. */
  const completions: Record<Exclude<PayType, ProviderPayType>, () => void> = {
    [wallet]: () => finishPaid(),
    [offline]: () => finishPaid(),
    [taobao]: () => patch({ isTaobaoShown: true }),
  }

  /**
   * Pays the order, or asks the member to select a payment method. `sentAt` is the time when a new order was requested:
   * right after that, no other device can have paid it.
   */
  async function run(newPayment: Payment | undefined, sentAt = 0) {
    if (!newPayment) return showTextAlert($t('messages.pleaseSelectPaymentMethod'))
    payment = newPayment
    const { payType, taobaoShopLink } = newPayment
    // An earlier payment may have succeeded although its response was lost.
    if (canBeOwnPayment() && (await isSettled())) return
    if (!(await confirmAmount(newPayment))) return
    // Rechecks the order, which may have been paid in another tab or on another device. Don't `await` anything between
    // this check and the request.
    const isNewOrder = !isPaymentUnconfirmed && !isInFlight(pendingKey()) && timeLeft(newOrderMs, sentAt) > 0
    if (!isNewOrder && (await isSettled())) return
    if (!isScreenActive()) return
    // Payments at a provider need no check after a lost response, since the payment page only opens with the response.
    const pendingKeys = isAtProvider(payType) ? [] : pendingKey()
    const note: PaymentNote = { payType, taobaoShopLink }
    let reply
    try {
      reply = await sendTracked(pendingKeys, () => mainApi.payQzUserOrderV2(toRequest(newPayment)), note)
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('Lost the response to a payment:', String(error))
      isPaymentUnconfirmed = true
      if (!(await isSettled())) showPaymentFailed()
      return
    }
    if (!reply?.success) {
      // Browsers resend a request if the connection breaks: the payment may have succeeded although the second request
      // was rejected.
      const outcome = await findOutcome()
      if (outcome === 'paid') return finishPaid('messages.orderHasBeenPaid')
      if (outcome === 'cancelled') return finishCancelled()
      return showPaymentFailed(errorText(reply, 'messages.payFailed'))
    }
    isPaymentUnconfirmed = true
    // Makes other tabs repeat a check of the order that they sent before this payment. Also replaces the note of an
    // earlier payment in the Taobao store.
    storePending(pendingKey(), {
      until: Date.now(),
      ...(payType === taobao && { note, keptFor: taobaoNoteMs }),
    })
    if (!isScreenActive() && !immediateTypes.includes(payType)) return reloadOrderLists()
    if (isAtProvider(payType)) await payAt(payType, reply.data ?? {})
    else completions[payType]()
  }

  const copyOrderCode = () => copyText(state.order.deliveryOrderCode ?? '', 'messages.orderCodeCopied')

  async function openTaobaoShop(link: string) {
    if (!(await openExternal(link))) rules.showProblem($t('messages.failedToOpenTaobao'))
  }

  function closeTaobao() {
    patch({ isTaobaoShown: false })
    finish(undefined, true)
  }

  return {
    get,
    subscribe,
    /** Call on mount; returns the cleanup. `isFocused` returns whether no other screen covers this one. */
    open(isFocused = () => true) {
      isOpen = true
      isScreenFocused = isFocused
      return () => {
        isOpen = false
      }
    },
    isScreenActive,
    patch,
    /** Continues with an existing order, which may have been paid already. */
    adopt(order: PayableOrder) {
      isPaymentUnconfirmed = true
      patch({ order })
    },
    /** Waits for a payment that was sent before the tab was reloaded or the screen was opened again. */
    async resume(order: PayableOrder) {
      if (!isInFlight(paymentKey(order))) return
      await once(async () => {
        patch({ order })
        payment = { ...payment, ...readPending<PaymentNote>(pendingKey())?.note }
        await isSettled()
      })
    },
    once,
    run,
    leaveFor,

    /**
     * Payment in the shop's Taobao store: the member places an order there that contains the number of the shipping
     * order.
     */
    taobao: {
      /** Shows the instructions for paying in the Taobao store again. */
      open(
        order: PayableOrder,
        shopLink = readPending<PaymentNote>(paymentKey(order))?.note?.taobaoShopLink,
      ) {
        payment = { ...payment, payType: taobao, taobaoShopLink: shopLink }
        patch({ order, isTaobaoShown: true })
      },
      copyOrderCode: () => void (state.order.deliveryOrderCode && copyOrderCode()),
      copyShopLink: () =>
        void (payment.taobaoShopLink && copyText(payment.taobaoShopLink, 'messages.copySuccess')),
      confirm() {
        const link = payment.taobaoShopLink
        copyOrderCode()
        if (link) setTimeout(() => openTaobaoShop(link), taobaoDelayMs)
        closeTaobao()
      },
      close: closeTaobao,
    },
  }
}
