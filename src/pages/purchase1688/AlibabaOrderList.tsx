/*
 * Lists the member's 1688 orders by giving the shared order list its tabs, its market and a card
 * for each order. The card displays the 1688 form of the record, while the check for unpaid orders
 * and the payment use the shared record. Cancelling is left to the list through `onCancel`,
 * whereas a payment starts from the card itself.
 */
import { StyleSheet, View } from 'react-native'

import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import type { ListTab } from '@/components/tabs/ListTabs'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { useFen } from '@/pages/goods/useFen'
import OrderList from '@/pages/purchase/OrderList'
import { isUnpaid } from '@/pages/purchase/orders/orderMoney'
import { CardButton } from '@/pages/purchase/orders/OrderParts'
import { usePaying } from '@/pages/purchase/payments'
import { confirmAndPay } from '@/pages/purchase/purchaseActions'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import { alibaba, originalOrder } from './market'
import { Order1688Item } from './Order1688Item'

/**
 * The labels are translation keys rather than texts, so this constant can be built on import
 * without depending on the language.
 */
const tabs: ListTab[] = [
  { value: '', label: 'orderList.all' },
  { value: '0', label: 'orderList.waitPayment' },
  { value: '1', label: 'orderList.waitShipment' },
  { value: '2', label: 'orderList.waitReceive' },
  { value: '3', label: 'orderList.successStatus' },
  { value: '4', label: 'orderList.afterSale' },
]

/** The member's orders on 1688. */
const AlibabaOrderList = (screen: ScreenProps<'AlibabaOrderList'>) => (
  <OrderList
    {...screen}
    title={$t('goods.myOrders')}
    tabs={tabs}
    market={alibaba}
    renderOrder={(order, onCancel) => <Order order={order} onCancel={onCancel} />}
  />
)
export default AlibabaOrderList

/**
 * Adds the total and the payment buttons to a card. An order that is neither unpaid nor has a
 * payment time gets no such row.
 */
function Order({ order, onCancel }: { order: TbGlobalPurchaseOrder; onCancel: () => void }) {
  const { money } = useFen()
  // During a payment, cancelling is disabled and the pay button is busy, so the two actions can't
  // cross.
  const isPaying = usePaying(order)
  // The 1688 form supplies outerOrderId, the id by which the detail screen loads the order.
  const original = originalOrder(order)
  const unpaid = isUnpaid(order)
  return (
    <Order1688Item
      options={original}
      onClick={() => navigationService.navigate('AlibabaOrderDetail', { orderId: original.outerOrderId })}
    >
      {unpaid || original.payTime ? (
        <View style={styles.foot}>
          {/* This total includes the commission, unlike the amounts above. */}
          <Txt style={styles.money}>
            {`${$t(unpaid ? 'orderList.needPayment' : 'WaitPay.paid')} `}
            <Txt style={[type.subtitle, unpaid && styles.unpaid]}>{money(original.orderMoney)}</Txt>
          </Txt>
          {unpaid ? (
            <>
              <CardButton text={$t('orderList.cancelOrder')} disabled={isPaying} onPress={onCancel} />
              <CardButton
                main
                text={$t(isPaying ? 'orderList.paying' : 'orderList.payOrder')}
                busy={isPaying}
                onPress={() => confirmAndPay(order, alibaba)}
              />
            </>
          ) : null}
        </View>
      ) : null}
    </Order1688Item>
  )
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.s },
  money: { ...type.body, flex: 1 },
  unpaid: { color: colors.price },
})
