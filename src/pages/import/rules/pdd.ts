import { parseImageUrl, recordsOf, textOf } from '@/components/webview/webViewMessage'

import {
  numberOf,
  orOne,
  plainNumber,
  quantityOf,
  parseSignInState,
  sumOf,
  unnamedGoods,
  yuan,
  type OrderRules,
} from './orders'

/** PDD's site uses both snake_case and camelCase keys. */
function getPddValue(record: Record<string, unknown>, key: string): unknown {
  if (Object.hasOwn(record, key)) return record[key]
  const camelCaseKey = key.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase())
  return camelCaseKey !== key && Object.hasOwn(record, camelCaseKey) ? record[camelCaseKey] : ''
}

const text = (record: Record<string, unknown>, key: string) => textOf(getPddValue(record, key))
const goodsOf = (order: Record<string, unknown>) => recordsOf(getPddValue(order, 'order_goods')) ?? []

export const pddRules: OrderRules = {
  covers: 'signIn',
  loadsDetail: false,
  canSelectAll: true,
  hasStatusCodes: false,
  read: (message) => ({
    ...parseSignInState(message),
    isSignedIn: message.isLogined === true,
    entries: recordsOf(message.ordersListData),
    isEnd: message.finish === true,
  }),
  keyOf: (order) => text(order, 'order_sn'),
  view: (order) => {
    const status = text(order, 'order_status_prompt')
    return {
      waybill: text(order, 'tracking_number'),
      status: { shown: status, tested: status },
      lines: goodsOf(order).map((goods) => ({
        picture: parseImageUrl(getPddValue(goods, 'thumb_url')),
        name: text(goods, 'goods_name'),
        spec: textOf(goods.spec),
        // `goods_price` is in fen, `goodsPrice` in yuan.
        price: `¥${plainNumber(numberOf(goods.goods_price) ? yuan(numberOf(goods.goods_price)) : numberOf(goods.goodsPrice))}`,
        quantity: quantityOf(getPddValue(goods, 'goods_number')),
      })),
    }
  },
  records: (order) => {
    const goods = goodsOf(order)
    const amounts = (key: string) => goods.map((entry) => numberOf(getPddValue(entry, key)))
    const names = goods.map((entry) => text(entry, 'goods_name')).filter(Boolean)
    return [
      {
        goodsName: names.join(',') || unnamedGoods,
        // Not multiplied by the quantity: for PDD the submit screen expects the price of one piece.
        goodsPrice: orOne(sumOf(amounts('goods_price').map(yuan))),
        goodsAccount: orOne(sumOf(amounts('goods_number'))),
        expressName: '-',
        expressNo: text(order, 'tracking_number'),
        orderNo: text(order, 'order_sn'),
      },
    ]
  },
}
