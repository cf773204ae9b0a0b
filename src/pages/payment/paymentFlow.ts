import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { createState } from '@/base/listeners'
import { requireSameSession } from '@/base/session'
import { timeLeft } from '@/base/timeLeft'
import { readPending, isInFlight, storePending } from '@/base/pendingRequests'
import { $t } from '@/i18n/language'
import { isCancelled } from '@/pages/parcels/shippingOrder'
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
import { getTransfersTextByKey } from '@/services/translation'
import { waitForOutcome } from '@/services/waitForOutcome'
import { copyText } from '@/utils/copyText'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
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
const paidAtOnce: PayType[] = [wallet, offline]
const wechatQuestionDelay = 2000
/** Safari: a site can only open a window within a second after a tap. */
const taobaoDelay = Platform.OS === 'web' ? 300 : 1000
const pageDelay = 500
/** Time in ms in which no other tab or device can have found and paid a new order. */
const newsHolds = 1000
/** How long the link to the Taobao store is kept, in ms: members may come back for it. */
const longestTaobaoPayment = 14 * 24 * 60 * 60_000

/**
 * Pays a shipping order by any of the shop's methods. Used by the sheet of a new order and the screen of an unpaid one.
 */
export function createPaymentFlow(rules: PayRules, leave: ReplaceScreen) {
  const { state, patch, get, subscribe } = createState<PayState>({
    order: {},
    isPaying: false,
    isTaobaoShown: false,
  })
  let payment: Partial<Payment> = {}
  let isOpen = false
  let isInSight = () => true
  let hasLeft = false
  /** Whether the order may have been paid, although the app has received no confirmation. */
  let isInDoubt = false

  /**
   * Leaves the screen, but only once: a late response must not take the member away from where they have gone since.
   */
  function leaveFor(action: Parameters<ReplaceScreen>[0]) {
    if (!isOpen || hasLeft) return
    hasLeft = true
    leave(action)
  }

  /** Runs one thing at a time: a second press is ignored. */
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

  function announce() {
    const tell = () => $emit('create-collection-order-success')
    if (rules.newsDelay) setTimeout(tell, rules.newsDelay)
    else tell()
  }

  /** Makes the screens below update their copy of the order. */
  const outdate = (isExpected = false) => $emit('shipping-order-settled', { ...state.order, isExpected })

  function finish(route: 'ParcelOrderDetail' | 'OrderPage' = 'ParcelOrderDetail', isExpected = false) {
    const { id, orderId } = state.order
    const params = route === 'ParcelOrderDetail' ? { id: id ?? orderId, ...rules.detailParams } : undefined
    announce()
    outdate(isExpected)
    // The target may be below this screen in the stack. If another screen covers this one, that stays open.
    const lead = isScreenActive() ? StackActions.popTo : StackActions.replace
    leaveFor(lead(route, params))
  }

  const isScreenActive = () => isOpen && !hasLeft && isInSight()

  function finishPaid(text = 'messages.paySuccess') {
    const say = isScreenActive() ? rules.sayPaid : showToast
    say($t(text))
    // The member may have gone to a list that still shows the order as unpaid: `finish` also reloads the lists.
    if (payment.payType !== wallet || !rules.afterBalance || !isScreenActive()) return finish()
    outdate()
    leaveFor(StackActions.popTo(rules.afterBalance, {}))
  }

  /** The order was cancelled by the shop or on another device. */
  function finishCancelled() {
    const say = isScreenActive() ? showTextAlert : showToast
    say($t('messages.orderHasBeenCancelled'))
    finish()
  }

  /** Loads the state of the order. `false` if it is unpaid, `undefined` if its state failed to load. */
  async function findOutcome(): Promise<'paid' | 'cancelled' | 'expected' | false | undefined> {
    try {
      const id = state.order.id ?? state.order.orderId!
      const { data } = await retryOnce((how) =>
        mainApi.getParceOrderDetailInfo({ id }, { ...how, untranslated: true }),
      )
      if (!data) return undefined
      if (isCancelled(data)) return 'cancelled'
      if (isPaidFor(data)) return 'paid'
      return waitsForTaobao(data) && 'expected'
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('The state of the order is not known:', String(error))
      return undefined
    }
  }

  const mark = () => paymentKey(state.order)
  /**
   * Whether a payment of this device may have succeeded. A record without a note is of a payment that got its response.
   */
  const mayBeOurs = () => isInDoubt || Boolean(readPending(mark())?.note)

  /**
   * Checks whether the order still needs a payment, and shows the outcome if not. Also returns `true` if the check
   * failed.
   */
  async function isSettled(): Promise<boolean> {
    const isOurs = mayBeOurs()
    const outcome = await waitForOutcome(mark(), findOutcome, 'messages.checkingPayment')
    if (outcome === 'paid') finishPaid(isOurs ? undefined : 'messages.orderHasBeenPaid')
    if (outcome === 'cancelled') finishCancelled()
    if (outcome === 'expected') patch({ isTaobaoShown: true })
    if (outcome === undefined)
      showTextAlert($t(isOurs ? 'messages.paymentUnconfirmed' : 'feedback.loadFailed'))
    return outcome !== false
  }

  /**
   * Whether the member has seen the current amount. If it has risen, they have to confirm it: a coupon may have been
   * used on another device, for example.
   */
  async function isAmountSeen(next: Payment): Promise<boolean> {
    const { terms, price, currencySymbol = '' } = next
    const reply = await requireSameSession(loadAmountDue(state.order.orderCode, terms))
    const due = priceOf(reply?.data)
    if (due === undefined || due === null) {
      // An order that was paid elsewhere has no amount.
      if (await isSettled()) return false
      throw reply
    }
    patch({ due: reply.data })
    if (Number(due) <= Number(price)) return true
    if (!isScreenActive()) return false
    const payAll = () => void once(() => run({ ...next, price: due }))
    showAlert(
      $t('common.prompt.systemNotice'),
      $t('messages.amountChanged', { amount: currencySymbol + due }),
      [
        { text: $t('actions.cancel'), style: 'cancel' },
        { text: $t('actions.pay'), onPress: payAll },
      ],
    )
    return false
  }

  function request({ payType, terms, dealerInfoId }: Payment): ShippingOrderPayRequest {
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
      .then(({ success, isUnanswered }) => {
        if (!success && !isUnanswered && isScreenActive()) showToast($t('messages.payFailed'))
      })
    if (!rules.asksAfterWechat) return payment
    // Members who switch back from WeChat themselves leave its bridge without a result, so they are asked.
    const answer = new Promise<void>((resolve) => {
      const onConfirmFinished = () => finish('OrderPage')
      const ask = () =>
        isScreenActive() &&
        confirmPayment('wechatPay', { payOrderCode, onConfirmFinished, onConfirmCancelled: resolve })
      setTimeout(ask, wechatQuestionDelay)
    })
    await Promise.race([payment, answer])
  }

  async function payAt(payType: ProviderPayType, data: PayResponseData) {
    const { lacks, pay, openPage } = providers[payType]
    const redirectText = rules.redirectTexts[payType]
    if (redirectText && !openPage) return showToast($t(redirectText))
    const options: PayConfirmOptions = {
      payOrderCode: rules.payOrderCode(state.order, data),
      onConfirmFinished: () => finish(),
      isScreenActive,
    }
    const lacking = lacks(data, options)
    if (lacking) return (payType === paypal ? showToast : rules.sayProblem)($t(lacking))
    if (payType === weChat) return payThroughWechat(data, options)
    if (!redirectText || !openPage) return pay(data, options)
    showToast($t(redirectText))
    finish()
    // The URL must be that of the order before the browser leaves the app.
    await new Promise((goOn) => setTimeout(goOn, pageDelay))
    const { success } = await openPage(data)
    if (!success) showToast($t('messages.payFailed'))
  }

  /** The last step of payments that need no provider. */
  const ends: Record<Exclude<PayType, ProviderPayType>, () => void> = {
    [wallet]: () => finishPaid(),
    [offline]: () => finishPaid(),
    [taobao]: () => patch({ isTaobaoShown: true }),
  }

  /**
   * Pays the order; without a method, the member is asked to select one. A new order, whose creation was sent at
   * `madeAt`, needs no last check, unless its creation or its amount took long.
   */
  async function run(next: Payment | undefined, madeAt = 0) {
    if (!next) return showTextAlert($t('messages.pleaseSelectPaymentMethod'))
    payment = next
    const { payType, taobaoShopLink } = next
    // First find out what has become of an earlier payment.
    if (mayBeOurs() && (await isSettled())) return
    if (!(await isAmountSeen(next))) return
    // The last check: the order may have been paid in another tab or on another device since it was loaded. Don't
    // `await` anything between this check and the request.
    const isNews = !isInDoubt && !isInFlight(mark()) && timeLeft(newsHolds, madeAt) > 0
    if (!isNews && (await isSettled())) return
    if (!isScreenActive()) return
    // At a provider, the member pays on its page, which only opens after the response. A lost response needs no check.
    const marks = isAtProvider(payType) ? [] : mark()
    const note: PaymentNote = { payType, taobaoShopLink }
    let reply
    try {
      reply = await sendTracked(marks, () => mainApi.payQzUserOrderV2(request(next)), note)
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('The answer to a payment was lost:', String(error))
      isInDoubt = true
      if (!(await isSettled())) showPaymentFailed()
      return
    }
    if (!reply?.success) {
      // Browsers resend a request if the connection breaks: the error response may belong to the second copy.
      const outcome = await findOutcome()
      if (outcome === 'paid') return finishPaid('messages.orderHasBeenPaid')
      if (outcome === 'cancelled') return finishCancelled()
      return showPaymentFailed(getTransfersTextByKey(reply?.msg))
    }
    isInDoubt = true
    // Another tab may still wait for a check that it sent before this payment: the record makes it check again. It also
    // replaces the note of an earlier payment in the Taobao store.
    storePending(mark(), {
      until: Date.now(),
      ...(payType === taobao && { note, keptFor: longestTaobaoPayment }),
    })
    if (!isScreenActive() && !paidAtOnce.includes(payType)) return announce()
    if (isAtProvider(payType)) await payAt(payType, reply.data ?? {})
    else ends[payType]()
  }

  const copyOrderCode = () => copyText(state.order.deliveryOrderCode ?? '', 'messages.orderCodeCopied')

  async function openTaobaoShop(link: string) {
    if (!(await openExternal(link))) rules.sayProblem($t('messages.failedToOpenTaobao'))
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
      isInSight = isFocused
      return () => {
        isOpen = false
      }
    },
    isScreenActive,
    patch,
    /** Sets an order that may have been paid already. */
    adopt(order: PayableOrder) {
      isInDoubt = true
      patch({ order })
    },
    /** Waits for a payment that was sent before the tab was reloaded or the screen was opened again. */
    async resume(order: PayableOrder) {
      if (!isInFlight(paymentKey(order))) return
      await once(async () => {
        patch({ order })
        payment = { ...payment, ...readPending<PaymentNote>(mark())?.note }
        await isSettled()
      })
    },
    once,
    run,
    leaveFor,

    /** The member pays with an order in the shop's Taobao store that contains the number of the shipping order. */
    taobao: {
      /** Shows the instructions again. */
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
        if (link) setTimeout(() => openTaobaoShop(link), taobaoDelay)
        closeTaobao()
      },
      close: closeTaobao,
    },
  }
}
