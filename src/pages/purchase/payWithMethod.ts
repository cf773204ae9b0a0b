import { taobao } from '@/pages/goods/market'
import { payAtProvider } from '@/pages/payment/payAtProvider'
import { isAtProvider, payTypes, type PayType, type ProviderPayType } from '@/pages/payment/payMethods'
import { newOrderRules } from '@/pages/payment/payRules'
import { ecpayReturnUrl } from '@/pages/payment/returnPages'
import { isSessionOver } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { PayResponseData, PurchaseOrderPayRequest } from '@/services/mainApi/types'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { getStore } from '@/store/store'
import { errorText } from '@/utils/errors'

import { isPaidAgain, storeStartedPayment, type PaymentStrategy } from './payments'

function returnPages(payType: ProviderPayType, { purchaseId, orderId }: TbGlobalPurchaseOrder) {
  if (payType !== payTypes.ecpay) return newOrderRules.returnPages[payType]()
  const page = `/pages/mall/tbGlobal/OrderDetailTbGlobal?purchaseId=${purchaseId}&orderId=${orderId}`
  return { returnPageUrl: ecpayReturnUrl(page) }
}

function requestFor(order: TbGlobalPurchaseOrder, payType: PayType): PurchaseOrderPayRequest {
  const { purchaseId, orderId } = order
  const { terminal } = newOrderRules
  return {
    dealerInfoId: getStore().app.shopInfor.id,
    orderCode: orderId,
    ...(isAtProvider(payType) && {
      terminal,
      payTerminal: terminal,
      ...returnPages(payType, order),
    }),
    payType,
    orderId,
    purchaseId,
    param: { hideToastTip: 1 },
  }
}

interface PaymentCallbacks {
  /** Whether the member is still on the screen, and can pay at the provider. */
  isScreenActive: () => boolean
  /** Called when the payment is confirmed by the back end, or by the member. */
  onPaid: () => void
}

/** Returns the payment strategy for one of the shop's general payment methods. */
export function payWithMethod(
  order: TbGlobalPurchaseOrder,
  payType: PayType,
  { isScreenActive, onPaid }: PaymentCallbacks,
): PaymentStrategy {
  const send = () => mainApi.payQzUserPurchaseMallOrderV2(requestFor(order, payType))
  if (!isAtProvider(payType)) return { orders: taobao.orders, pay: send }
  return {
    orders: taobao.orders,
    pay: () =>
      send().catch((error) => {
        if (isSessionOver(error)) throw error
        // Even if the request took effect, the member has not paid at the provider yet: they can safely try again.
        return { success: false, msg: errorText(error, 'messages.payFailed') }
      }),
    async continueAtProvider({ data = {} }) {
      const { payOrderCode } = data as PayResponseData
      if (payOrderCode) storeStartedPayment(order.purchaseId, payOrderCode)
      if (!isScreenActive()) return
      await payAtProvider(payType, data, {
        payOrderCode,
        onConfirmFinished: onPaid,
        isScreenActive,
        isPaidAgain: (startedAt) => isPaidAgain(order.purchaseId, startedAt),
      })
    },
  }
}
