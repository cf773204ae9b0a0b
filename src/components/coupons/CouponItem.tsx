/*
 * Draws a coupon as a card: the amount with the currency symbol on the left, and the expiry, name
 * and threshold on the right. The content is built once and then wrapped either in a pressable or
 * in a plain view, depending on the props. `isUsable` sets the card's opacity and is exported so
 * that others can apply the same test.
 */
import { Platform, StyleSheet, View } from 'react-native'

import { division } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { UserCoupon } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { useShortCurrency } from '@/utils/currency'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, space, type } from '../style'
import { Txt } from '../Txt'

export interface CouponItemProps {
  data: UserCoupon
  /**
   * Without this function the card is a plain view, whatever `disabledPress` says.
   */
  onPress?: (coupon: UserCoupon) => void
  /** Whether the view around the card handles the presses. */
  disabledPress?: boolean
}

/**
 * `Number` makes the string '1' count like the number 1. A missing status is not usable.
 */
export const isUsable = ({ status }: UserCoupon) => Number(status) === 1

/** Describes the minimum amount or weight for the coupon. */
function couponThreshold({ minMoney, minWeight }: UserCoupon): string {
  // A minimum of zero, even as the string '0.00', adds no condition, nor does a missing one. The
  // weight is divided by 1000 for the text, so 2000 stands for 2 kg.
  const parts = [
    Number(minMoney) ? `${$t('coupons.amountReached')}${minMoney}` : '',
    Number(minWeight) ? $t('coupons.weightGreaterThan', { kg: division(minWeight, 1000) }) : '',
  ].filter(Boolean)
  // With both conditions, the word for "and" joins them. With neither, the joined text is empty
  // and the fallback applies.
  return parts.join($t('coupons.and')) || $t('coupons.noThreshold')
}

export function CouponItem({ data, onPress, disabledPress = false }: CouponItemProps) {
  const { nowCurrencySymbol = '' } = useShortCurrency()
  // The background picture comes first so that the texts are drawn over it.
  const card = (
    <>
      <Picture source={loadImage('couponsItemBg')} fit="fill" style={styles.ground} />
      <View style={styles.value}>
        {/* Web: long amounts can't shrink. Their symbol wraps at the zero-width space. */}
        <Txt numberOfLines={Platform.OS === 'web' ? undefined : 1} adjustsFontSizeToFit style={styles.money}>
          {`${data.money ?? ''}\u200B`}
          <Txt style={styles.symbol}>{nowCurrencySymbol}</Txt>
        </Txt>
      </View>
      <View style={styles.facts}>
        {data.expireTime ? (
          <Txt
            numberOfLines={1}
            style={type.caption}
          >{`${data.expireTime} ${$t('coupons.validBefore')}`}</Txt>
        ) : null}
        <Txt numberOfLines={2} style={type.strong}>
          {getTransfersTextByKey(data.name)}
        </Txt>
        <Txt numberOfLines={1} style={styles.threshold}>
          {couponThreshold(data)}
        </Txt>
      </View>
    </>
  )
  // A coupon that can't be used is only dimmed: its presses still reach `onPress`.
  const style = [styles.card, !isUsable(data) && styles.gone]
  // A plain view leaves the press to the view around the card.
  if (disabledPress || !onPress) return <View style={style}>{card}</View>
  return (
    <Press onPress={() => onPress(data)} style={style}>
      {card}
    </Press>
  )
}

/**
 * `ground` is positioned absolutely and takes no room in the row, so `value` gets 32% of the width
 * and `facts` the rest.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', width: '100%', maxWidth: tpx(351), height: tpx(100) },
  gone: { opacity: 0.5 },
  ground: { position: 'absolute', width: '100%', height: '100%' },
  value: { width: '32%', alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.s },
  money: { ...type.figure, color: colors.price, textAlign: 'center' },
  symbol: { ...type.strong, color: colors.price },
  facts: { flex: 1, justifyContent: 'center', gap: space.xs, paddingHorizontal: space.m },
  threshold: { ...type.caption, color: colors.textSoft },
})
