/*
 * Shows a seller's name, an overall rating and three scored metrics, with a button to the store's
 * screen. The texts come from `storeInfo`, while the four scores are computed by
 * `generateFixedRating` from the store's id and a number from 0 to 3. Each metric's score is then
 * turned into a level that supplies the word and colour beside it.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { navigationService } from '@/utils/navigationService'

import { Stars } from './Stars'
import { generateFixedRating, getRatingLevel } from './storeRating'

export interface StoreCardInfo {
  /**
   * Used for every rating and also as the `shopId` of the navigation, so it has to be the id by
   * which the store's screen is opened.
   */
  id: string
  storeName: string
  description: string
  averageShippingHours: number
  customerSatisfaction: number
}

/** Opens the store's screen. If a store screen is in the navigation stack already, returns to it. */
export const openStore = (shopId: Id | undefined, shopName: string | undefined) =>
  navigationService.navigate('GoodsShop', { shopId, shopName }, { pop: true })

/** The seller of an item, with ratings and a button to the store. */
export function GoodsDetailStoreCard({
  detailData: { storeInfo },
}: {
  detailData: { storeInfo: StoreCardInfo }
}) {
  const { id, storeName, description, averageShippingHours, customerSatisfaction } = storeInfo
  // The second argument tells the ratings of one store apart: 0 is the overall one, and 1 to 3
  // belong to the metrics below. The overall rating is a separate call, not an average of the
  // three.
  const rating = generateFixedRating(id, 0)
  // The notes do not influence the scores: another `averageShippingHours` changes the text under
  // the shipping speed, but not its score or level. `key` is both the translation key and the
  // React key, so it has to be unique in this list.
  const metrics = [
    { key: 'goods.productQuality', score: generateFixedRating(id, 1), note: description },
    {
      key: 'goods.shippingSpeed',
      score: generateFixedRating(id, 2),
      note: $t('goods.averageShipment', { hours: averageShippingHours }),
    },
    {
      key: 'goods.serviceGuarantee2',
      score: generateFixedRating(id, 3),
      note: $t('goods.customerSatisfaction', { percent: customerSatisfaction }),
    },
  ]
  // The store's name is translated for display only. `openStore` passes it on as it stands in the
  // data.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.logo}>
          <Picture source={loadImage('store')} fit="contain" style={styles.logoPicture} />
        </View>
        <View style={styles.names}>
          <Txt numberOfLines={1} style={type.subtitle}>
            {getTransfersTextByKey(storeName)}
          </Txt>
          <View style={styles.rating}>
            <Stars rating={rating} />
            <Txt style={styles.score}>{rating}</Txt>
            <Txt style={styles.faint}>{`|  ${$t('goods.qualityStore')}`}</Txt>
          </View>
          <Txt style={styles.tag}>{$t('goods.taobaoHotStore')}</Txt>
        </View>
        <Press onPress={() => openStore(id, storeName)} style={styles.button}>
          <Txt style={styles.buttonText}>{$t('goods.storeDetails')}</Txt>
        </Press>
      </View>
      <View style={styles.metrics}>
        {metrics.map(({ key, score, note }) => {
          // Derived from the score during rendering, so the word and its colour always belong to
          // the number printed before them.
          const level = getRatingLevel(score)
          return (
            <View key={key} style={styles.metric}>
              <Txt numberOfLines={1} style={type.caption}>
                {`${$t(key)} ${score} `}
                <Txt style={[type.caption, { color: level.color }]}>{$t(level.key)}</Txt>
              </Txt>
              <Txt numberOfLines={1} style={styles.faint}>
                {note}
              </Txt>
            </View>
          )
        })}
      </View>
    </View>
  )
}

/**
 * `flex: 1` on `names` leaves the button its own width, and on `metric` it gives the three metrics
 * equal shares of the row.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, padding: space.l, backgroundColor: colors.surface },
  head: { flexDirection: 'row', gap: space.m, alignItems: 'center' },
  logo: {
    width: tpx(60),
    height: tpx(60),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  logoPicture: { width: tpx(32), height: tpx(32) },
  names: { flex: 1, gap: space.xs, alignItems: 'flex-start' },
  rating: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  score: { ...type.caption, color: '#FF6B35', fontWeight: '600' },
  faint: { ...type.caption, color: colors.textFaint },
  tag: {
    ...type.caption,
    paddingHorizontal: space.s,
    overflow: 'hidden',
    borderRadius: radius.s,
    color: colors.price,
    backgroundColor: colors.dangerSoft,
  },
  button: {
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.pill,
  },
  buttonText: { ...type.strong, color: colors.accent },
  metrics: { flexDirection: 'row', gap: space.s },
  metric: { flex: 1 },
})
