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
  /** Empty until there is one to pay. */
  order: PayableOrder
  isPaying: boolean
  isTaobaoShown: boolean
  /** What the order costs by now, once that has been asked for. */
  due?: Quotation
}

/** What a press of the pay button settles. */
export interface Payment {
  payType: PayType
  /** The shop. */
  dealerInfoId?: Id
  terms: OrderTerms
  /** The amount beside the button. */
  price?: Amount
  currencySymbol?: string
  taobaoShopLink?: string
}

/** Takes the place of the pay screen, wherever that lies in the stack. */
export type ReplaceScreen = (
  action: ReturnType<typeof StackActions.replace | typeof StackActions.popTo>,
) => void

const { wallet, offline, taobao, weChat, paypal } = payTypes
const paidAtOnce: PayType[] = [wallet, offline]
const wechatQuestionDelay = 2000
/** Safari lets a page open a window for less than a second after a tap. */
const taobaoDelay = Platform.OS === 'web' ? 300 : 1000
const pageDelay = 500
/** For so long nobody else can have found a new order and paid it. */
const newsHolds = 1000
/** For so long members may come back for the way to the Taobao store. */
const longestTaobaoPayment = 14 * 24 * 60 * 60_000

/** Pays a shipping order by any of the shop's methods, for the sheet of a new order and the page of a waiting one. */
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
  /** The order may have been paid without our hearing of it. */
  let isInDoubt = false

  /** Once only: a late answer must not lead the member away from where they have gone since. */
  function leaveFor(action: Parameters<ReplaceScreen>[0]) {
    if (!isOpen || hasLeft) return
    hasLeft = true
    leave(action)
  }

  /** One thing at a time: a second tap changes nothing. */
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

  /** Screens beneath have the order as it was. */
  const outdate = (isExpected = false) => $emit('shipping-order-settled', { ...state.order, isExpected })

  function finish(route: 'ParcelOrderDetail' | 'OrderPage' = 'ParcelOrderDetail', isExpected = false) {
    const { id, orderId } = state.order
    const params = route === 'ParcelOrderDetail' ? { id: id ?? orderId, ...rules.detailParams } : undefined
    announce()
    outdate(isExpected)
    // The member may have come from there. What covers this screen by now stays where it is.
    const lead = isScreenActive() ? StackActions.popTo : StackActions.replace
    leaveFor(lead(route, params))
  }

  const isScreenActive = () => isOpen && !hasLeft && isInSight()

  function finishPaid(text = 'messages.paySuccess') {
    const say = isScreenActive() ? rules.sayPaid : showToast
    say($t(text))
    // Who has left may be looking at the list in which the order still waits.
    if (payment.payType !== wallet || !rules.afterBalance || !isScreenActive()) return finish()
    outdate()
    leaveFor(StackActions.popTo(rules.afterBalance, {}))
  }

  /** The member or the shop has cancelled it elsewhere. */
  function finishCancelled() {
    const say = isScreenActive() ? showTextAlert : showToast
    say($t('messages.orderHasBeenCancelled'))
    finish()
  }

  /** What has become of the order; false while it waits, nothing when that cannot be found out. */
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
  /** Without a note the mark is that of a payment which has been answered. */
  const mayBeOurs = () => isInDoubt || Boolean(readPending(mark())?.note)

  /** True when the order has turned out to need no payment, or nothing could be found out. */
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

  /** Nobody pays more than they have seen: a coupon may have been used elsewhere since. */
  async function isAmountSeen(next: Payment): Promise<boolean> {
    const { terms, price, currencySymbol = '' } = next
    const reply = await requireSameSession(loadAmountDue(state.order.orderCode, terms))
    const due = priceOf(reply?.data)
    if (due === undefined || due === null) {
      // Nothing is due of an order that has been paid elsewhere.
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
    // Who comes back from WeChat by the phone's own means leaves its bridge without an answer.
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
    // The browser must have the order's address before it leaves.
    await new Promise((goOn) => setTimeout(goOn, pageDelay))
    const { success } = await openPage(data)
    if (!success) showToast($t('messages.payFailed'))
  }

  /** What follows where the back end has accepted a payment without a provider. */
  const ends: Record<Exclude<PayType, ProviderPayType>, () => void> = {
    [wallet]: () => finishPaid(),
    [offline]: () => finishPaid(),
    [taobao]: () => patch({ isTaobaoShown: true }),
  }

  /**
   * Pays the order; without a method the member is asked for one. A new order, whose creation was sent at `madeAt`, needs
   * no look at its state, unless that or its amount took long.
   */
  async function run(next: Payment | undefined, madeAt = 0) {
    if (!next) return showTextAlert($t('messages.pleaseSelectPaymentMethod'))
    payment = next
    const { payType, taobaoShopLink } = next
    // A mark stays until the payment has been answered.
    if (mayBeOurs() && (await isSettled())) return
    if (!(await isAmountSeen(next))) return
    // The order may have been paid since it was loaded, in another tab or on another device. Nothing is waited for after
    // this look.
    const isNews = !isInDoubt && !isInFlight(mark()) && timeLeft(newsHolds, madeAt) > 0
    if (!isNews && (await isSettled())) return
    if (!isScreenActive()) return
    // At a provider's the member pays himself, once its page is open: nothing to wait for where its answer is lost.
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
      // Browsers repeat a request whose connection broke: the refusal may be that of the second one.
      const outcome = await findOutcome()
      if (outcome === 'paid') return finishPaid('messages.orderHasBeenPaid')
      if (outcome === 'cancelled') return finishCancelled()
      return showPaymentFailed(getTransfersTextByKey(reply?.msg))
    }
    isInDoubt = true
    // Another tab may have asked before this whether the order is paid, and still wait for the answer. Another way takes the
    // place of the Taobao store.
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
    /** The screen is there, and may lie beneath another one; the result tells that it has gone. */
    open(isFocused = () => true) {
      isOpen = true
      isInSight = isFocused
      return () => {
        isOpen = false
      }
    },
    isScreenActive,
    patch,
    /** An order of which it is not known whether it has been paid. */
    adopt(order: PayableOrder) {
      isInDoubt = true
      patch({ order })
    },
    /** Waits for a payment that was sent before the page was loaded, or the screen opened, again. */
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

    /** The member pays through an order in the shop's Taobao store, which names the shipping order. */
    taobao: {
      /** Says once more how that goes. */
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
