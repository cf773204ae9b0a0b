import { ScrollView, StyleSheet, View } from 'react-native'

import { Foot } from '@/components/Foot'
import { LoadNote } from '@/components/LoadNote'
import { MainButton } from '@/components/MainButton'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space } from '@/components/style'
import { useCalmStart } from '@/components/useCalmStart'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'
import { useLeave } from '@/pages/payment/useLeave'
import { StackActions } from '@/utils/stackActions'

import { isUnpaid, paidUnitPrice, totalOfOrder } from './orders/orderMoney'
import { OrderGoods, OrderHead } from './orders/OrderParts'
import { useOrder, type OrderIds } from './orders/useOrder'
import { usePaying } from './payments'
import { lineImage, payOrder } from './purchaseActions'
import { TbGlobalPayPanel } from './TbGlobalPayPanel'

/** Shows what an order costs and from what it is paid, before it is. */
export default function PayOrder({ route }: ScreenProps<'PayOrderPanel'>) {
  const { purchaseId, orderId } = route.params ?? {}
  useCalmStart()
  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('text.paymentConfirmation')} />
      {purchaseId && orderId ? (
        <OrderToPay purchaseId={purchaseId} orderId={orderId} />
      ) : (
        <LoadNote text={$t('messages.pleaseSelectOrder')} />
      )}
    </View>
  )
}

function OrderToPay(ids: Required<OrderIds>) {
  const market = taobao
  const { order, loading, failed, error, reload } = useOrder(ids, market)
  const { money } = useFen()
  const leave = useLeave()
  const isPaying = usePaying(order)
  if (!order) {
    return <LoadNote loading={loading} error={error} onRetry={failed ? () => void reload() : undefined} />
  }
  const showPaid = () => leave(StackActions.popTo('OrderDetail', { ...ids }))
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <Card>
          <OrderHead tag={market.shopTag} shop={order.shopName} state={order.statusName} />
          {(order.detailResults ?? []).map((line, index) => (
            <OrderGoods
              key={String(line.id ?? index)}
              picture={lineImage(line)}
              title={line.title}
              spec={line.spec}
              price={money(paidUnitPrice(line))}
              quantity={line.quantity}
            />
          ))}
          <LabelRow label={$t('orderDetail.totalPayment')} strong>
            {money(totalOfOrder(order))}
          </LabelRow>
        </Card>
        <TbGlobalPayPanel />
      </ScrollView>
      {isUnpaid(order) ? (
        <Foot>
          <MainButton
            text={$t('actions.pay')}
            busy={isPaying}
            busyText={$t('common.paying')}
            onPress={() => void payOrder(order, market, showPaid)}
            style={styles.pay}
          />
        </Foot>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  pay: { flex: 1 },
})
