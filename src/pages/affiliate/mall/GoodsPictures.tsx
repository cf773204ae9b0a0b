/*
 * Shows the shop with its logo or a substitute icon, a row of ratings, and then the item's images
 * in full width. More than one image is folded to a fixed height at first. The button at the end
 * switches `isFolded`, which decides the clipping, the position of the button, its label and the
 * direction of its arrow.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { withScheme } from '@/base/withScheme'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

interface GoodsPicturesProps {
  goods: DistributionGoodsItem
  /**
   * The addresses may lack a scheme, which is added when they are rendered. An empty array leaves
   * the heading with nothing below it.
   */
  pictures: string[]
}

/** The seller of an item, and the item's images below one another. */
export function GoodsPictures({ goods: { spLogoUrl, shopTitle }, pictures }: GoodsPicturesProps) {
  // Counts for the clipping only together with `canFold`: with a single image it stays true but
  // cuts nothing off.
  const [isFolded, setFolded] = useState(true)
  // With one image there is no button to unfold it, so the clipping must depend on this too;
  // otherwise an image taller than the folded height would stay cut off.
  const canFold = pictures.length > 1
  // The button is inside the container that it folds. While folded it needs the absolute `over`
  // style, because in normal flow it would come after the last image, beyond the clipped height,
  // and could not be reached. Unfolded, it returns to the flow and sits below the images.
  return (
    <View style={styles.card}>
      <View style={styles.shop}>
        {spLogoUrl ? (
          <Picture source={withScheme(spLogoUrl)} style={styles.logo} />
        ) : (
          <View style={[styles.logo, styles.noLogo]}>
            <Picture source={loadImage('store')} tint={colors.textFaint} fit="contain" style={styles.store} />
          </View>
        )}
        <Txt numberOfLines={1} style={styles.shopName}>
          {shopTitle}
        </Txt>
      </View>
      <View style={styles.ratings}>
        <Rating name={$t('text.goodsInfo')} value="5.0" />
        <Rating name={$t('text.sellerService')} value="4.9" />
        <Rating name={$t('text.expressService')} value="5.0" />
      </View>
      <View style={styles.rule} />
      <Txt role="heading" style={type.subtitle}>
        {$t('goods.goodsDetail')}
      </Txt>
      <View style={canFold && isFolded ? styles.folded : undefined}>
        {pictures.map((picture, index) => (
          <Picture key={index} source={withScheme(picture)} fit="contain" style={styles.picture} />
        ))}
        {canFold ? (
          <Press
            aria-expanded={!isFolded}
            onPress={() => setFolded(!isFolded)}
            style={[styles.fold, isFolded && styles.over]}
          >
            <Txt style={type.body}>{$t(isFolded ? 'goods.expandAll' : 'goods.foldContent')}</Txt>
            <Txt style={!isFolded && styles.up}>▼</Txt>
          </Press>
        ) : null}
      </View>
    </View>
  )
}

/**
 * One view per rating keeps name, value and badge together when the ratings wrap to a new line.
 */
const Rating = ({ name, value }: { name: string; value: string }) => (
  <View style={styles.rating}>
    <Txt style={styles.ratingText}>{name}</Txt>
    <Txt style={styles.ratingText}>{value}</Txt>
    <Txt style={styles.high}>{$t('goods.high')}</Txt>
  </View>
)

/**
 * `picture` is square and as wide as the card's content. If that is 330 units, three images take
 * 990, of which `folded` shows the first 550: one whole image and two thirds of the second. The
 * button covers the lowest 48 of these, and its translucent background lets the image show
 * through.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.m,
    marginHorizontal: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  logo: { width: tpx(44), height: tpx(44), borderRadius: radius.m },
  noLogo: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.field },
  store: { width: tpx(24), height: tpx(24) },
  shopName: { ...type.strong, flex: 1 },
  ratings: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, rowGap: space.xs },
  rating: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  ratingText: { ...type.caption, color: colors.textSoft },
  high: {
    paddingHorizontal: tpx(3),
    borderRadius: tpx(3),
    fontSize: tpx(11),
    lineHeight: tpx(14),
    color: '#fff',
    backgroundColor: '#f24c5b',
  },
  rule: { height: StyleSheet.hairlineWidth, backgroundColor: colors.line },
  folded: { height: tpx(550), overflow: 'hidden' },
  picture: { width: '100%', aspectRatio: 1 },
  fold: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    height: tpx(48),
  },
  over: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    // Older browsers ignore `left` and `right` for the width of a button.
    width: '100%',
    backgroundColor: 'rgba(255, 255, 255, 0.8)',
  },
  up: { transform: [{ rotate: '180deg' }] },
})
