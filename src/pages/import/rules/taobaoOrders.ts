import { limitDecimal, multiplication } from '@/base/decimal'
import { parseImageUrl, recordsOf } from '@/components/webview/webViewMessage'

import { buyerRules } from './buyer'
import { sumOf, type MarketOrder, type OrderRules } from './orders'
import {
  fenOf,
  idAt,
  isCartResponse,
  nestedRecords,
  parseAnswers,
  textAt,
  unwrapFields,
  type Fields,
  type NestedRecord,
} from './shapes'

/** An order in the format of `buyerRules`, merged from several records of a response. */
interface FoundOrder extends MarketOrder {
  id: string
  status: string
  /** In fen. */
  sumPayment?: number
  orderEntries: ReturnType<typeof entryOf>[]
  parcels: Parcel[]
  /** URL of the marketplace's tracking site. */
  trackingUrl?: string
}

interface Parcel {
  mailNo: string
}

const orderIds = ['mainOrderId', 'bizOrderId', 'orderId', 'tradeId', 'orderNo']

const titleOf = (record: Fields) =>
  textAt(record, 'title', 'itemTitle', 'productName', 'itemName', 'item.title', 'itemInfo.title')
const quantityOf = (record: Fields) =>
  limitDecimal(
    textAt(record, 'quantity.quantity', 'quantity', 'buyAmount', 'item.quantity', 'itemInfo.quantity'),
  )

const isGoods = (record: Fields): boolean =>
  Boolean(quantityOf(record) && (titleOf(record) || idAt(record, 'itemId', 'item.itemId'))) &&
  !containsGoods(record)
const containsGoods = (record: Fields) =>
  Object.values(record).some((value) => recordsOf(value)?.some((one) => isGoods(unwrapFields(one))))

/** Returns the order id from a record or its key. */
const findOrderId = ({ name, record }: NestedRecord) =>
  idAt(record, ...orderIds) || (containsGoods(record) && idAt(record, 'id')) || /\d{12,}/.exec(name)?.[0]

const entryOf = (record: Fields) => ({
  productName: titleOf(record),
  imageUrl: textAt(record, 'pic', 'picUrl', 'imageUrl', 'image', 'item.pic', 'itemInfo.pic'),
  specText: textAt(record, 'skuText', 'sku.title', 'item.skuText', 'itemInfo.skuText'),
  unitPrice: fenOf(
    textAt(record, 'unitPrice', 'price', 'priceInfo.realTotal', 'item.price', 'itemInfo.price'),
  ),
  quantity: quantityOf(record),
})

const moneyOf = ({ unitPrice = 0, quantity = 1 }) => multiplication(unitPrice, quantity)

/** Returns the URL of the order's tracking site, if the record has one. */
const findTrackingUrl = (record: Fields) =>
  Object.values(record)
    .map(parseImageUrl)
    .find((address) => /logistics|wuliu/i.test(address))

const waybillAt = (record: Fields) => textAt(record, 'mailNo', 'waybillNo', 'trackingNumber', 'expressNo')

function findParcels(response: unknown): Parcel[] {
  const waybills = [...nestedRecords(response)].map(({ record }) => waybillAt(record))
  return [...new Set(waybills)].filter(Boolean).map((mailNo) => ({ mailNo }))
}

/** Finds all orders in a response, which may spread one order over several records. */
function findOrders(response: unknown): FoundOrder[] {
  if (isCartResponse(response)) return []
  const orders = new Map<string, FoundOrder>()
  const knownIds = new Map<NestedRecord | undefined, string>()
  const goodsRecords = new Set<NestedRecord>()
  for (const nested of nestedRecords(response)) {
    const { record, parents } = nested
    // Parts of an order may have ids of their own: the outermost id counts.
    const id = knownIds.get(parents.at(-1)) || findOrderId(nested)
    if (!id) continue
    knownIds.set(nested, id)
    const order = orders.get(id) ?? { id, status: '', orderEntries: [], parcels: [] }
    orders.set(id, order)
    order.trackingUrl ??= findTrackingUrl(record)
    const mailNo = waybillAt(record)
    if (mailNo && !order.parcels.some((parcel) => parcel.mailNo === mailNo)) order.parcels.push({ mailNo })
    if (parents.some((one) => goodsRecords.has(one))) continue
    if (isGoods(record)) {
      goodsRecords.add(nested)
      order.orderEntries.push(entryOf(record))
    } else {
      order.status ||= textAt(record, 'statusLabel', 'statusText', 'statusInfo.text', 'tradeStatus', 'status')
      order.sumPayment ??= fenOf(textAt(record, 'sumPayment', 'actualFee', 'payInfo.actualFee', 'totalFee'))
    }
  }
  return [...orders.values()]
    .filter(({ orderEntries }) => orderEntries.length)
    .map((order) => ({ ...order, sumPayment: order.sumPayment ?? sumOf(order.orderEntries.map(moneyOf)) }))
}

/** Rules for Taobao orders, which are recognised by their fields: the response formats are undocumented. */
export function taobaoOrderRules(unnamedLine?: () => string): OrderRules {
  const rules = buyerRules(unnamedLine)
  return {
    ...rules,
    covers: 'anyList',
    read(message) {
      const found = parseAnswers(message.answers).flatMap(findOrders)
      const parsed = { ...rules.read(message), ...(found.length && { entries: found }) }
      if (message.type !== 'getLogisticsByTradeIdData') return parsed
      const parcels = findParcels(message)
      const key =
        [...nestedRecords(message)].map(({ record }) => textAt(record, ...orderIds)).find(Boolean) ?? ''
      return { ...parsed, detail: { key, isKnown: parcels.length > 0, content: parcels } }
    },
    records: (order, detail) =>
      rules.records(order, findParcels({ listed: order.parcels, followed: detail })),
  }
}
