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
import { loadSceneMethods, payTypeOf } from './payMethods'
import { createPaymentFlow } from './paymentFlow'
import { isPaidFor, unpaidOrderRules, waitsForTaobao } from './payRules'
import { TaobaoPaymentModal } from './TaobaoPaymentModal'
import { useCurrencyRatePayMode } from './useCurrencyRatePayMode'
import { useFundInfo } from './useFundInfo'
import { useReplaceScreen } from './useReplaceScreen'
import { usePayMethods } from './usePayMethods'
import { useUnpaidOrder } from './useUnpaidOrder'

/** In kilograms. Until the warehouse has weighed the order, the weight of its parcels counts, which is in grams. */
const packingWeight = ({ warehouseWeight, totalWeight }: ParcelOrder) =>
  Number(warehouseWeight) ? warehouseWeight : formatKg(totalWeight, '0')

export interface UnpaidOrderPageProps {
  orderId?: Id
  /** Whether the member comes to pay an existing order, not from the form that created it. */
  directPayments?: unknown
  onShowFreight: (freightFeeDetail?: string) => void
}

/** The payment screen of an existing shipping order. */
export function UnpaidOrderPage({ orderId, directPayments, onShowFreight }: UnpaidOrderPageProps) {
  const navigation = useNavigation<NavigationProp<ReactNavigation.RootParamList>>()
  const leave = useReplaceScreen()
  const [roads] = useState(() => createPaymentFlow(unpaidOrderRules, leave))
  const paying = useSyncExternalStore(roads.subscribe, roads.get, roads.get)
  const { order, reloadOrder, shop, country, isReady, problem, ...loaded } = useUnpaidOrder(orderId)
  const { balance, refreshFund, retryFund } = useFundInfo()
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()
  const [expanded, setExpanded] = useState(true)
  const destination = order?.country
  const offer = usePayMethods(() => (destination ? loadSceneMethods(destination) : undefined), [destination])

  const { methods, taobao } = offer
  const shown = expanded ? methods : methods.slice(0, 1)
  const selected = shown.find((method) => method === offer.selected)
  /** Why the order can't be paid, if it is cancelled or paid already. */
  const isOver =
    order && (isCancelled(order) ? 'orderHasBeenCancelled' : isPaidFor(order) && 'orderHasBeenPaid')
  const translate = useTranslations([order?.productName])
  const due = paying.due ?? loaded.due
  const price = priceOf(due)
  const isDearer = Number(price) > Number(priceOf(loaded.due))

  useEffect(() => roads.open(navigation.isFocused), [roads, navigation])
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])
  // The warehouse may have weighed the order again: reloads the weights and fees that explain the higher amount.
  const explain = useEffectEvent(() => void reloadOrder())
  useEffect(() => {
    if (isDearer) explain()
  }, [isDearer])
  // The member may come back from a top-up.
  useOnRefocus(refreshFund)

  const goBack = () => {
    const isWaiting = !isOver && Number(order?.orderProcessed) === payFirst && order?.orderCode
    if (!isWaiting) return saveGetback(navigation)
    confirmLeave(() => roads.leaveFor(StackActions.popTo('OrderPage')))
  }
  const payable = () => {
    const { orderCode, deliveryOrderCode, payNo, productId, orderId: id } = order ?? {}
    const feeWeight = due?.feeWeight ?? order?.feeWeight
    return { id: orderId, orderId: id, orderCode, deliveryOrderCode, payNo, productId, feeWeight }
  }
  const resume = useEffectEvent(() => void roads.resume(payable()))
  useEffect(() => {
    if (isReady) resume()
  }, [isReady])
  /** The browser tab may have been reloaded while the member was in the Taobao store. */
  const showTaobao = useEffectEvent(() => {
    if (order && waitsForTaobao(order)) roads.taobao.open(payable(), taobao.taobaoShopLink)
  })
  const knowsMethods = methods.length > 0 || Boolean(offer.problem)
  useEffect(() => {
    if (knowsMethods) showTaobao()
  }, [knowsMethods])
  const pay = async () => {
    await roads.once(async () => {
      roads.patch({ order: payable() })
      await roads.run(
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
    // If the balance was too low, it may have been spent elsewhere.
    if (roads.isScreenActive()) void refreshFund()
  }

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
        {isReady || isOver ? null : <LoadStatus loading={!problem} {...problem} />}
        {isOver ? (
          <LoadStatus text={$t(`messages.${isOver}`)} />
        ) : order ? (
          <Card>
            <Txt role="heading" style={styles.heading}>
              {$t('common.paymentMethod')}
            </Txt>
            <MethodList
              methods={shown}
              selected={selected}
              onSelect={offer.choose}
              loading={offer.loading}
              problem={offer.problem}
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
      {isOver ? null : (
        <StickyFooter>
          <View style={styles.sums}>
            <Txt style={styles.label}>{$t('common.paymentAmount')}</Txt>
            <Txt style={styles.price}>{`${shop.defaultCurrencySymbol ?? ''}${amountOr(price, '--')}`}</Txt>
          </View>
          <PayButton
            text={$t('actions.pay')}
            isPaying={paying.isPaying}
            disabled={!isReady || !methods.length}
            onPress={pay}
          />
        </StickyFooter>
      )}
      <TaobaoPaymentModal
        visible={paying.isTaobaoShown}
        deliveryOrderCode={paying.order.deliveryOrderCode ?? ''}
        billingWeight={formatKg(paying.order.feeWeight, '0')}
        onCopyOrderCode={roads.taobao.copyOrderCode}
        onCopyShopLink={roads.taobao.copyShopLink}
        onConfirm={roads.taobao.confirm}
        onClose={roads.taobao.close}
      />
    </View>
  )
}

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
