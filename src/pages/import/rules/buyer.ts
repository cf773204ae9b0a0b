import { isRecord } from '@/base/json'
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
  type MarketOrder,
  type OrderRules,
} from './orders'

const entriesOf = (order: MarketOrder) => recordsOf(order.orderEntries) ?? []

function specOf({ specText, specInfoModel }: MarketOrder): string {
  if (textOf(specText)) return textOf(specText)
  const items = (isRecord(specInfoModel) && recordsOf(specInfoModel.specItems)) || []
  return items.map(({ specName, specValue }) => `${textOf(specName)}:${textOf(specValue)}`).join(' ')
}

const price = (fen: unknown) => (textOf(fen) ? plainNumber(yuan(numberOf(fen))) : '--')

/**
 * Rules for 1688 orders, and for others in the same format. `unnamedLine` returns the text for goods without a name.
 */
export const buyerRules = (unnamedLine = () => ''): OrderRules => ({
  covers: 'firstEntry',
  loadsDetail: true,
  canSelectAll: false,
  hasStatusCodes: true,
  read: (message) => {
    const { now1688OrderDataList, isFinish, get1688LogisticsByTradeIdData: parcels } = message
    return {
      ...parseSignInState(message),
      entries: recordsOf(now1688OrderDataList)?.filter((order) => textOf(order.id)),
      isEnd: isFinish === true,
      detail: isRecord(parcels)
        ? { key: textOf(parcels.tradeId), isKnown: parcels.state === 'success', content: parcels.data }
        : undefined,
    }
  },
  keyOf: ({ id }) => textOf(id),
  view: (order) => {
    const entries = entriesOf(order)
    const status = textOf(order.status)
    const label = textOf(order.statusLabel)
    return {
      status: { shown: label || status, tested: status || label },
      lines: entries.length
        ? entries.map((entry) => ({
            picture: parseImageUrl(entry.imageUrl),
            name: textOf(entry.productName) || textOf(order.productName) || unnamedLine(),
            spec: specOf(entry),
            price: price(textOf(entry.unitPrice) || textOf(entry.discountPrice) || '0'),
            quantity: quantityOf(entry.quantity),
          }))
        : [
            {
              picture: parseImageUrl(order.image),
              name: textOf(order.title) || textOf(order.productName) || unnamedLine(),
              spec: '',
              price: price(order.price),
              quantity: quantityOf(order.quantity),
            },
          ],
    }
  },
  records: (order, detail) => {
    const entries = entriesOf(order)
    const names = entries.map((entry) => {
      const spec = specOf(entry)
      return textOf(entry.productName) + (spec && ` (${spec})`)
    })
    const whole = {
      goodsName: names.join(',') || unnamedGoods,
      goodsPrice: orOne(yuan(numberOf(order.sumPayment))),
      goodsAccount: orOne(sumOf(entries.map(({ quantity }) => numberOf(quantity)))),
      expressName: '-',
      expressNo: '',
      orderNo: textOf(order.id),
    }
    const parcels = recordsOf(detail) ?? []
    if (!parcels.length) return [whole]
    return parcels.map(({ mailNo }, index) => {
      const suffix = parcels.length > 1 ? `_${index + 1}` : ''
      return {
        ...whole,
        goodsName: whole.goodsName + suffix,
        expressNo: textOf(mailNo),
        orderNo: whole.orderNo + suffix,
      }
    })
  },
})
