/*
 * Shows an item as a pressable row: the image on the left, and title, description, price and sales
 * on the right. `useGoodsFigures` supplies the price and sales as finished texts, while the other
 * texts come straight from the item. Optional parts are left out when they are empty, and a press
 * hands the whole item to `openGoodsDetail`. In each style array the override comes after the
 * default, so it wins only for the properties it names.
 */
import { useState } from 'react'
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'
import { openGoodsDetail } from '@/utils/navigation'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import type { GoodsItem } from './goodsItem'
import { useGoodsFigures } from './useGoodsFigures'

/** Each style prop overrides the default style of one element of the card. */
export interface MallGoodsRowItemProps {
  /**
   * `platform` has two uses: it is the label before the title, and the value "1688" also decides
   * which details screen opens.
   */
  itemData: GoodsItem
  /**
   * Goes to the pressable card itself. Lists with narrower columns can replace the default width
   * here.
   */
  containerStyle?: StyleProp<ViewStyle>
  imageStyle?: StyleProp<ViewStyle>
  /**
   * Overriding `flex` here also changes how much width the title and the price get, since this
   * column fills what the image leaves.
   */
  infoContainerStyle?: StyleProp<ViewStyle>
  titleRowStyle?: StyleProp<ViewStyle>
  platformStyle?: StyleProp<TextStyle>
  titleStyle?: StyleProp<TextStyle>
  descStyle?: StyleProp<TextStyle>
  bottomRowStyle?: StyleProp<ViewStyle>
  priceRowStyle?: StyleProp<ViewStyle>
  /**
   * Styles the currency symbol, which is a separate text so that it can be smaller than the
   * amount.
   */
  priceUnitStyle?: StyleProp<TextStyle>
  priceStyle?: StyleProp<TextStyle>
  salesRowStyle?: StyleProp<ViewStyle>
  /**
   * Applies to both the "sales" label and the number.
   */
  salesStyle?: StyleProp<TextStyle>
}

/** Card for lists with one column: the image is beside the text. */
export function MallGoodsRowItem({ itemData, ...overrides }: MallGoodsRowItemProps) {
  // `sales` is an empty string if there are none, which hides the whole sales row below.
  const { symbol, amount, sales } = useGoodsFigures(itemData)
  const { image, platform, title, desc } = itemData
  // Keeps the URL that failed instead of a flag, so a card reused for an item with another image
  // tries that one. At the start it is undefined, and so is a missing image: the two are equal and
  // the source becomes null.
  const [failedImage, setFailedImage] = useState<string>()
  return (
    <Press onPress={() => openGoodsDetail(itemData)} style={[styles.container, overrides.containerStyle]}>
      <Picture
        source={image === failedImage ? null : image}
        onError={() => setFailedImage(image)}
        style={[styles.image, overrides.imageStyle]}
      />
      <View style={[styles.info, overrides.infoContainerStyle]}>
        <View style={[styles.titleRow, overrides.titleRowStyle]}>
          {platform ? <Txt style={[styles.platform, overrides.platformStyle]}>{platform}</Txt> : null}
          <Txt numberOfLines={2} style={[styles.title, overrides.titleStyle]}>
            {title}
          </Txt>
        </View>
        {desc ? (
          <Txt numberOfLines={1} style={[styles.desc, overrides.descStyle]}>
            {desc}
          </Txt>
        ) : null}
        <View style={[styles.bottomRow, overrides.bottomRowStyle]}>
          <View style={[styles.priceRow, overrides.priceRowStyle]}>
            <Txt style={[styles.priceUnit, overrides.priceUnitStyle]}>{symbol}</Txt>
            <Txt style={[styles.price, overrides.priceStyle]}>{amount}</Txt>
          </View>
          {sales ? (
            <View style={[styles.salesRow, overrides.salesRowStyle]}>
              <Txt style={[styles.sales, overrides.salesStyle]}>{$t('text.sales')}</Txt>
              <Txt style={[styles.sales, overrides.salesStyle]}>{sales}</Txt>
            </View>
          ) : null}
        </View>
      </View>
    </Press>
  )
}

/**
 * The text column is stretched to the height of the row, at least that of the image. `marginTop:
 * 'auto'` on the bottom row then pushes price and sales down when the texts are short. `flex: 1`
 * on the title makes it wrap beside the platform label instead of running out of the card.
 */
const styles = StyleSheet.create({
  container: {
    flexDirection: 'row',
    width: tpx(367),
    maxWidth: '100%',
    padding: space.s,
    gap: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  image: { width: tpx(80), height: tpx(80), borderRadius: radius.m, backgroundColor: colors.field },
  info: { flex: 1, gap: space.xs },
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: space.xs },
  platform: {
    ...type.caption,
    paddingHorizontal: space.xs,
    borderRadius: radius.s,
    color: colors.warning,
    backgroundColor: colors.warningSoft,
  },
  title: { ...type.body, flex: 1 },
  desc: { ...type.caption, color: colors.textFaint },
  // In lists with two columns, price and sales don't fit side by side, so they wrap.
  bottomRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    marginTop: 'auto',
  },
  priceRow: { flexDirection: 'row', alignItems: 'baseline' },
  priceUnit: { ...type.caption, color: colors.price, fontWeight: '600' },
  price: { ...type.subtitle, color: colors.price },
  salesRow: { flexDirection: 'row', flexWrap: 'wrap', flexShrink: 1, columnGap: space.xs },
  sales: { ...type.caption, color: colors.textFaint },
})
