/*
 * Loads an existing order, shows its facts and fees, and lets the member pay it with one of the
 * methods for its destination. `useUnpaidOrder` supplies the order and a first quotation, while
 * the payment flow created here keeps the state of the payment; a quotation in the flow takes
 * precedence over the loaded one. Two effects can pick up an earlier payment, one when the order
 * is ready and one when the methods have loaded. A cancelled or paid order gets a message in place
 * of the methods and the footer.
 */
import { useNavigation, type NavigationProp } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { amountOr, formatKg } from '@/base/decimal'
import { StickyFooter } from '@/components/StickyFooter'
import { LoadStatus } from '@/components/LoadStatus'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import { isCancelled, packingMethod, payFirst } from '@/pages/parcels/shippingOrder'
import { useOnRefocus } from '@/components/useOnRefocus'
import type { Id, ParcelOrder } from '@/services/mainApi/types'
import { saveGetback } from '@/utils/navigation'
import { StackActions } from '@/utils/stackActions'

import { priceOf } from './amountDue'
import { MethodList } from './MethodList'
import { confirmLeave } from './newOrder'
import { OrderFees } from './OrderFees'
import { PayButton } from './PayButton'
import { loadNewOrderMethods, payTypeOf } from './payMethods'
import { createPaymentFlow } from './paymentFlow'
import { isPaidFor, unpaidOrderRules, waitsForTaobao } from './payRules'
import { TaobaoPaymentModal } from './TaobaoPaymentModal'
import { useCurrencyRatePayMode } from './useCurrencyRatePayMode'
import { useFundInfo } from './useFundInfo'
import { useReplaceScreen } from './useReplaceScreen'
import { usePayMethods } from './usePayMethods'
import { useUnpaidOrder } from './useUnpaidOrder'

/**
 * Weight of the packed order in kilograms. Falls back to the total weight of its parcels until the warehouse has
 * weighed the order.
 */
const packingWeight = ({ warehouseWeight, totalWeight }: ParcelOrder) =>
  Number(warehouseWeight) ? warehouseWeight : formatKg(totalWeight, '0')

export interface UnpaidOrderPageProps {
  /**
   * May be missing. `toPayableOrder` passes it on as `id`, beside the `orderId` that comes from
   * the loaded order.
   */
  orderId?: Id
  /** Set if the screen was opened to pay an existing order, not right after the order was created. */
  directPayments?: unknown
  /**
   * The detail is undefined if the order has none, so the receiver has to cope with that.
   */
  onShowFreight: (freightFeeDetail?: string) => void
}

/** The payment screen of an existing shipping order. */
export function UnpaidOrderPage({ orderId, directPayments, onShowFreight }: UnpaidOrderPageProps) {
  const navigation = useNavigation<NavigationProp<ReactNavigation.RootParamList>>()
  const leave = useReplaceScreen()
  // Created once per screen, with the `leave` of the first render. A new flow on each render would
  // forget a payment under way.
  const [flow] = useState(() => createPaymentFlow(unpaidOrderRules, leave))
  const payState = useSyncExternalStore(flow.subscribe, flow.get, flow.get)
  // The remaining values stay in `loaded`, so that its `due` isn't confused with the one in
  // `payState`.
  const { order, reloadOrder, shop, destination, country, isReady, problem, ...loaded } =
    useUnpaidOrder(orderId)
  const { balance, refreshFund, retryFund } = useFundInfo()
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()
  // Starts expanded, so all methods are visible until the member collapses the list.
  const [expanded, setExpanded] = useState(true)
  const offered = usePayMethods(
    () => (destination ? loadNewOrderMethods(destination) : undefined),
    [destination],
  )

  const { methods, taobao } = offered
  // Collapsed, the list shows the first method, whichever one is chosen.
  const visibleMethods = expanded ? methods : methods.slice(0, 1)
  // Searches only the visible methods, so a hidden one can't be paid with. If the third of three
  // is chosen, collapsing the list leaves nothing selected; expanding it brings the choice back,
  // because `offered.selected` is unchanged. The comparison is by identity, so both must come from
  // the same loaded list.
  const selected = visibleMethods.find((method) => method === offered.selected)
  /** Why the order can't be paid: it has been cancelled, or paid already. */
  const closedReason =
    order && (isCancelled(order) ? 'orderHasBeenCancelled' : isPaidFor(order) && 'orderHasBeenPaid')
  const translate = useTranslations([order?.productName])
  // The flow's quotation wins as soon as it has one, and the fees, the price and the weight sent
  // with the payment all follow it.
  const due = payState.due ?? loaded.due
  const price = priceOf(due)
  // Loaded 100 and 120 in the flow gives true. If either price is missing, the comparison is with
  // NaN and gives false. Without a quotation in the flow both sides are the same, so it is false
  // too. Once the reloaded order also costs 120 it turns false again, and a later rise can trigger
  // another reload.
  const hasPriceRisen = Number(price) > Number(priceOf(loaded.due))

  // Hands over the function and not its result, so the flow can check the focus at any later
  // moment. The return value of `open` is the cleanup.
  useEffect(() => flow.open(navigation.isFocused), [flow, navigation])
  // As an effect event it stays out of the dependencies, so the rates load once on mount.
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])
  // After a price increase, reloads the weights and fees: the warehouse may have weighed the order again.
  const reloadFees = useEffectEvent(() => void reloadOrder())
  // Depends on the boolean and not on the prices, so a rise causes one reload and not one per
  // render while the difference lasts.
  useEffect(() => {
    if (hasPriceRisen) reloadFees()
  }, [hasPriceRisen])
  // Reloads the balance, since the member may return from a top-up.
  useOnRefocus(refreshFund)

  // Asks before leaving only if the order is still open, must be paid first and has an order code.
  // In the other cases, also before the order has loaded, it goes back directly.
  const goBack = () => {
    // `Number` lets a numeric string match `payFirst` as well; a missing order gives NaN, which
    // never matches.
    const isWaiting = !closedReason && Number(order?.orderProcessed) === payFirst && order?.orderCode
    if (!isWaiting) return saveGetback(navigation)
    // The way out is passed as a callback, so it doesn't run until `confirmLeave` calls it. It
    // leads to `OrderPage` and not to the previous screen.
    confirmLeave(() => flow.leaveFor(StackActions.popTo('OrderPage')))
  }
  // Builds the order in the shape that the flow takes. It is a function so that each use reads the
  // latest order and quotation. Before the order has loaded, the empty fallback keeps the
  // destructuring from throwing.
  const toPayableOrder = () => {
    const { orderCode, deliveryOrderCode, payNo, productId, orderId: id } = order ?? {}
    // The weight of the quotation goes first, so that it fits the price: with 2.5 in the quotation
    // and 2 in the order, 2.5 is sent. `??` also keeps a weight of 0.
    const feeWeight = due?.feeWeight ?? order?.feeWeight
    return { id: orderId, orderId: id, orderCode, deliveryOrderCode, payNo, productId, feeWeight }
  }
  // Reads the order at the moment of the call, so the effect below needs only `isReady` as its
  // dependency.
  const resume = useEffectEvent(() => void flow.resume(toPayableOrder()))
  // The check is needed because effects also run on mount, when the order may not have loaded yet.
  useEffect(() => {
    if (isReady) resume()
  }, [isReady])
  /** Shows the payment steps again if the browser tab was reloaded while the member was in the Taobao store. */
  const showTaobao = useEffectEvent(() => {
    if (order && waitsForTaobao(order)) flow.taobao.open(toPayableOrder(), taobao.taobaoShopLink)
  })
  // A failed load counts as done, so the Taobao steps can still appear without any methods. An
  // empty list without an error doesn't count.
  const areMethodsLoaded = methods.length > 0 || Boolean(offered.loadingError)
  // Waits for the methods because the shop link comes from the same hook. Running on each change
  // of the order instead could reopen a panel that the member has closed.
  useEffect(() => {
    if (areMethodsLoaded) showTaobao()
  }, [areMethodsLoaded])
  const pay = async () => {
    // Both steps run inside `once`, while the balance is refreshed after it. If the payment
    // throws, the refresh is skipped.
    await flow.once(async () => {
      // Comes before `run` because the Taobao panel takes its order number and weight from
      // `payState.order`, not from the loaded order.
      flow.patch({ order: toPayableOrder() })
      await flow.run(
        selected && {
          payType: payTypeOf(selected),
          dealerInfoId: shop.id,
          terms: order ?? {},
          price,
          currencySymbol: shop.defaultCurrencySymbol,
          taobaoShopLink: taobao.taobaoShopLink,
        },
      )
    })
    // Reloads the balance: if it was too low for the payment, it may have been spent on another device.
    if (flow.isScreenActive()) void refreshFund()
  }

  // Only whether the value is truthy matters, not what it contains.
  const title = directPayments
    ? `${$t('actions.confirm')} ${$t('actions.pay')}`
    : $t('consolidationStep1.title')
  return (
    <View style={styles.screen}>
      <ScreenHeader title={title} onLeftClick={goBack} />
      <ScrollView contentContainerStyle={styles.content}>
        {order ? (
          <>
            <Card>
              <LabelRow style={styles.fact} label={$t('text.deliveryOrderCode')}>
                {order.deliveryOrderCode}
              </LabelRow>
              <LabelRow
                style={styles.fact}
                label={$t('text.feeWeight')}
              >{`${formatKg(order.feeWeight, '0')} KG`}</LabelRow>
              <LabelRow style={styles.fact} label={$t('text.packingMethod')}>
                {order.orderProcessed ? packingMethod(order) : '0'}
              </LabelRow>
              <LabelRow
                style={styles.fact}
                label={$t('text.packingWeight')}
              >{`${packingWeight(order)} KG`}</LabelRow>
              <LabelRow style={styles.fact} label={$t('text.route')}>
                {translate(order.productName)}
              </LabelRow>
            </Card>
            {due ? (
              <Card>
                <OrderFees
                  order={order}
                  shop={shop}
                  country={country}
                  due={due}
                  onShowFreight={onShowFreight}
                />
              </Card>
            ) : null}
          </>
        ) : null}
        {isReady || closedReason ? null : <LoadStatus loading={!problem} {...problem} />}
        {closedReason ? (
          <LoadStatus text={$t(`messages.${closedReason}`)} />
        ) : order ? (
          <Card>
            <Txt role="heading" style={styles.heading}>
              {$t('common.paymentMethod')}
            </Txt>
            <MethodList
              methods={visibleMethods}
              selected={selected}
              onSelect={offered.choose}
              loading={offered.loading}
              loadingError={offered.loadingError}
              rates={shopRateDataMap}
              rateFrom="CNY"
              balance={balance}
              onRetryBalance={retryFund}
              onRecharge={() => navigation.navigate('Recharge')}
            />
            {methods.length > 1 ? (
              <Press aria-expanded={expanded} onPress={() => setExpanded(!expanded)} style={styles.more}>
                <Txt style={styles.moreText}>
                  {$t(expanded ? 'actions.close' : 'actions.morePaymentMethods')}
                </Txt>
              </Press>
            ) : null}
          </Card>
        ) : null}
      </ScrollView>
      {closedReason ? null : (
        <StickyFooter>
          <View style={styles.sums}>
            <Txt style={styles.label}>{$t('common.paymentAmount')}</Txt>
            <Txt style={styles.price}>{`${shop.defaultCurrencySymbol ?? ''}${amountOr(price, '--')}`}</Txt>
          </View>
          <PayButton
            text={$t('actions.pay')}
            isPaying={payState.isPaying}
            disabled={!isReady || !methods.length}
            onPress={pay}
          />
        </StickyFooter>
      )}
      <TaobaoPaymentModal
        visible={payState.isTaobaoShown}
        deliveryOrderCode={payState.order.deliveryOrderCode ?? ''}
        billingWeight={formatKg(payState.order.feeWeight, '0')}
        onCopyOrderCode={flow.taobao.copyOrderCode}
        onCopyShopLink={flow.taobao.copyShopLink}
        onConfirm={flow.taobao.confirm}
        onClose={flow.taobao.close}
      />
    </View>
  )
}

/**
 * `sums` fills the footer beside the pay button, and `more` keeps the full touch height although
 * its text is small.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  fact: { paddingVertical: space.xs },
  heading: { ...type.subtitle, paddingVertical: space.s },
  more: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  moreText: { ...type.body, color: colors.accent },
  sums: { flex: 1 },
  label: { ...type.caption, color: colors.textSoft },
  price: { ...type.title, color: colors.price },
})
