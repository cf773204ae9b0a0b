/*
 * Confirms a payment and shows what was paid. The route gives ids, the market's order list is
 * loaded, and the orders matching those ids are picked out of it. They appear in the header of a
 * list of suggested goods, which loads separately, so the confirmation and the suggestions don't
 * wait for the orders. From here the member can go home, open the order list or open a popup with
 * more actions.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { ShareCard } from '@/components/share/ShareCard'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useIgnoreEarlyTaps } from '@/components/useIgnoreEarlyTaps'
import { useLoad } from '@/components/useLoad'
import { useTranslations } from '@/components/useTranslations'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { thumbnail } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { SuggestedGoods } from '@/pages/goods/SuggestedGoods'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { navigationService } from '@/utils/navigationService'

import { parseDestination } from './orders/destination'
import { lineImage } from './purchaseActions'

/**
 * Limits the orders drawn in the card, not the count on the button: with 7 paid orders, 5 are
 * drawn and the button says 7.
 */
const maxOrders = 5

/**
 * Accepts a comma-separated string or a list and returns strings: both '12,13' and [12, '13']
 * become ['12', '13']. A missing param gives an empty list. Spaces around the commas are not
 * removed.
 */
const readIds = (orderIds: string | (string | number)[] = []) =>
  (typeof orderIds === 'string' ? orderIds.split(',') : orderIds).map(String)

/** The delivery address of the order, or else the warehouse's name. */
const destinationOf = (order: TbGlobalPurchaseOrder) =>
  parseDestination(order)?.address || order.warehouseName

/** Shown after a successful payment: the paid orders, and suggested goods. */
export default function PayResult({ navigation, route }: ScreenProps<'TbGlobalPaySuccessOrderResult'>) {
  useIgnoreEarlyTaps()
  // Without ids there is nothing to look for, and the loader below makes no request.
  const ids = readIds(route.params?.orderIds)
  // At least 20 rows are requested: 3 ids ask for 20, and 35 ids ask for 35.
  const { data, error, reload } = useLoad(
    // Loads enough rows for the whole purchase, which has one order per seller.
    () => (ids.length ? taobao.orders({ pageNo: -1, pageSize: Math.max(20, ids.length) }) : undefined),
    [ids],
  )
  // An id may name either a purchase or a single order, so both are compared; a purchase id thus
  // brings in each loaded order of that purchase. The fields are turned into strings because the
  // ids are strings, and `===` would never match a number with one. The order of the response is
  // kept.
  const orders = (data?.dataList ?? []).filter(({ purchaseId, orderId }) =>
    ids.some((id) => id === String(purchaseId) || id === String(orderId)),
  )

  // Missing user info gives `undefined` here, which counts as having no likes.
  const likes = useAppSelector((state) => state.userLike.userLikeInfo?.likeTypes)
  // The keyword is chosen on the first render and then kept. If the likes arrive or change later,
  // the suggestions don't switch to another search while the member is looking at them.
  const [keyword] = useState(likes ? '热销商品' : '爆款推荐')
  const list = useSuggestedGoods({ keyword, byInterests: true }, taobao)
  // Connects the button in the header to the popup at the end of the screen; it is null until the
  // popup has mounted.
  const more = useRef<PopupHandle>(null)

  // The success message doesn't depend on the order request. While that is loading, or when no
  // order matches, the header shows the message alone; a failure adds an error with a retry,
  // unless there are orders to show.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        backgroundColor="transparent"
        rightWidth={tpx(120)}
        rightClass
        rightSlot={
          <View style={styles.buttons}>
            <Press small onPress={() => navigationService.navigate('Home')} style={styles.home}>
              <Picture source={loadImage('siteindex')} fit="contain" style={styles.icon} />
              <Txt style={type.body}>{$t('messages.home')}</Txt>
            </Press>
            <Press small label={$t('actions.more')} onPress={() => more.current?.open()}>
              <Picture source={loadImage('more')} tint={colors.text} fit="contain" style={styles.icon} />
            </Press>
          </View>
        }
      />
      <SuggestedGoods
        list={list}
        header={
          <View style={styles.header}>
            <View style={styles.paid}>
              <Picture
                source={loadImage('cycleChecked')}
                tint={colors.success}
                fit="contain"
                style={styles.tick}
              />
              <Txt role="heading" style={type.title}>
                {$t('messages.paySuccess')}
              </Txt>
            </View>
            {orders.length ? (
              <>
                <PaidOrders orders={orders.slice(0, maxOrders)} />
                <PrimaryButton
                  text={`${$t('messages.viewOrderList')} (${orders.length}${$t('messages.ordersCount')})`}
                  onPress={() => navigation.navigate('OrderDetailTbGlobalList')}
                />
              </>
            ) : error ? (
              <LoadStatus error={error} onRetry={reload} />
            ) : null}
          </View>
        }
      />
      <ShareCard ref={more} hideShare />
    </View>
  )
}

/**
 * Needs at least one order, since it reads the last one. The caller renders it just for a
 * non-empty list.
 */
function PaidOrders({ orders }: { orders: TbGlobalPurchaseOrder[] }) {
  // One destination stands for the whole card: that of the last order drawn. With 7 paid orders it
  // is the fifth's, as the list has been cut before it gets here.
  const destination = destinationOf(orders[orders.length - 1])
  // The hook is given the text up front, and the function it returns is used below to show it.
  const translate = useTranslations([destination])
  return (
    <Card>
      {orders.map((order) => {
        // The first line represents the order, however many it has. An order without lines gets an
        // empty object, so its row is still drawn, without title and spec.
        const line = order.detailResults?.[0] ?? {}
        return (
          <View key={String(order.purchaseId)} style={styles.order}>
            <Picture source={thumbnail(lineImage(line), 120)} style={styles.picture} />
            <View style={styles.facts}>
              <Txt numberOfLines={1} style={type.body}>
                {getTransfersTextByKey(line.title)}
              </Txt>
              <Txt numberOfLines={1} style={styles.faint}>
                {getTransfersTextByKey(line.spec)}
              </Txt>
            </View>
          </View>
        )
      })}
      <View style={styles.strip}>
        <Picture source={loadImage('info')} fit="contain" style={styles.info} />
        <View style={styles.facts}>
          <Txt style={type.caption}>{$t('messages.warehouseRecivePackageCanCollection')}</Txt>
          <Txt style={styles.faint}>{translate(destination)}</Txt>
        </View>
      </View>
    </Card>
  )
}

/**
 * `facts` fills the width beside the picture, which gives the one-line texts an edge at which to
 * be cut off.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  home: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  icon: { width: tpx(20), height: tpx(20) },
  header: { gap: space.m, padding: space.m },
  paid: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.l,
  },
  tick: { width: tpx(28), height: tpx(28) },
  order: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  picture: { width: tpx(56), height: tpx(56), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  faint: { ...type.caption, color: colors.textFaint },
  strip: {
    flexDirection: 'row',
    gap: space.s,
    marginVertical: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  info: { width: tpx(14), height: tpx(14), marginTop: tpx(2) },
})
