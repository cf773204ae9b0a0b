/*
 * Shows one shipping order from its state down to its costs, with the possible actions below the
 * scrolling part. The order comes from useParcelOrder together with a flag that tells whether this
 * copy is outdated, and that flag decides what is drawn. A payment event marks the order as
 * outdated, pulling down reloads it, and the actions report their changes through reloadChanged.
 * The subcomponents receive the order as props and load nothing through this component.
 */
import { useEffect, useEffectEvent } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { $on } from '@/base/events'
import { tpx } from '@/base/scale'
import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { packingMethod } from '@/pages/parcels/shippingOrder'
import { isPaidFor } from '@/pages/payment/payRules'
import type { ParcelOrder } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { navigationService } from '@/utils/navigationService'

import { CollectionAddr } from './CollectionAddr'
import { inboundKilograms, parcelsOf, stateHint, stateText } from './model'
import { OrderActions } from './OrderActions'
import { OrderCosts } from './OrderCosts'
import { OrderFacts } from './OrderFacts'
import { OrderParcels } from './OrderParcels'
import { useParcelOrder } from './useParcelOrder'

type Props = ScreenProps<'ParcelOrderDetail'>

/** The key remounts the screen for another order, so that the former one is neither shown nor paid by mistake. */
export default function ParcelOrderDetail(props: Props) {
  // A missing id becomes the text "undefined", which is still a usable key.
  return <OrderDetail key={String(props.route.params?.id)} {...props} />
}

function OrderDetail({ route }: Props) {
  const id = route.params?.id
  // What stays in loaded are the ways to refresh: reload for the pull gesture, markOutdated for
  // the payment event and reloadChanged for the actions.
  const { order, photos, snapshot, showsPackingWeight, loading, problem, isOutdated, ...loaded } =
    useParcelOrder(id)
  const isScreenActive = useScreenActiveCheck()
  // The order reloads when the member returns from the payment.
  const onSettled = useEffectEvent((orderCode?: string) => {
    // Events about other orders are ignored, and so is an event for an order that already counts
    // as paid in this copy.
    if (order && order.orderCode === orderCode && !isPaidFor(order)) loaded.markOutdated()
  })
  // Subscribes once per mount. The empty list is enough because an effect event sees the order of
  // the latest render; a plain closure would keep the order of the first one. Whatever $on returns
  // becomes the cleanup of the effect.
  useEffect(() => $on('shipping-order-settled', (settled) => onSettled(settled?.orderCode)), [])
  // Falsy without an order, while the order is outdated, and for a status that has no hint, so one
  // check below covers all three cases.
  const hint = order && !isOutdated && stateHint(order)
  // An outdated order stays visible under a loading title, so the page does not collapse during a
  // reload. If there is a problem as well, LoadStatus takes the place of the content. A problem
  // beside a current order leaves the content as it is. The actions need a current order, so that
  // none of them starts from an old state.
  return (
    <View style={styles.screen}>
      <ScrollView style={styles.scroll} refreshControl={<PullRefresh onRefresh={loaded.reload} />}>
        <Picture source={loadImage('orderBg')} fit="fill" style={styles.background} />
        <ScreenHeader backgroundColor="transparent" title={$t('parcelOrderDetail.title')} />
        {order && !(isOutdated && problem) ? (
          <View style={styles.content}>
            <View style={styles.state}>
              <Txt role="heading" style={type.title}>
                {isOutdated ? $t('messages.loading') : stateText(order)}
              </Txt>
              {hint ? <Txt style={styles.hint}>{hint}</Txt> : null}
            </View>
            <OrderFacts order={order} snapshot={snapshot} />
            <OrderParcels parcels={parcelsOf(order, photos)} />
            <Packing order={order} showsWeight={showsPackingWeight} />
            <OrderCosts order={order} />
          </View>
        ) : (
          <LoadStatus loading={loading} {...problem} />
        )}
      </ScrollView>
      {order && !isOutdated ? (
        <OrderActions
          id={id}
          order={order}
          onChanged={loaded.reloadChanged}
          isScreenActive={isScreenActive}
        />
      ) : null}
    </View>
  )
}

/** Packing, route and destination of the order. */
function Packing({ order, showsWeight }: { order: Partial<ParcelOrder>; showsWeight: boolean }) {
  // The order is partial, so each field may be absent. Packing time and remark lose their row when
  // empty, while a missing packing weight keeps its row and shows two dashes.
  const { packedTime, buyerMessage, orderCode } = order
  // Labels the row and also completes the label of its button, whose visible text alone would not
  // say what it opens.
  const snapshot = $t('parcelOrderDetail.routeSnapshot')
  // The address block reads userRealname and userMobile, whereas the order has name and mobile,
  // hence the mapping. It has to follow the spread, or fields of the order with the same key would
  // win, such as an empty country over the country code.
  return (
    <Card style={styles.card}>
      <LabelRow label={$t('parcelOrderDetail.totalInboundWeight')}>
        {`${inboundKilograms(order.details ?? [])}KG`}
      </LabelRow>
      <LabelRow label={$t('parcelOrderDetail.packagingMethod')}>{packingMethod(order)}</LabelRow>
      {showsWeight ? (
        <LabelRow label={$t('parcelOrderDetail.packagingWeight')}>
          {`${order.warehouseWeight ?? '--'}KG`}
        </LabelRow>
      ) : null}
      {packedTime ? <LabelRow label={$t('parcelOrderDetail.weighingTime')}>{packedTime}</LabelRow> : null}
      {buyerMessage ? (
        <LabelRow label={$t('parcelOrderDetail.orderRemark')}>
          <Txt numberOfLines={3} style={styles.remark}>
            {buyerMessage}
          </Txt>
        </LabelRow>
      ) : null}
      <LabelRow label={snapshot}>
        <Press
          small
          label={`${$t('actions.view')} ${snapshot}`}
          onPress={() => navigationService.navigate('ParcelOrderLine', { orderCode })}
        >
          <Txt style={styles.link}>{$t('actions.view')}</Txt>
        </Press>
      </LabelRow>
      <CollectionAddr
        showIcon
        icon={loadImage('addrIcon')}
        showCopyIcon={false}
        addrInfo={{
          ...order,
          userRealname: order.name,
          userMobile: order.mobile,
          country: order.country || order.countryCode,
          warehouseName: getTransfersTextByKey(order.warehouseName),
        }}
      />
    </Card>
  )
}

/**
 * The background is positioned absolutely, so it takes no room and scrolls along with the page. It
 * is the first child, so that header and cards are painted over it.
 */
const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m },
  screen: { flex: 1, backgroundColor: colors.page },
  scroll: { flex: 1 },
  background: { position: 'absolute', top: 0, left: 0, right: 0, height: tpx(411) },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  state: { gap: space.xs, paddingHorizontal: space.m, paddingVertical: space.s },
  hint: { ...type.body, color: colors.textSoft },
  link: { ...type.body, color: colors.accent },
  remark: { ...type.body, flexShrink: 1, textAlign: 'right' },
})
