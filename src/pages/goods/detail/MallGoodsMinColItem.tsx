/*
 * Renders a narrow goods card: the picture on top, then the platform, title, description, price
 * and sales figure. `useGoodsFigures` turns the item into the price symbol, amount and sales text,
 * while the other texts come straight from the item. A tap anywhere on the card hands the whole
 * item to `openGoodsDetail`. The platform, description and sales lines are left out when their
 * value is empty.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { GoodsPicture } from '@/components/goods/GoodsPicture'
import { useGoodsFigures } from '@/components/goods/useGoodsFigures'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { openGoodsDetail } from '@/utils/navigation'

/** The smallest goods card: three fit side by side. */
export function MallGoodsMinColItem({ itemData }: { itemData: GoodsItem }) {
  const { image, platform, title, desc } = itemData
  // This is a hook, so it has to run on every render, before any early return that might be added.
  // `sales` is tested with a ternary that ends in `null`, because React Native doesn't accept a
  // bare string or number directly inside a `View`.
  const { symbol, amount, sales } = useGoodsFigures(itemData)
  return (
    <Press onPress={() => openGoodsDetail(itemData)} style={styles.card}>
      <GoodsPicture image={image} height={tpx(110)} />
      <View style={styles.text}>
        {platform ? <Txt style={styles.platform}>{platform}</Txt> : null}
        <Txt numberOfLines={2} style={styles.title}>
          {title}
        </Txt>
        {desc ? (
          <Txt numberOfLines={1} style={styles.faint}>
            {desc}
          </Txt>
        ) : null}
        <View style={styles.figures}>
          <Txt style={styles.price}>
            <Txt style={styles.symbol}>{symbol}</Txt>
            {amount}
          </Txt>
          {sales ? (
            <Txt numberOfLines={1} style={styles.faint}>
              {`${$t('text.sales')} ${sales}`}
            </Txt>
          ) : null}
        </View>
      </View>
    </Press>
  )
}

/**
 * `minHeight` makes a one-line title take up tpx(36) too, so the price row of neighbouring cards
 * stays level if they show the same optional lines.
 */
const styles = StyleSheet.create({
  card: { width: tpx(110), overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.surface },
  text: { gap: tpx(2), paddingVertical: space.xs },
  platform: { ...type.caption, color: colors.price },
  title: { ...type.caption, minHeight: tpx(36) },
  faint: { ...type.caption, fontSize: tpx(11), fontWeight: '400', color: colors.textFaint },
  // One line high: a sales figure that doesn't fit next to the price wraps and is hidden.
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: tpx(6),
    height: tpx(20),
    overflow: 'hidden',
  },
  price: { ...type.strong, color: colors.price },
  symbol: { ...type.caption, fontSize: tpx(11), color: colors.price },
})
