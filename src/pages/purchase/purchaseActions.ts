import { simplified } from '@/base/chineseScript'
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { createSessionCheck } from '@/base/session'
import { $t } from '@/i18n/language'
import { addToCart } from '@/pages/goods/addToCart'
import { openCheckout } from '@/pages/goods/lines'
import { taobao, type Market, type PaymentReply } from '@/pages/goods/market'
import type { ApiResponse } from '@/services/response'
import type { Id } from '@/services/mainApi/types'
import type {
  PurchaseOrderDetails,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderDetail,
  TbGlobalPurchaseOrderLine,
} from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { totalOfOrder } from './orders/orderMoney'
import { notifyOrdersChanged, isBeingPaid, payAfterRecheck, type PaymentStrategy } from './payments'
import { priceText, shownPrice, type Price } from './price'

// Actions for purchase orders, shared by all screens that show them.

export const rechargePath = '/pages/userPages/recharge/h5Recharge'

/** Compares simplified characters: the back end's messages may arrive in traditional ones. */
const isBalanceTooLow = ({ msg }: ApiResponse) => simplified(msg ?? '').includes('余额不足')

/**
 * Web: time in ms between two navigations. Without it, browsers merge them into one history entry, and the back button
 * skips the order list.
 */
const navigationDelayMs = 200

/** Title of the message about a failed payment. */
export const paymentErrorTitle = ({ isPartial }: PaymentReply) =>
  $t(isPartial ? 'messages.purchasePartlyPaid' : 'messages.payFailed')

/**
 * Shows why a payment failed, and offers a top-up if the balance was too low. `onClose` is called first, whichever
 * button is pressed.
 */
export function showPaymentError(reply: PaymentReply, onClose: () => void = () => {}) {
  const reason = getTransfersTextByKey(reply.msg) || getTransfersTextByKey(reply.message)
  showAlert(paymentErrorTitle(reply), reason || $t('messages.payFailed'), [
    { text: $t('actions.close'), style: 'cancel' as const, onPress: onClose },
    ...(isBalanceTooLow(reply)
      ? [
          {
            text: $t('actions.goToRecharge'),
            onPress: () => {
              onClose()
              setTimeout(() => haveTokenToNav(rechargePath), navigationDelayMs)
            },
          },
        ]
      : []),
  ])
}

/**
 * Asks the member to confirm a price that is higher than the one they have `seen`, or that can't be compared with it.
 */
export function confirmHigherPrice(due: Price, seen: Price, pay: () => void, onCancel?: () => void) {
  const question = due.currency === seen.currency ? 'messages.amountChanged' : 'messages.rateUnknown'
  showAlert($t('common.prompt.systemNotice'), $t(question, { amount: priceText(due) }), [
    { text: $t('actions.cancel'), style: 'cancel', onPress: onCancel },
    { text: $t('actions.pay'), onPress: pay },
  ])
}

/**
 * Pays an order, by default from the balance, unless it costs more than the member has `seen`. Does nothing while the
 * order is already being paid; `usePaying` returns that state for the button.
 */
export async function payOrder(
  order: TbGlobalPurchaseOrder,
  strategy: PaymentStrategy = taobao,
  onPaid?: () => void,
  seen = shownPrice(totalOfOrder(order)),
) {
  // Another tab may be paying the order, which this screen doesn't show yet.
  if (isBeingPaid(order)) return notifyOrdersChanged()
  const isSameSession = createSessionCheck()
  try {
    const result = await payAfterRecheck(order, seen, strategy)
    if (!result || !isSameSession()) return
    if (result.outcome === 'changed') {
      const { order, due } = result
      notifyOrdersChanged()
      if (due) confirmHigherPrice(due, seen, () => void payOrder(order, strategy, onPaid, due))
      // The order has been paid or cancelled elsewhere.
      else showToast($t('messages.purchaseWaitsNoMore'))
    } else if (result.outcome === 'unknown') showAlert('', $t('messages.paymentUnconfirmed'))
    else if (result.outcome === 'refused') showPaymentError(result.reply)
    else if (result.outcome === 'started') await strategy.continueAtProvider?.(result.reply)
    else {
      showToast(result.reply.msg || result.reply.message || $t('messages.paySuccess'))
      onPaid?.()
    }
  } catch (error) {
    showError(error, 'messages.payFailed')
  }
}

/** Asks for confirmation, then pays the order. */
export function confirmAndPay(order: TbGlobalPurchaseOrder, market: Market) {
  const due = shownPrice(totalOfOrder(order))
  const question = $t('common.confirmPayCurrentOrder')
  showAlert($t('common.prompt.systemNotice'), due.amount ? `${question}: ${priceText(due)}` : question, [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: () => void payOrder(order, market, undefined, due) },
  ])
}

/** The back end's message while the marketplace doesn't know a new order yet. */
const unknownOrderMessage = 'GSP单驱动逆向失败'

/** Shows why an order could not be cancelled. */
export function showCancelError({ msg, message }: ApiResponse) {
  const reason =
    simplified(msg ?? '') === unknownOrderMessage ? $t('message.orderJustCreated') : msg || message
  showToast(getTransfersTextByKey(reason) || $t('orderList.cancelFailed'))
}

interface Cancellation {
  /** The selected reason. `text` is the member's own reason. */
  reason: string
  text?: string
  /** Whether the request includes the order's number and the ids of its lines. */
  withLines?: boolean
}

/** Cancels an order. Returns `false` after a lost response, so that the panel stays open for a retry. */
export async function cancelOrder(
  order: TbGlobalPurchaseOrder,
  { reason, text, withLines = false }: Cancellation,
  market = taobao,
): Promise<boolean> {
  const { purchaseId, orderId, detailResults = [] } = order
  try {
    const reply = await market.cancel({
      ...(withLines && { orderId, detailIdList: detailResults.map(({ id }) => id!) }),
      purchaseId,
      subPurchaseOrderIdList: detailResults.map(({ subPurchaseOrderId }) => subPurchaseOrderId!),
      cancelReason: reason,
      remark: text || reason,
    })
    if (reply.success && market.cancelled) showToast($t(market.cancelled))
    else if (!reply.success) showCancelError(reply)
    // Reloads the orders even after an error response: the order may have been paid or closed elsewhere.
    notifyOrdersChanged()
    return true
  } catch (error) {
    showError(error)
    // The cancellation may have taken effect although its request failed.
    notifyOrdersChanged()
    return false
  }
}

type Seller = Pick<TbGlobalPurchaseOrder, 'shopId' | 'shopName'>

const toCartLine = (
  { shopId, shopName }: Seller,
  { itemId, skuId, title, spec, quantity, price }: TbGlobalPurchaseOrderLine,
  origin: 1 | 2,
) => ({
  itemId: itemId!,
  itemSkuId: skuId!,
  title,
  specsInfo: spec,
  shopNick: shopName,
  shopId,
  quantity: Number(quantity),
  price: Number(price ?? 0),
  origin,
})

/** Adds lines of an order to the cart, by default all of them. */
export const addOrderToCart = (
  order: TbGlobalPurchaseOrder,
  lines = order.detailResults ?? [],
  market = taobao,
) =>
  addToCart(
    lines.map((line) => toCartLine(order, line, market.origin)),
    market,
  )

/** Returns the image of a line. Older orders contain it in `skuInfo`. */
export function lineImage({ image, skuInfo }: TbGlobalPurchaseOrderLine): string | undefined {
  if (image || !skuInfo) return image
  return parseRecord<{ skuImgUrl: string }>(skuInfo)?.skuImgUrl
}

/** Opens the order confirmation with the goods of an earlier order. */
export function buyAgain(order: TbGlobalPurchaseOrder, market = taobao) {
  const lines = (order.detailResults ?? []).map((line) => ({
    ...line,
    ...toCartLine(order, line, market.origin),
    image: lineImage(line),
  }))
  openCheckout(lines, market)
}

/** A parcel of an order, as it is stored for the logistics screen. */
export interface LogisticsEntry {
  purchaseOrderLineId?: Id
  mailNo?: string
}

export const parseOrderDetail = ({ data }: ApiResponse<PurchaseOrderDetails>): TbGlobalPurchaseOrderDetail =>
  data?.purchaseOrders?.[0] ?? {}

/** Returns the parcels of all sub-orders. */
export const parcelsOfOrder = ({ subPurchaseOrders = [] }: TbGlobalPurchaseOrderDetail): LogisticsEntry[] =>
  subPurchaseOrders.flatMap(({ subPurchaseOrderId, logisticOrders }) =>
    (logisticOrders ?? []).map((parcel) => ({
      purchaseOrderLineId: parcel.subPurchaseOrderId || subPurchaseOrderId,
      mailNo: parcel.logisticNumber,
    })),
  )

export function openLogistics(parcels: LogisticsEntry[]) {
  memberStorage.setItem('logisticsData', JSON.stringify(parcels))
  navigationService.navigate('OrderLogisticsDetail')
}

/** Loads the parcels of an order and opens the logistics screen, if the member is still on the current one. */
export async function showLogistics(
  order: TbGlobalPurchaseOrder,
  isScreenActive: () => boolean = () => true,
  market = taobao,
) {
  try {
    const reply = await market.parcels?.(order)
    if (!isScreenActive()) return
    const parcels = reply ? parcelsOfOrder(parseOrderDetail(reply)) : []
    if (parcels.length) openLogistics(parcels)
    else showToast($t('logistics.fetchLogisticsFailed'))
  } catch (error) {
    if (isScreenActive()) showError(error, 'logistics.fetchLogisticsFailed')
  }
}
