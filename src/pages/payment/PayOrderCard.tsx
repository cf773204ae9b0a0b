import { useNavigation, type NavigationProp } from '@react-navigation/native'
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { amountOr, formatKg } from '@/base/decimal'
import { LoadNote } from '@/components/LoadNote'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { payFirst } from '@/pages/parcels/shippingOrder'
import { useReturn } from '@/components/useReturn'
import { copyText } from '@/utils/copyText'
import { useCurrency } from '@/utils/currency'

import { MethodRow } from './MethodRow'
import { createNewOrder } from './newOrder'
import { PayButton } from './PayButton'
import { payTypeOf } from './payMethods'
import type { PayOrderCardProps } from './paySheetTypes'
import { TaobaoPaymentModal } from './TaobaoPaymentModal'
import { useCurrencyRatePayMode } from './useCurrencyRatePayMode'
import { useLeave } from './useLeave'
import { usePaymentAndBalance } from './usePaymentAndBalance'
import { useSceneMethods } from './useSceneMethods'

/** Offered where the shop has set up no methods for the destination. */
const fallbackMethods = ['wallet', 'alipay', 'weChat']

/** The sheet of the consolidation form that makes its order and pays it. */
export function PayOrderCard({
  ref,
  shopInfo,
  formData,
  feeInfo,
  createOrderData,
  getCreateOrderData,
}: PayOrderCardProps) {
  const navigation = useNavigation<NavigationProp<any>>()
  const { nowCurrencyCode } = useCurrency()
  const sheet = useRef<PopupHandle>(null)
  const leave = useLeave()
  const [newOrder] = useState(() => createNewOrder(leave))
  const { order, isPaying, isTaobaoShown } = useSyncExternalStore(
    newOrder.subscribe,
    newOrder.get,
    newOrder.get,
  )
  const { paymentMethods, selectPayment, setSelectPayment, fundInfo, refreshFund } = usePaymentAndBalance()
  const scene = useSceneMethods(createOrderData.country, setSelectPayment)
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()

  const methods = scene.methods.length
    ? scene.methods
    : paymentMethods.filter(({ value }) => fallbackMethods.includes(value))
  const selected = methods.find(({ value }) => value === (selectPayment || methods[0].value))

  useEffect(() => newOrder.open(), [newOrder])
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])
  // The member may come back from topping up.
  useReturn(refreshFund)

  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
    createOrderAfterPayAction: () => newOrder.createUnpaid(getCreateOrderData()),
    refreshPaymentMethods: scene.refresh,
    setPaymentMethod: setSelectPayment,
    getOrderInfo: () => newOrder.get().order,
    isPaying: () => newOrder.get().isPaying,
  }))

  const close = () => sheet.current?.close()
  const mayClose = () => newOrder.mayClose(getCreateOrderData(), close)
  const pay = () =>
    newOrder.pay(
      getCreateOrderData(),
      selected && {
        payType: payTypeOf(selected),
        dealerInfoId: shopInfo.id,
        userCouponId: formData.userCouponId,
        integral: formData.integral,
        taobaoShopLink: scene.taobao.taobaoShopLink,
      },
    )

  const title = $t('common.paymentMethod')
  return (
    <>
      <TitledSheet
        ref={sheet}
        height="70%"
        modelBgClickToClose={false}
        mayClose={mayClose}
        title={title}
        showCloseButton
      >
        <ScrollView contentContainerStyle={styles.methods}>
          {scene.isLoading ? (
            <LoadNote loading />
          ) : (
            methods.map((method) => (
              <MethodRow
                key={method.value}
                method={method}
                selected={method === selected}
                onSelect={() => setSelectPayment(method.value)}
                rates={shopRateDataMap}
                rateFrom={nowCurrencyCode}
                balance={fundInfo.fundBalance}
                onRecharge={() => navigation.navigate('Recharge')}
              />
            ))
          )}
        </ScrollView>
        {formData.orderProcessed === payFirst ? (
          <View style={styles.foot}>
            <View style={styles.sums}>
              <Txt style={styles.label}>{$t('common.paymentAmount')}</Txt>
              <Txt style={styles.price}>
                {`${amountOr(feeInfo.price, '-')} ${shopInfo.defaultCurrencySymbol ?? ''}`.trim()}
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
              disabled={scene.isLoading}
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

const styles = StyleSheet.create({
  methods: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  foot: {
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
