/*
 * Shows an item as a pressable card with a picture on top and one-line texts below.
 * `useGoodsFigures` prepares price and sales, and `GoodsPicture` handles loading and failed
 * images. For masonry lists the picture height is drawn at random once per image URL and kept in a
 * map outside the component, so it survives unmounting and is shared by all cards.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'
import { openGoodsDetail } from '@/utils/navigation'

import { Press } from '../Press'
import { colors, radius, shadow, space, type } from '../style'
import { Txt } from '../Txt'
import type { GoodsItem } from './goodsItem'
import { GoodsPicture } from './GoodsPicture'
import { useGoodsFigures } from './useGoodsFigures'

export interface ProductItemProps {
  itemData: GoodsItem
  /** Varies the height of the images, for masonry lists. */
  randomImageHeight?: boolean
}

/** Random heights by image URL: lists reuse their cards, and an item must keep its height. */
const heightsByImage = new Map<string, number>()

/**
 * Without an image the key is an empty string, so such items share one height. Entries stay until
 * the app is restarted.
 */
function randomHeight(image = '') {
  const [minHeight, maxHeight] = [tpx(140), tpx(200)]
  // With limits of 140 and 200 the random part is a whole number from 0 to 60, so both limits can
  // occur.
  const height =
    heightsByImage.get(image) ?? minHeight + Math.floor(Math.random() * (maxHeight - minHeight + 1))
  heightsByImage.set(image, height)
  return height
}

/** Card for lists with two columns: the image is above the text. */
export function ProductItem({ itemData, randomImageHeight = false }: ProductItemProps) {
  const { symbol, amount, sales } = useGoodsFigures(itemData)
  const { image, platform, title, desc } = itemData
  // The map is only touched if random heights are wanted; other cards use the fixed height. The
  // platform is nested in the title, so both share one line and are shortened together.
  return (
    <Press onPress={() => openGoodsDetail(itemData)} style={styles.card}>
      <GoodsPicture image={image} height={randomImageHeight ? randomHeight(image) : tpx(174)} />
      <View style={styles.text}>
        <Txt numberOfLines={1} style={styles.title}>
          {platform ? <Txt style={styles.platform}>{`${platform} `}</Txt> : null}
          {title}
        </Txt>
        {desc ? (
          <Txt numberOfLines={1} style={styles.desc}>
            {desc}
          </Txt>
        ) : null}
        <View style={styles.figures}>
          <Txt style={styles.price}>
            <Txt style={styles.symbol}>{symbol}</Txt>
            {amount}
          </Txt>
          {sales ? <Txt numberOfLines={1} style={styles.sales}>{`${$t('text.sales')} ${sales}`}</Txt> : null}
        </View>
      </View>
    </Press>
  )
}

/**
 * `overflow` clips the picture to the rounded corners. In the row of figures only the sales text
 * can shrink, so a long one is cut before the price is.
 */
const styles = StyleSheet.create({
  card: {
    width: tpx(176),
    overflow: 'hidden',
    borderRadius: radius.m,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  text: { padding: space.s, gap: space.xs },
  title: type.body,
  platform: { ...type.strong, color: colors.price },
  desc: { ...type.caption, color: colors.textFaint },
  figures: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  price: { ...type.subtitle, color: colors.price },
  symbol: { ...type.caption, color: colors.price, fontWeight: '600' },
  sales: { ...type.caption, flexShrink: 1, color: colors.textFaint },
})
