/*
 * Renders a goods item as a pressable card with picture, shop, rebate and coupon tags, prices and
 * sales. Two pure helpers derive the picture's URL and the coupon's value from the raw item, and
 * the component turns missing or zero values into absent parts. The card keeps no state of its
 * own: it derives its content from `options` and the currency functions on each render. Pressing
 * it passes the unchanged `options` on to the detail page.
 */
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { RebateTag } from '@/components/goods/RebateTag'
import { TicketTag } from '@/components/goods/TicketTag'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { useCurrencyRate } from '@/utils/currency'
import { openDistributionGoodsDetail } from '@/utils/navigation'

export interface TbDistributionGoodsItemProps {
  /**
   * The `Record` part lets the card read fields that the item type may not declare, at the price
   * of weaker type checks on `options`.
   */
  options: DistributionGoodsItem & Record<string, any>
  listIdx?: number
  // The following styles are added to the default styles of the card.
  containerStyle?: StyleProp<ViewStyle>
  imageStyle?: StyleProp<ViewStyle>
  titleStyle?: StyleProp<TextStyle>
  storeStyle?: StyleProp<ViewStyle>
  priceStyle?: StyleProp<TextStyle>
  originalPriceStyle?: StyleProp<TextStyle>
  salesStyle?: StyleProp<TextStyle>
}

/**
 * Keyed by the item's `place`. A place without an entry gets the icon 'importIconTb' where the
 * shop is rendered.
 */
const platformIcons: Record<number, string> = { 1: 'importIconJd', 2: 'importIconPdd', 5: 'importIcon1688' }

/** URL of a smaller version of the item's image. */
export function cardPicture({ place, pictUrl }: DistributionGoodsItem): string | undefined {
  // A missing or empty URL must stop here. Otherwise the last line would build a URL from the size
  // suffix alone.
  if (!pictUrl) return
  // `Number` lets `place` be 1 or '1'. Only the first '/jfs/' is replaced, and a URL without that
  // part stays as it is.
  if (Number(place) === 1) return pictUrl.replace('/jfs/', '/s400x400_jfs/')
  if (Number(place) === 2) return pictUrl
  return `${pictUrl.startsWith('//') ? 'https:' : ''}${pictUrl}_400x400q50.jpg`
}

/** Returns the value of a coupon. The field may contain a text with a minimum total ("满100元减10元"). */
export function couponValue({ couponAmount }: DistributionGoodsItem): string {
  // The amount may be a number, a text or missing. As text, 0 becomes '0' and undefined becomes
  // '', so the next line handles them alike.
  const text = String(couponAmount ?? '')
  // An empty result means that no coupon tag is shown. `\w` doesn't match a decimal point, so
  // '满100元减10元' gives '10', but '满99.5元减10元' stays whole. A plain amount such as '5' passes
  // through unchanged.
  return ['0', '0.00'].includes(text) ? '' : text.replace(/[满滿]\w+元[减減](\w+)元/g, '$1')
}

/**
 * The numeric comparison is needed for texts: '0' and '0.00' are truthy but count as no amount. A
 * text that isn't a number still counts as one, because NaN differs from 0.
 */
const isAmount = (value: unknown) => Boolean(value) && Number(value) !== 0

/** Card of an item that earns the member a rebate. */
export function TbDistributionGoodsItem({ options, ...customStyles }: TbDistributionGoodsItemProps) {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  const { place = 0, title, estimCommissAmount, couponPrice, zkFinalPrice, tbGlobal, openType } = options
  const shop = options.shopTitle || options.shopName
  // The first usable figure wins: a volume of 0 with monthly sales of 12 gives 12. If neither is
  // usable, the card renders a blank in the sales line, which keeps its height.
  const sales = [options.volume, options.monthSales].find(isAmount)
  const coupon = couponValue(options)
  return (
    <Press
      onPress={() =>
        openDistributionGoodsDetail(options as Parameters<typeof openDistributionGoodsDetail>[0])
      }
      style={[styles.card, customStyles.containerStyle]}
    >
      <Picture source={cardPicture(options)} style={[styles.image, customStyles.imageStyle]} />
      <View style={styles.text}>
        <Txt numberOfLines={2} style={[styles.title, customStyles.titleStyle]}>
          {title}
        </Txt>
        {shop ? (
          <View style={[styles.row, customStyles.storeStyle]}>
            <Picture
              source={loadImage(platformIcons[Number(place)] ?? 'importIconTb')}
              style={styles.platform}
            />
            <Txt numberOfLines={1} style={styles.shop}>
              {shop}
            </Txt>
          </View>
        ) : null}
        <View style={[styles.row, styles.tags]}>
          {isAmount(estimCommissAmount) ? <RebateTag value={estimCommissAmount!} /> : null}
          {coupon ? <TicketTag value={coupon} /> : null}
        </View>
        <View style={styles.prices}>
          <Txt style={[styles.price, customStyles.priceStyle]}>{`￥${couponPrice ?? ''}`}</Txt>
          {tbGlobal || openType === '1688' ? null : <Txt style={styles.small}>{$t('goods.couponPrice')}</Txt>}
          {isAmount(zkFinalPrice) ? (
            <Txt style={[styles.small, styles.former, customStyles.originalPriceStyle]}>
              {`${getCurrencySymbol() ?? ''}${convertAmount(zkFinalPrice!)}`}
            </Txt>
          ) : null}
        </View>
        <Txt numberOfLines={1} style={[styles.small, customStyles.salesStyle]}>
          {sales ? `${$t('goods.monthSaled')} ${sales}` : ' '}
        </Txt>
      </View>
    </Press>
  )
}

/**
 * The title reserves two lines even if it needs only one, so that the parts below it start at the
 * same height in neighbouring cards. Likewise, `row` has a minimum height that keeps the place of
 * the tags when there are none.
 */
const styles = StyleSheet.create({
  card: {
    width: tpx(175),
    marginBottom: tpx(7),
    overflow: 'hidden',
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  image: { width: '100%', height: tpx(175), backgroundColor: colors.field },
  text: { padding: space.s, gap: space.xs },
  title: { ...type.body, height: 2 * type.body.lineHeight },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: tpx(15) },
  tags: { flexWrap: 'wrap', rowGap: space.xs },
  platform: { width: tpx(15), height: tpx(15), marginRight: space.xs },
  shop: { ...type.caption, flexShrink: 1, color: colors.textSoft },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
  price: { ...type.subtitle, color: '#FF5000' },
  small: { fontSize: tpx(11), lineHeight: tpx(16), color: colors.textFaint },
  former: { textDecorationLine: 'line-through' },
})
