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

// What a member can do with a purchase order, wherever it is shown.

export const rechargePath = '/pages/userPages/recharge/h5Recharge'

/** In the shop's own language the answer arrives in traditional script. */
const isShortOfMoney = ({ msg }: ApiResponse) => simplified(msg ?? '').includes('余额不足')

/** Browsers note two steps as one unless the first has been drawn: the way back would miss the order list. */
const stepDelay = 200

/** The headline over the reason. */
export const refusalTitle = ({ isPartial }: PaymentReply) =>
  $t(isPartial ? 'messages.purchasePartlyPaid' : 'messages.payFailed')

/** Says why a payment was refused, and offers a recharge when money was short. `onClose` runs before either way on. */
export function showPaymentError(reply: PaymentReply, onClose: () => void = () => {}) {
  const reason = getTransfersTextByKey(reply.msg) || getTransfersTextByKey(reply.message)
  showAlert(refusalTitle(reply), reason || $t('messages.payFailed'), [
    { text: $t('actions.close'), style: 'cancel' as const, onPress: onClose },
    ...(isShortOfMoney(reply)
      ? [
          {
            text: $t('actions.goToRecharge'),
            onPress: () => {
              onClose()
              setTimeout(() => haveTokenToNav(rechargePath), stepDelay)
            },
          },
        ]
      : []),
  ])
}

/** Nobody pays more than they have `seen`, nor an amount that they cannot compare with it. */
export function confirmHigherPrice(due: Price, seen: Price, pay: () => void, onCancel?: () => void) {
  const question = due.currency === seen.currency ? 'messages.amountChanged' : 'messages.rateUnknown'
  showAlert($t('common.prompt.systemNotice'), $t(question, { amount: priceText(due) }), [
    { text: $t('actions.cancel'), style: 'cancel', onPress: onCancel },
    { text: $t('actions.pay'), onPress: pay },
  ])
}

/**
 * Pays an order, usually from the balance, at no higher price than the member has `seen`; `onPaid` follows when that is
 * certain. A press while it runs does nothing; see `usePaying` for the button.
 */
export async function payOrder(
  order: TbGlobalPurchaseOrder,
  way: PaymentStrategy = taobao,
  onPaid?: () => void,
  seen = shownPrice(totalOfOrder(order)),
) {
  // Maybe in another tab, of which this screen does not know yet.
  if (isBeingPaid(order)) return notifyOrdersChanged()
  const isSameSession = createSessionCheck()
  try {
    const result = await payAfterRecheck(order, seen, way)
    if (!result || !isSameSession()) return
    if (result.outcome === 'changed') {
      const { order, due } = result
      notifyOrdersChanged()
      if (due) confirmHigherPrice(due, seen, () => void payOrder(order, way, onPaid, due))
      // The order has been paid or cancelled elsewhere.
      else showToast($t('messages.purchaseWaitsNoMore'))
    } else if (result.outcome === 'unknown') showAlert('', $t('messages.paymentUnconfirmed'))
    else if (result.outcome === 'refused') showPaymentError(result.reply)
    else if (result.outcome === 'begun') await way.goOn?.(result.reply)
    else {
      showToast(result.reply.msg || result.reply.message || $t('messages.paySuccess'))
      onPaid?.()
    }
  } catch (error) {
    showError(error, 'messages.payFailed')
  }
}

/** The same once the member has confirmed it. */
export function confirmAndPay(order: TbGlobalPurchaseOrder, market: Market) {
  const due = shownPrice(totalOfOrder(order))
  const question = $t('common.confirmPayCurrentOrder')
  showAlert($t('common.prompt.systemNotice'), due.amount ? `${question}: ${priceText(due)}` : question, [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: () => void payOrder(order, market, undefined, due) },
  ])
}

/** What the back end says while the marketplace does not know an order yet. */
const tooNew = 'GSP单驱动逆向失败'

/** Says why an order was not cancelled. */
export function showCancelError({ msg, message }: ApiResponse) {
  const reason = simplified(msg ?? '') === tooNew ? $t('message.orderJustCreated') : msg || message
  showToast(getTransfersTextByKey(reason) || $t('orderList.cancelFailed'))
}

interface Cancellation {
  /** The chosen reason, and what the member wrote. */
  reason: string
  text?: string
  /** The order's own number and that of each line go along. */
  withLines?: boolean
}

/** Cancels an order. False when the answer was lost: the member may want to try again with the same words. */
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
    // Also after a refusal: the order may have been paid or closed elsewhere.
    notifyOrdersChanged()
    return true
  } catch (error) {
    showError(error)
    // The cancellation may have taken effect.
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

/** Puts the order's lines into the cart, or only the given ones. */
export const addOrderToCart = (
  order: TbGlobalPurchaseOrder,
  lines = order.detailResults ?? [],
  market = taobao,
) =>
  addToCart(
    lines.map((line) => toCartLine(order, line, market.origin)),
    market,
  )

/** The picture of a line; older orders hold it beside the SKU. */
export function lineImage({ image, skuInfo }: TbGlobalPurchaseOrderLine): string | undefined {
  if (image || !skuInfo) return image
  return parseRecord<{ skuImgUrl: string }>(skuInfo)?.skuImgUrl
}

/** Leads on to the confirmation of the same goods. */
export function buyAgain(order: TbGlobalPurchaseOrder, market = taobao) {
  const lines = (order.detailResults ?? []).map((line) => ({
    ...line,
    ...toCartLine(order, line, market.origin),
    image: lineImage(line),
  }))
  openCheckout(lines, market)
}

/** One parcel of an order, as the logistics screen takes it over. */
export interface LogisticsEntry {
  purchaseOrderLineId?: Id
  mailNo?: string
}

export const parseOrderDetail = ({ data }: ApiResponse<PurchaseOrderDetails>): TbGlobalPurchaseOrderDetail =>
  data?.purchaseOrders?.[0] ?? {}

/** The parcels of an order: by sub-order, and within one in the order in which they were sent. */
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

/** Asks for the parcels of an order and shows where they are. `isScreenActive`: the member still wants to know. */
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
