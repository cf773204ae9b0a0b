/*
 * Confirms and pays a single purchase order on the Taobao market. The route names the order, which
 * is loaded afresh here together with the payment methods and currency rates. The member picks a
 * method or stays with the balances, and that choice decides what is handed to `payOrder`. After
 * payment, the other order screens are notified before this one gives way to the order's details.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useIgnoreEarlyTaps } from '@/components/useIgnoreEarlyTaps'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'
import { MethodList } from '@/pages/payment/MethodList'
import { loadGeneralMethods, payTypeOf, type PayMethod } from '@/pages/payment/payMethods'
import { useCurrencyRatePayMode } from '@/pages/payment/useCurrencyRatePayMode'
import { useReplaceScreen } from '@/pages/payment/useReplaceScreen'
import { usePayMethods } from '@/pages/payment/usePayMethods'
import { StackActions } from '@/utils/stackActions'

import { BalanceChoice } from './BalanceChoice'
import { isUnpaid, paidUnitPrice, totalOfOrder } from './orders/orderMoney'
import { OrderGoods, OrderHead } from './orders/OrderParts'
import { useOrder, type OrderIds } from './orders/useOrder'
import { notifyOrdersChanged, usePaying } from './payments'
import { payWithMethod } from './payWithMethod'
import { lineImage, payOrder } from './purchaseActions'

/** Shows the price of an order and its payment methods, then pays it. */
export default function PayOrder({ route }: ScreenProps<'PayOrderPanel'>) {
  // Both ids are needed to load the order. If either is missing, a message takes the place of the
  // payment part, which therefore can require them in its props.
  const { purchaseId, orderId } = route.params ?? {}
  useIgnoreEarlyTaps()
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('text.paymentConfirmation')} />
      {purchaseId && orderId ? (
        <OrderToPay purchaseId={purchaseId} orderId={orderId} />
      ) : (
        <LoadStatus text={$t('messages.pleaseSelectOrder')} />
      )}
    </View>
  )
}

/**
 * Holds everything that depends on the order. It is a component of its own so that its hooks run
 * just when both ids are known.
 */
function OrderToPay(ids: Required<OrderIds>) {
  const market = taobao
  const { order, loading, failed, error, isOutdated, reload } = useOrder(ids, market)
  const { money } = useFen()
  const leave = useReplaceScreen()
  // Gives a function rather than a value, as the answer is needed later, once the payment has
  // finished.
  const isScreenActive = useScreenActiveCheck()
  const [busy, run] = useBusy()
  // Tracks a payment of this order as known to the payments module, while `busy` covers the press
  // handled by this button. The button is busy if either holds.
  const isPaying = usePaying(order)
  // The test is false for `wallet`. Paying from the balances is offered by the BalanceChoice row
  // instead, which stands for having no method selected.
  const payMethods = usePayMethods(() => loadGeneralMethods(({ value }) => value !== 'wallet'))
  /** The selected payment method; `undefined` if the order is paid from the balances. */
  const [method, setMethod] = useState<PayMethod>()
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()
  // An effect event can call the current `getShopRate` without being listed as a dependency, so
  // the rates are requested on mount and not again whenever that function changes.
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])
  // An outdated order is not shown, so that nobody pays by an old price or state. The hooks have
  // to stay above this return, because React needs them in the same order on each render.
  if (!order || isOutdated) {
    return <LoadStatus loading={loading} error={error} onRetry={failed ? () => void reload() : undefined} />
  }
  // The same text appears in the order card and beside the pay button, so the two amounts can't
  // differ.
  const total = money(totalOfOrder(order))
  // Other screens are told of the change even if the member has left this one.
  const onPaid = () => {
    notifyOrdersChanged()
    // Navigates only while this screen is active; otherwise a payment that ends late would pull
    // the member away from wherever they went. `popTo` goes back to the details of the same order.
    if (isScreenActive()) leave(StackActions.popTo('OrderDetail', { ...ids }))
  }
  // Without a method, the market itself is passed as the way to pay. With one, `payWithMethod`
  // supplies it, and gets the activity check and `onPaid` as well.
  const pay = () =>
    payOrder(
      order,
      method ? payWithMethod(order, payTypeOf(method), { isScreenActive, onPaid }) : market,
      onPaid,
    )
  // The methods and the footer depend on `isUnpaid`, so an order that is already paid still shows
  // its goods and total but offers no way to pay again. MethodList reports just the value of a
  // method, which is looked up to store the whole object.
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
            {total}
          </LabelRow>
        </Card>
        {isUnpaid(order) ? (
          <View style={styles.methods}>
            <Txt role="heading" style={type.subtitle}>
              {$t('common.paymentMethod')}
            </Txt>
            <MethodList
              methods={payMethods.methods}
              selected={method}
              onSelect={(selected) => setMethod(payMethods.methods.find(({ value }) => value === selected))}
              loading={payMethods.loading}
              loadingError={payMethods.loadingError}
              rates={shopRateDataMap}
              rateFrom="CNY"
              hidesUnknownRate
            >
              <BalanceChoice selected={!method} onSelect={() => setMethod(undefined)} />
            </MethodList>
          </View>
        ) : null}
      </ScrollView>
      {isUnpaid(order) ? (
        <StickyFooter>
          <View style={styles.sum}>
            <Txt style={styles.label}>{$t('common.paymentAmount')}</Txt>
            <Txt style={styles.amount}>{total}</Txt>
          </View>
          <PrimaryButton
            text={$t('actions.pay')}
            busy={isPaying || busy}
            busyText={$t('common.paying')}
            onPress={() => void run(pay)}
            style={styles.pay}
          />
        </StickyFooter>
      ) : null}
    </>
  )
}

/**
 * `sum` takes the width left over by the button, which keeps at least its minimum width.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  methods: { gap: space.m, paddingTop: space.s },
  sum: { flex: 1 },
  label: { ...type.caption, color: colors.textSoft },
  amount: { ...type.title, color: colors.price },
  pay: { minWidth: tpx(112) },
})
