/*
 * Draws one order of a list: head, goods, amounts and a row of actions that depends on the state
 * of the order. Pressing the goods opens the order's detail screen, while the buttons hand the
 * order to the functions in `purchaseActions`. Cancelling is the exception, as the card only
 * reports it through `onCancel` and leaves the rest to the parent. Whether the order is unpaid
 * decides both the label of the total and the main button, and a payment in progress is read from
 * `usePaying`.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { taobao, type Market } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import { usePaying } from '../payments'
import { addOrderToCart, buyAgain, lineImage, payOrder, showLogistics } from '../purchaseActions'
import { canBeCancelled, isUnpaid, totalOfOrder } from './orderMoney'
import { CardButton, OrderGoods, OrderHead } from './OrderParts'

interface OrderCardProps {
  order: TbGlobalPurchaseOrder
  /**
   * The card keeps the button enabled after this call unless the order is being paid, so the
   * parent has to handle repeated presses.
   */
  onCancel: (order: TbGlobalPurchaseOrder) => void
  /**
   * Goes along with the order to each action. It also supplies the tag in the head, and its
   * `parcels` decides whether the menu with the tracking entry can appear.
   */
  market?: Market
}

/** A purchase order in a list, with its actions. */
export function OrderCard({ order, onCancel, market = taobao }: OrderCardProps) {
  // An order without lines is drawn without goods, and `addOrderToCart` then receives an empty
  // array.
  const { purchaseId, orderId, detailResults = [] } = order
  // Unit prices are put together from `symbol` and `amount` to always show two decimals: an amount
  // of 12.5 becomes 12.50. The promotion price wins unless it is missing, zero or not a number, in
  // which case `Number` gives a falsy value and `price` is used.
  const { symbol, amount, money } = useFen()
  // While the order is being paid, the cancel button is disabled and the pay button is busy, so
  // that the two actions don't overlap.
  const isPaying = usePaying(order)
  // Chooses between "to pay" and "paid" as the label of the total, and between paying and buying
  // again as the main button, so the two stay consistent.
  const unpaid = isUnpaid(order)

  // Only the goods are wrapped in the pressable area that navigates, which keeps presses on the
  // action buttons from opening the details. The status is converted before it is compared, so
  // both 2 and '2' bring up the menu.
  return (
    <Card>
      <OrderHead
        tag={market.shopTag}
        shop={order.shopName}
        state={order.statusName}
        isOver={order.orderStatus === 'TRADE_CLOSED'}
      />
      <Press still onPress={() => navigationService.navigate('OrderDetail', { purchaseId, orderId })}>
        {detailResults.map((line, index) => (
          <OrderGoods
            key={String(line.id ?? index)}
            picture={lineImage(line)}
            title={line.title}
            spec={line.spec}
            price={`${symbol}${Number(amount(Number(line.promotionPrice) || line.price)).toFixed(2)}`}
            quantity={line.quantity}
          >
            <Txt numberOfLines={1} style={styles.note}>
              {$t('orderList.returnPolicy')}
            </Txt>
          </OrderGoods>
        ))}
      </Press>
      <View style={styles.amounts}>
        <Txt style={styles.faint}>{$t('orderList.includeServices')}</Txt>
        <View style={styles.sum}>
          <Txt style={type.body}>{$t(unpaid ? 'orderList.needPayment' : 'orderList.actualPayment')}</Txt>
          <Txt style={type.subtitle}>{money(totalOfOrder(order))}</Txt>
        </View>
      </View>
      {Number(order.commissionFee) ? (
        <View style={styles.amounts}>
          <Txt style={styles.faint}>{$t('text.commissionLabel')}</Txt>
          <Txt style={styles.faint}>{`${money(order.commissionFee)}(${order.commissionRate ?? 0}%)`}</Txt>
        </View>
      ) : null}
      <View style={styles.foot}>
        {Number(order.status) === 2 && market.parcels ? <MoreMenu order={order} market={market} /> : null}
        <View style={styles.buttons}>
          {canBeCancelled(order) ? (
            <CardButton
              text={$t('orderList.cancelOrder')}
              disabled={isPaying}
              onPress={() => onCancel(order)}
            />
          ) : null}
          <CardButton
            text={$t('orderList.addToCart')}
            onPress={() => void addOrderToCart(order, detailResults, market)}
          />
          {unpaid ? (
            <CardButton
              main
              text={$t(isPaying ? 'orderList.paying' : 'orderList.payOrder')}
              busy={isPaying}
              onPress={() => void payOrder(order, market)}
            />
          ) : (
            <CardButton main text={$t('orderList.buyAgain')} onPress={() => buyAgain(order, market)} />
          )}
        </View>
      </View>
    </Card>
  )
}

/** Opens a menu with the less common actions. */
function MoreMenu({ order, market }: Required<Pick<OrderCardProps, 'order' | 'market'>>) {
  const [isOpen, setIsOpen] = useState(false)
  // Taken here because hooks can't be called inside the press handler; `showLogistics` receives it
  // with the order.
  const isScreenActive = useScreenActiveCheck()
  // Closes the menu first and doesn't wait for the tracking to load, so the menu is gone while the
  // request runs.
  const openTracking = () => {
    setIsOpen(false)
    void showLogistics(order, isScreenActive, market)
  }
  return (
    <View>
      {isOpen ? (
        <Press onPress={openTracking} style={styles.menu}>
          <Txt numberOfLines={1} style={type.body}>
            {$t('orderList.logisticsInfo')}
          </Txt>
        </Press>
      ) : null}
      <Press small aria-expanded={isOpen} onPress={() => setIsOpen(!isOpen)}>
        <Txt style={styles.faint}>{$t('orderList.more')}</Txt>
      </Press>
    </View>
  )
}

/**
 * `menu` is positioned against the view around the "more" button: `bottom: '100%'` puts its lower
 * edge at the top of that view, and the margin adds a gap. Being absolute, it opens upwards
 * without changing the height of the card.
 */
const styles = StyleSheet.create({
  note: { ...type.caption, color: colors.warning },
  faint: { ...type.caption, color: colors.textFaint },
  amounts: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: space.s },
  sum: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  // Shows the open menu on top of the rest of the card.
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.s, zIndex: 1 },
  buttons: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
  menu: {
    position: 'absolute',
    bottom: '100%',
    left: 0,
    marginBottom: space.s,
    width: tpx(170),
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
})
