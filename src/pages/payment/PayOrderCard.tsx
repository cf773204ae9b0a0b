/*
 * Shows the payment methods in a bottom sheet and, for orders that must be paid first, a footer
 * with the price and the pay button. The parent drives it through the ref: `open` stores the order
 * data in `record`, which supplies the country, the terms and a first price. The `newOrder` store
 * holds the progress of creating and paying the order, and this component rerenders from its
 * snapshots. The store also decides whether the sheet may close and whether the screen may be
 * left, so both exits have to keep asking it.
 */
import { useNavigation, type NavigationProp } from '@react-navigation/native'
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { amountOr, formatKg } from '@/base/decimal'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { payFirst } from '@/pages/parcels/shippingOrder'
import { useOnRefocus } from '@/components/useOnRefocus'
import type { CreateOrderData } from '@/services/mainApi/types'
import { copyText } from '@/utils/copyText'
import { useCurrency } from '@/utils/currency'

import { priceOf } from './amountDue'
import { MethodList } from './MethodList'
import { createNewOrder } from './newOrder'
import { PayButton } from './PayButton'
import { loadNewOrderMethods, payTypeOf } from './payMethods'
import type { PayOrderCardProps } from './paySheetTypes'
import { TaobaoPaymentModal } from './TaobaoPaymentModal'
import { useCurrencyRatePayMode } from './useCurrencyRatePayMode'
import { useReplaceScreen } from './useReplaceScreen'
import { useFundInfo } from './useFundInfo'
import { usePayMethods } from './usePayMethods'

/** The payment sheet of the consolidation form: creates the order and pays it. */
export function PayOrderCard({ ref, shopInfo, country: destination, ...form }: PayOrderCardProps) {
  const navigation = useNavigation<NavigationProp<ReactNavigation.RootParamList>>()
  const { nowCurrencyCode } = useCurrency()
  const sheet = useRef<PopupHandle>(null)
  const leave = useReplaceScreen()
  // The initializer runs once, so one store lives as long as the card. It receives `leave` and
  // `form` from the first render; a store made on each render would lose the order and the payment
  // under way.
  const [newOrder] = useState(() => createNewOrder(leave, form))
  // `get` has to return the same object until something changes, or React would keep rerendering.
  const { order, isPaying, isTaobaoShown, due } = useSyncExternalStore(
    newOrder.subscribe,
    newOrder.get,
    newOrder.get,
  )
  // Empty until `open` is called. `orderProcessed` is then undefined, so the footer with the pay
  // button stays hidden.
  const [record, setRecord] = useState<CreateOrderData>({})
  // The country of the record wins over the prop. The default applies only to undefined, not to
  // null.
  const { country = destination, orderProcessed } = record
  // The loader returns undefined while no country is known, and `country` is listed as its
  // dependency because the methods depend on it.
  const { methods, selected, choose, taobao, loading, loadingError, reload } = usePayMethods(
    () => (country ? loadNewOrderMethods(country) : undefined),
    [country],
  )
  const { balance, refreshFund, retryFund } = useFundInfo()
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()
  // The quotation held by the store replaces the price given to `open` as soon as there is one.
  // `??` keeps a price of 0.
  const price = priceOf(due) ?? record.price

  // Passes the function `isFocused` itself, so the store can ask for the focus later. What `open`
  // returns becomes the cleanup of the effect.
  useEffect(() => newOrder.open(navigation.isFocused), [newOrder, navigation])
  // The effect event calls the latest `getShopRate` without making it a dependency, so the rates
  // load on mount and not after each render.
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])
  // Reloads the balance, since the member may return from a top-up.
  useOnRefocus(refreshFund)
  // `addListener` returns its own unsubscribe function, which serves as the cleanup.
  useEffect(
    () =>
      // Called for the back buttons of the screen, the browser and the device.
      navigation.addListener('beforeRemove', (event) => {
        // Preventing the event keeps the screen in place, so the store must answer at once; a
        // promise would always count as a yes.
        if (!newOrder.canLeave()) event.preventDefault()
      }),
    [navigation, newOrder],
  )

  // Has no dependency array, so the handle is rebuilt after each render and `open` sees the
  // current `loadingError` and `reload`.
  useImperativeHandle(ref, () => ({
    open(newRecord) {
      setRecord(newRecord)
      // Loads the methods again only after a failure; a list that has loaded is kept when the
      // sheet is reopened.
      if (loadingError) void reload()
      sheet.current?.open()
    },
    close: () => sheet.current?.close(),
    createOrderAfterPayAction: newOrder.createUnpaid,
    refreshPaymentMethods: reload,
    setPaymentMethod: choose,
    // Reads the store and not the rendered values, so a caller gets the present state even before
    // the next render.
    getOrderInfo: () => newOrder.get().order,
    isPaying: () => newOrder.get().isPaying,
  }))

  const close = () => sheet.current?.close()
  const pay = async () => {
    // Without a selected method the second argument is undefined. The button doesn't rule this
    // out, since it is disabled only while the methods load or if there are none. `record` serves
    // both as the order data and as the terms that affect the price.
    await newOrder.pay(
      record,
      selected && {
        payType: payTypeOf(selected),
        dealerInfoId: shopInfo.id,
        terms: record,
        price,
        currencySymbol: shopInfo.defaultCurrencySymbol,
        taobaoShopLink: taobao.taobaoShopLink,
      },
    )
    // Reloads the balance: if it was too low for the payment, it may have been spent on another device.
    if (newOrder.isScreenActive()) void refreshFund()
  }

  const title = $t('common.paymentMethod')
  return (
    <>
      <TitledSheet
        ref={sheet}
        height="70%"
        modelBgClickToClose={false}
        canClose={() => newOrder.canClose(close)}
        title={title}
        showCloseButton
      >
        <ScrollView contentContainerStyle={styles.methods}>
          <MethodList
            methods={loading ? [] : methods}
            selected={selected}
            onSelect={choose}
            loading={loading}
            loadingError={loadingError}
            rates={shopRateDataMap}
            rateFrom={nowCurrencyCode}
            balance={balance}
            onRetryBalance={retryFund}
            onRecharge={() => navigation.navigate('Recharge')}
          />
        </ScrollView>
        {orderProcessed === payFirst ? (
          <View style={styles.footer}>
            <View style={styles.sums}>
              <Txt style={styles.label}>{$t('common.paymentAmount')}</Txt>
              <Txt style={styles.price}>
                {`${amountOr(price, '-')} ${shopInfo.defaultCurrencySymbol ?? ''}`.trim()}
              </Txt>
              {order.deliveryOrderCode ? (
                <Press small onPress={() => copyText(order.deliveryOrderCode!)}>
                  <Txt style={styles.label}>
                    {`${$t('common.consolidationOrderNumber')}: ${order.deliveryOrderCode}`}
                  </Txt>
                </Press>
              ) : null}
            </View>
            <PayButton
              text={$t('actions.nextStep')}
              isPaying={isPaying}
              disabled={loading || !methods.length}
              onPress={pay}
            />
          </View>
        ) : null}
      </TitledSheet>
      <TaobaoPaymentModal
        visible={isTaobaoShown}
        deliveryOrderCode={order.deliveryOrderCode ?? ''}
        billingWeight={formatKg(order.feeWeight, '0')}
        onCopyOrderCode={newOrder.taobao.copyOrderCode}
        onCopyShopLink={newOrder.taobao.copyShopLink}
        onConfirm={newOrder.taobao.confirm}
        onClose={newOrder.taobao.close}
      />
    </>
  )
}

/**
 * `sums` takes the width that the pay button leaves in the row.
 */
const styles = StyleSheet.create({
  methods: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touchTarget,
    paddingTop: space.m,
    paddingHorizontal: space.l,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  sums: { flex: 1 },
  label: { ...type.caption, color: colors.textSoft },
  price: { ...type.title, color: colors.price },
})
