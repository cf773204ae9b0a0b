/*
 * Draws one block for each entry of an order's `detailResults`: a goods row that opens the goods
 * when pressed, and below it the line's buttons. Lines, prices and refund states come from
 * `order`, while `detail` contributes only waybill numbers, so the rows can be shown before
 * `detail` is there. The cart button hands a single line to `addOrderToCart`, and a refund request
 * goes back to the caller through `onRefund`.
 */
import { StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { Market } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'
import type {
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderDetail,
  TbGlobalPurchaseOrderLine,
} from '@/services/mallApi/types'
import { openGoodsDetail } from '@/utils/navigation'

import { addOrderToCart, lineImage } from '../purchaseActions'
import { canRequestRefund } from '../refund/refundRules'
import { paidUnitPrice } from './orderMoney'
import { CardButton, OrderGoods } from './OrderParts'

interface OrderLinesProps {
  order: TbGlobalPurchaseOrder
  detail?: TbGlobalPurchaseOrderDetail
  market: Market
  /** Called when the member requests a refund of a line. Without this callback, lines have no refund button. */
  onRefund?: (line: TbGlobalPurchaseOrderLine) => void
}

/** Returns the waybill numbers of a line. */
function waybillNumbersOf(
  { subPurchaseOrderId, logisticsBillNo }: TbGlobalPurchaseOrderLine,
  detail?: TbGlobalPurchaseOrderDetail,
) {
  // Comparing as strings lets an id of 12 match '12'. The leading check matters because
  // `String(undefined)` equals itself: without it, a line that has no id would match the first
  // sub-order that has none either.
  const sub = detail?.subPurchaseOrders?.find(
    (one) => subPurchaseOrderId && String(one.subPurchaseOrderId) === String(subPurchaseOrderId),
  )
  const numbers = (sub?.logisticOrders ?? []).map(({ logisticNumber }) => logisticNumber)
  // The line's own bill number is only a fallback. If the sub-order lists parcels A and B and the
  // line says C, the result is A and B; without `detail` it is C alone. With neither, the empty
  // array hides the waybill text.
  return numbers.length ? numbers : logisticsBillNo ? [logisticsBillNo] : []
}

/** The goods of an order, with their waybill numbers, refunds and actions. */
export function OrderLines({ order, detail, market, onRefund }: OrderLinesProps) {
  const { money } = useFen()
  // An order without `detailResults` renders nothing. The index serves as key only for lines
  // without an id.
  return (order.detailResults ?? []).map((line, index) => {
    const { itemId, quantity, refundResult } = line
    const numbers = waybillNumbersOf(line, detail)
    return (
      <View key={String(line.id ?? index)}>
        <Press still onPress={() => openGoodsDetail({ id: itemId, itemId })}>
          <OrderGoods
            picture={lineImage(line)}
            title={line.title}
            spec={line.spec}
            price={money(paidUnitPrice(line))}
            quantity={quantity}
          >
            {numbers.length ? (
              <Txt style={styles.sent}>
                {$t('orderDetail.sended')}{' '}
                {numbers.map((number, numberIndex) => (
                  <Txt key={numberIndex} style={styles.number}>
                    {numberIndex ? ` ${number}` : number}
                  </Txt>
                ))}
              </Txt>
            ) : null}
            {refundResult ? (
              <Txt numberOfLines={2} style={styles.refund}>
                {`${$t('orderDetail.refundStatus')}：${refundResult.refundStatusName ?? ''}`}
              </Txt>
            ) : null}
          </OrderGoods>
        </Press>
        <View style={styles.buttons}>
          <CardButton
            text={$t('orderDetail.addToCart')}
            onPress={() => void addOrderToCart(order, [line], market)}
          />
          {onRefund && canRequestRefund(order, line) ? (
            <CardButton text={$t('orderDetail.refund')} onPress={() => onRefund(line)} />
          ) : null}
        </View>
      </View>
    )
  })
}

const styles = StyleSheet.create({
  sent: { ...type.caption, color: colors.textSoft },
  number: { textDecorationLine: 'underline' },
  refund: { ...type.caption, color: colors.warning },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.s, paddingBottom: space.s },
})
