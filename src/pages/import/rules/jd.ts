import { isRecord } from '@/base/json'
import { parseImageUrl, recordsOf, textOf } from '@/components/webview/webViewMessage'

import {
  numberOf,
  orOne,
  plainNumber,
  quantityOf,
  sumOf,
  unnamedGoods,
  type MarketOrder,
  type OrderRules,
} from './orders'

const keyOf = ({ orderId, id }: MarketOrder) => textOf(orderId) || textOf(id)
const waresOf = (order: MarketOrder) => recordsOf(order.wareInfoList) ?? []
const price = (value: unknown) => (textOf(value) ? plainNumber(numberOf(value)) : '0')

/** Returns the order id of captured details, or an empty string if they have none. */
function detailKey(detail: unknown): string {
  const order = isRecord(detail) && detail.orderCommonVo
  return isRecord(order) ? textOf(order.orderId) : ''
}

export const jdRules: OrderRules = {
  covers: 'anyList',
  loadsDetail: true,
  canSelectAll: false,
  hasStatusCodes: true,
  read: ({ isLogined, ordersListData, isFinish, jdDetailData, isUnLogin }) => {
    const key = detailKey(jdDetailData)
    return {
      needsSignIn: isUnLogin === true || undefined,
      isSignedIn: isLogined === true,
      entries: recordsOf(ordersListData),
      isEnd: isFinish === true,
      detail: key ? { key, isKnown: true, content: jdDetailData } : undefined,
    }
  },
  keyOf,
  view: (order) => {
    const name = isRecord(order.orderStatusInfo) ? textOf(order.orderStatusInfo.orderStatusName) : ''
    const label = textOf(order.statusLabel)
    const code = textOf(order.status)
    const wares = waresOf(order)
    return {
      status: { shown: name || label || code, tested: code || label || name },
      lines: wares.length
        ? wares.map((ware) => ({
            picture: parseImageUrl(ware.imageUrl),
            name: textOf(ware.wareName),
            spec: '',
            price: price(order.shouldPay),
            quantity: quantityOf(ware.num),
          }))
        : [
            {
              picture: parseImageUrl(order.image),
              name: textOf(order.title) || textOf(order.productName),
              spec: '',
              price: price(textOf(order.shouldPay) || order.price),
              quantity: quantityOf(order.quantity),
            },
          ],
    }
  },
  // The captured details have no reliable waybill number: members enter it on the submit screen.
  records: (order) => {
    const wares = waresOf(order)
    return [
      {
        goodsName: wares.map(({ wareName }) => textOf(wareName)).join(',') || unnamedGoods,
        goodsPrice: orOne(numberOf(order.shouldPay)),
        goodsAccount: orOne(sumOf(wares.map(({ num }) => numberOf(num)))),
        expressName: '-',
        expressNo: '',
        orderNo: keyOf(order),
      },
    ]
  },
}
