/*
 * Shows a single purchase order above a list of suggested goods, with its actions in a fixed
 * footer. useOrder supplies the order, its details and tracking, and tells whether the loaded data
 * is outdated. After a change, the order is marked as outdated: the old card may stay on screen
 * during the reload, but the status and the footer stop relying on it. Cancelling runs in its own
 * component, which is active only while it is given an order.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { StickyFooter } from '@/components/StickyFooter'
import { LoadStatus } from '@/components/LoadStatus'
import { ButtonRow } from '@/components/ButtonRow'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { SuggestedGoods } from '@/pages/goods/SuggestedGoods'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import { getTransfersTextByKey } from '@/services/translation'

import { CancelOrder } from './orders/CancelOrder'
import { parseDestination } from './orders/destination'
import { OrderAmounts } from './orders/OrderAmounts'
import { OrderLines } from './orders/OrderLines'
import { canBeCancelled, isUnpaid } from './orders/orderMoney'
import { OrderHead } from './orders/OrderParts'
import { useOrder } from './orders/useOrder'
import { usePaying } from './payments'
import { buyAgain, openLogistics, parcelsOfOrder, payOrder } from './purchaseActions'
import { refundParams } from './refund/refundRules'

/**
 * Accepts a comma-separated string or an array: 'a,b' gives 'a', and ['x', 'y'] gives 'x'. A
 * missing value or an empty array gives undefined.
 */
const firstOf = (ids: string | string[] = []) => (typeof ids === 'string' ? ids.split(',') : ids)[0]

/** One purchase order: tracking, costs and actions. */
export default function OrderDetail({ navigation, route }: ScreenProps<'OrderDetail'>) {
  const market = taobao
  const { orderId, purchaseIds } = route.params ?? {}
  // An empty purchaseId also falls back to the first id of the list. If both are missing, orderId
  // is all that useOrder has to go by.
  const purchaseId = route.params?.purchaseId || firstOf(purchaseIds)
  const { order, detail, track, loading, failed, error, isOutdated, reload, markOutdated } = useOrder(
    { purchaseId, orderId },
    market,
  )
  // Undefined while the data is outdated. The footer then offers neither cancelling nor paying,
  // and the button for buying again is disabled, so nobody acts on a status that may have changed.
  // The card in the middle reads `order` instead and so doesn't vanish during a reload.
  const currentOrder = isOutdated ? undefined : order
  // The suggestions come from a search for a translated keyword and don't depend on the order, so
  // they can appear even if the order fails to load.
  const list = useSuggestedGoods({ keyword: $t('orderDetail.hotProducts') }, market)
  // Records only that the user asked to cancel. Whether the dialog gets an order also depends on
  // canBeCancelled.
  const [isCancelling, setIsCancelling] = useState(false)
  // While a payment for this order runs, the pay button is busy and the cancel button is disabled,
  // so the two can't be started side by side.
  const isPaying = usePaying(order)
  // Without a parsed destination, the address card is left out.
  const address = parseDestination(order)

  // Continues the payment of an unpaid order in one of two ways, depending on the site's
  // configuration.
  const pay = () => {
    // The panel gets only the ids. Paying directly needs the loaded order, so without one nothing
    // happens; the promise is not awaited, and the button's busy state comes from usePaying.
    if (siteConfigs.isSupportPayMallOrder) navigation.navigate('PayOrderPanel', { purchaseId, orderId })
    else if (order) void payOrder(order, market)
  }

  // The order card and LoadStatus take turns. With an order that is outdated but still reloading,
  // the old card stays and the title says that it is loading; if the reload fails, LoadStatus
  // replaces the card and offers a retry. Before the first order arrives, LoadStatus is shown as
  // well. The list's refresh action reloads the order. Tracking appears only when both track and
  // detail are there, because opening the logistics needs the parcels from detail.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        leftWidth={tpx(44)}
        rightWidth={tpx(44)}
        rightClass
        rightSlot={<Txt style={type.title}>···</Txt>}
      >
        <Txt role="heading" numberOfLines={1} style={styles.state}>
          {isOutdated && !failed ? $t('messages.loading') : getTransfersTextByKey(currentOrder?.statusName)}
        </Txt>
        <Txt numberOfLines={1} style={styles.longState}>
          {getTransfersTextByKey(currentOrder?.orderStatusName)}
        </Txt>
      </ScreenHeader>
      <SuggestedGoods
        list={list}
        onRefresh={() => void reload()}
        header={
          <View style={styles.header}>
            {track && detail ? (
              <Press onPress={() => openLogistics(parcelsOfOrder(detail))}>
                <Card style={styles.row}>
                  <Picture
                    source={loadImage('tabPackage')}
                    tint={colors.accent}
                    fit="contain"
                    style={styles.icon}
                  />
                  <View style={styles.facts}>
                    <Txt style={styles.track}>{getTransfersTextByKey(track.logisticsDesc)}</Txt>
                    <Txt numberOfLines={1} style={type.caption}>
                      {getTransfersTextByKey(track.logisticsTraces?.[0]?.standerdDesc) || '-'}
                    </Txt>
                  </View>
                  <Chevron size={10} />
                </Card>
              </Press>
            ) : null}
            {address ? (
              <Card style={styles.row}>
                <Picture source={loadImage('countryaddr')} fit="contain" style={styles.icon} />
                <View style={styles.facts}>
                  <Txt style={type.body}>{getTransfersTextByKey(address.address)}</Txt>
                  <Txt style={styles.faint}>
                    {`${getTransfersTextByKey(address.name)} ${address.mobile_phone || address.phone || ''}`}
                  </Txt>
                </View>
              </Card>
            ) : null}
            {order && !(isOutdated && failed) ? (
              <Card>
                <OrderHead tag={market.shopTag} shop={order.shopName} />
                <OrderLines
                  order={order}
                  detail={detail}
                  market={market}
                  onRefund={(line) =>
                    navigation.navigate('OrderDetailTbGlobalRefund', refundParams(order, line))
                  }
                />
                <OrderAmounts order={order} />
              </Card>
            ) : (
              <LoadStatus
                loading={loading}
                error={error}
                onRetry={failed ? () => void reload() : undefined}
              />
            )}
          </View>
        }
      />
      <StickyFooter>
        <Press
          onPress={() => navigation.navigate('ClientPage', undefined, { pop: true })}
          style={styles.service}
        >
          <Picture source={loadImage('customerService')} fit="contain" style={styles.serviceIcon} />
          <Txt style={type.caption}>{$t('orderDetail.customerService')}</Txt>
        </Press>
        {canBeCancelled(currentOrder) ? (
          <ButtonRow
            narrow
            buttons={[
              {
                text: $t('orderDetail.cancelOrder'),
                disabled: isPaying,
                // Sets the flag only. CancelOrder below receives `order` and not currentOrder, so
                // marking the data as outdated doesn't take the order away from it. It loses the
                // order when onClose resets the flag, or when reloaded data says that the order
                // can no longer be cancelled.
                onPress: () => setIsCancelling(true),
              },
            ]}
          />
        ) : null}
        {isUnpaid(currentOrder) ? (
          <PrimaryButton
            text={$t('orderDetail.continuePayment')}
            busy={isPaying}
            busyText={$t('orderDetail.paying')}
            onPress={pay}
            style={styles.main}
          />
        ) : (
          <PrimaryButton
            text={$t('orderDetail.buyAgain')}
            disabled={!currentOrder}
            onPress={() => order && buyAgain(order, market)}
            style={styles.main}
          />
        )}
      </StickyFooter>
      <CancelOrder
        order={isCancelling && canBeCancelled(order) ? order : undefined}
        onClose={() => setIsCancelling(false)}
        onChanged={markOutdated}
        titleKey="orderDetail.cancelOrder"
        withLines
        market={market}
      />
    </View>
  )
}

/**
 * main takes the width that the service button and the optional cancel button leave free, so the
 * main action fills the footer in either case. The line heights of state and longState are fixed
 * because both sit one above the other in the header.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  state: { ...type.subtitle, lineHeight: tpx(20), textAlign: 'center' },
  longState: { ...type.caption, lineHeight: tpx(16), color: colors.textFaint, textAlign: 'center' },
  header: { gap: space.m, padding: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  icon: { width: tpx(20), height: tpx(20) },
  facts: { flex: 1, gap: space.xs },
  track: { ...type.strong, color: colors.accent },
  faint: { ...type.caption, color: colors.textFaint },
  service: { alignItems: 'center', gap: tpx(2), minWidth: tpx(48) },
  serviceIcon: { width: tpx(22), height: tpx(22) },
  main: { flex: 1 },
})
