/*
 * Draws one Taobao purchase order as a card with its shop, lines, total, notes and buttons. The
 * numeric `status` is looked up in `states` for the label and state, with `orderStatus` as the
 * fallback. Prices go through `costOf`, where a zero or unreadable `purchaseMoney` gives way to
 * `orderMoney` and then to 0. `OrderButtons` gets the Taobao market and a `cancel` callback that
 * covers all lines of the order.
 */
import { View } from 'react-native'

import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'
import { lineImage } from '@/pages/purchase/purchaseActions'
import type {
  TbGlobalOrderStatus,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderLine,
} from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { CardHead, CardItem, CardNotes, cardStyles, CreateTime } from './CardParts'
import { OrderButtons } from './OrderButtons'

/**
 * Keyed by the order's numeric `status`. A status without an entry, such as 3, gives a card
 * without a state label, and its state is then taken from `orderStatus`.
 */
const states: Record<string, { state: TbGlobalOrderStatus; label: string }> = {
  0: { state: 'WAIT_BUYER_P', label: 'WaitPay.pendingPayment' },
  1: { state: 'WAIT_SELLER_SEND_GOODS', label: 'WaitPay.paid' },
  2: { state: 'WAIT_BUYER_CONFIRM_GOODS', label: 'orderDetail.sended' },
  4: { state: 'TRADE_CLOSED', label: 'orderList.cancelled' },
}

/** Returns the price in fen of an order or of an order line. */
const costOf = ({ purchaseMoney, orderMoney }: Pick<TbGlobalPurchaseOrder, 'purchaseMoney' | 'orderMoney'>) =>
  Number(purchaseMoney) || Number(orderMoney) || 0

/** Returns the names of the selected variant. Falls back to `spec` if `skuInfo` is damaged. */
function variantOf({ skuInfo, spec = '' }: TbGlobalPurchaseOrderLine): string {
  // `skuInfo` is JSON in which `skuPv.zh` is itself a JSON string, hence the two parses. If that
  // inner string is `{"a":"Red","b":"M"}`, the result is `Red,M`: the keys are dropped and the
  // values keep their order.
  if (!skuInfo) return spec
  try {
    const names: unknown = JSON.parse(JSON.parse(skuInfo).skuPv.zh)
    return Object.values(names as object).join(',')
  } catch {
    // Also reached if `skuPv` or `zh` is absent, or if the inner JSON is `null`, since each of
    // these throws inside the `try`.
    return spec
  }
}

interface OrderTbGlobalItemProps {
  options: TbGlobalPurchaseOrder
  onClick: () => void
}

/** A Taobao order in the list of all marketplaces. */
export function OrderTbGlobalItem({ options: order, onClick }: OrderTbGlobalItemProps) {
  // The default covers `undefined`, but not `null`.
  const { purchaseId, orderStatus, detailResults = [] } = order
  const { money } = useFen()
  // `String` lets a number and its text form find the same entry. A missing status becomes
  // "undefined", which matches none.
  const known = states[String(order.status)]
  // Decides whether the order can be cancelled, whereas payment and the highlighted head read
  // `orderStatus` directly. `BULIDING` can come from `orderStatus` alone, because the table has no
  // such state.
  const state = known?.state ?? orderStatus
  // The buttons are placed outside `Press`, so tapping them does not also open the order through
  // `onClick`.
  return (
    <Card>
      <Press still onPress={onClick} style={cardStyles.body}>
        <CardHead
          icon="importIconTb"
          state={known && $t(known.label)}
          isOpen={orderStatus === 'WAIT_BUYER_P'}
        >
          <Txt numberOfLines={1} style={type.strong}>
            {getTransfersTextByKey(order.shopName)}
          </Txt>
          <Txt style={cardStyles.faint}>{`${$t('common.purchaseOrderId')} ${purchaseId || '---'}`}</Txt>
        </CardHead>
        {detailResults.map((line, index) => (
          <CardItem key={index} picture={lineImage(line)} title={getTransfersTextByKey(line.title)}>
            <Txt style={type.strong}>{money(costOf(line))}</Txt>
            <Txt style={cardStyles.faint}>
              {`${$t('subOrderConfig.subOrderNumber')} : ${line.subPurchaseOrderId ?? ''}`}
            </Txt>
            <Txt style={cardStyles.end}>
              {`${getTransfersTextByKey(variantOf(line))} x${line.quantity ?? 0}`}
            </Txt>
          </CardItem>
        ))}
        <View style={cardStyles.line}>
          <CreateTime time={order.createTime} />
          <Txt style={cardStyles.total}>
            {`${$t('common.total')}: `}
            <Txt style={type.subtitle}>{money(costOf(order))}</Txt>
          </Txt>
        </View>
        <CardNotes remark={order.orderRemark} reply={order.remark} />
      </Press>
      <OrderButtons
        order={order}
        market={taobao}
        canPay={orderStatus === 'WAIT_BUYER_P'}
        canCancel={state === 'WAIT_BUYER_P' || state === 'BULIDING'}
        cancel={(cancelReason, cancelRemark) =>
          taobao.cancel({
            purchaseId,
            subPurchaseOrderIdList: detailResults.map(({ subPurchaseOrderId }) => subPurchaseOrderId!),
            cancelReason,
            cancelRemark,
          })
        }
      />
    </Card>
  )
}
