/*
 * Lays out an item's facts on a card, from market icon and commission down to the coupon. Texts
 * that need rules, such as sales and coupon period, come from `rebatedGoods`; plain fields are
 * printed directly. The coupon is the one part that reacts to a press, and it passes that to
 * `onCoupon`, so the parent decides what happens. A missing commission prints ￥0, while a missing
 * price prints a bare ￥.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

import { couponText, couponTime, marketIcon, salesText } from './rebatedGoods'

interface GoodsFactsProps {
  goods: DistributionGoodsItem
  /**
   * Runs on a press of the coupon, and thus not at all for goods whose coupon text is empty.
   */
  onCoupon: () => void
}

/** Price, commission, title and coupon of an item. */
export const GoodsFacts = ({ goods, onCoupon }: GoodsFactsProps) => (
  <View style={styles.card}>
    <View style={styles.row}>
      <Picture source={loadImage(marketIcon(goods))} style={styles.market} />
      <MallTip
        texts={[
          { text: $t('text.earnings') },
          { text: `￥${goods.estimCommissAmount || 0}`, red: true },
          { text: $t('goods.upgradeToHigherEarnings') },
        ]}
        button={$t('goods.upgradeNow')}
      />
    </View>
    <Txt style={styles.price}>{`￥${goods.couponPrice ?? ''}`}</Txt>
    <View style={[styles.row, styles.apart]}>
      <Txt style={styles.former}>{`￥${goods.zkFinalPrice ?? ''}`}</Txt>
      <Txt style={styles.faint}>{`${$t('goods.monthSaled')}: ${salesText(goods)}`}</Txt>
    </View>
    <Txt role="heading" style={styles.title}>
      {goods.title}
    </Txt>
    <Coupon goods={goods} onPress={onCoupon} />
  </View>
)

/**
 * The pieces are joined in array order; `red` highlights a piece, such as the amount.
 */
interface MallTipProps {
  texts: { text: string; red?: boolean }[]
  /** Label that looks like a button, but has no action. */
  button?: string
}

/**
 * Nesting the pieces in one `Txt` makes them wrap as a single sentence. Each piece after the first
 * gets a space in front: 'Earn', '￥5', 'more' reads 'Earn ￥5 more'. Inside the loop `red` is the
 * flag of the piece and hides the colour constant of the same name.
 */
const MallTip = ({ texts, button }: MallTipProps) => (
  <View style={[styles.row, styles.tip]}>
    <Txt style={styles.tipText}>
      {texts.map(({ text, red }, index) => (
        <Txt key={index} style={[styles.tipText, red && styles.red]}>
          {(index ? ' ' : '') + text}
        </Txt>
      ))}
    </Txt>
    {button ? (
      <Txt numberOfLines={1} style={styles.tipButton}>
        {button}
      </Txt>
    ) : null}
  </View>
)

function Coupon({ goods, onPress }: { goods: DistributionGoodsItem; onPress: () => void }) {
  // An empty text means that there is no coupon to draw; returning null also avoids an extra gap
  // in the card.
  const value = couponText(goods)
  if (!value) return null
  // The ticket picture is absolute and comes first, so it lies behind the texts and takes no room
  // in the row. The pieces of the period serve as React keys, so they must differ from one
  // another.
  return (
    <Press onPress={onPress} style={styles.coupon}>
      <Picture source={loadImage('ticketBg')} fit="fill" style={styles.ticket} />
      <View style={styles.couponFacts}>
        <Txt numberOfLines={1} style={styles.couponValue}>
          {value}
        </Txt>
        <View style={styles.time}>
          {couponTime(goods).map((piece) => (
            <Txt key={piece} style={styles.timeText}>
              {piece}
            </Txt>
          ))}
        </View>
      </View>
      <Txt style={styles.get}>{$t('goods.getCoupon')}</Txt>
    </Press>
  )
}

/**
 * Has to be declared before the style sheet, because `StyleSheet.create` reads it while the module
 * loads.
 */
const red = '#f24c5b'

/**
 * `couponFacts` takes 72.5% of the ticket's width and `get` the remaining 27.5% through `flex: 1`.
 * Both scale with the background, which is stretched to the full width.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.s,
    marginHorizontal: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  apart: { justifyContent: 'space-between' },
  market: { width: tpx(16), height: tpx(16) },
  tip: { flex: 1, justifyContent: 'space-between' },
  tipText: { flexShrink: 1, fontSize: tpx(14), color: '#666' },
  red: { color: red },
  tipButton: {
    ...type.caption,
    flexShrink: 0,
    paddingHorizontal: space.s,
    borderWidth: 1,
    borderColor: red,
    borderRadius: radius.pill,
    color: red,
  },
  price: { ...type.figure, color: red },
  former: { ...type.body, color: colors.textFaint, textDecorationLine: 'line-through' },
  faint: { ...type.body, color: colors.textFaint },
  title: type.subtitle,
  coupon: { flexDirection: 'row', alignItems: 'center', height: tpx(66) },
  ticket: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  couponFacts: { width: '72.5%', gap: tpx(2), paddingHorizontal: space.m },
  couponValue: { ...type.subtitle, color: red },
  time: { flexDirection: 'row', flexWrap: 'wrap', columnGap: tpx(3) },
  timeText: { fontSize: tpx(11), lineHeight: tpx(15), color: colors.textFaint },
  get: { ...type.strong, flex: 1, paddingHorizontal: space.xs, color: red, textAlign: 'center' },
})
