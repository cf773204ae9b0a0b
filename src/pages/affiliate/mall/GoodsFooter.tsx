/*
 * Offers favourite, share and buy as buttons and holds no state itself. Presses go to the parent's
 * callbacks, and the favourite state comes back as a prop, so the star changes when the parent
 * passes a new value. Share and buy use the same `ActionButton` with different colours and
 * amounts.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { ToggleIcon } from '@/components/ToggleIcon'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

interface GoodsFooterProps {
  goods: DistributionGoodsItem
  isFavourite: boolean
  onToggleFavourite: () => void
  onShare: () => void
  /**
   * Leave it out to drop the buy button; share then has no other action button to divide the space
   * with.
   */
  onBuy?: () => void
}

/** The buttons below an affiliate item. */
export const GoodsFooter = ({ goods, isFavourite, onToggleFavourite, onShare, onBuy }: GoodsFooterProps) => (
  <StickyFooter>
    <Press aria-pressed={isFavourite} onPress={onToggleFavourite} style={styles.star}>
      <ToggleIcon
        isOn={isFavourite}
        on={{ source: loadImage('starFilled'), tint: red }}
        off={{ source: loadImage('star'), tint: '#151d31' }}
        style={styles.icon}
      />
      <Txt style={[type.caption, isFavourite && styles.favourite]}>{$t('goods.collect')}</Txt>
    </Press>
    <ActionButton
      title={$t('goods.share')}
      caption={$t('goods.earnings')}
      amount={goods.estimCommissAmount}
      colour="#fecd06"
      onPress={onShare}
    />
    {onBuy ? (
      <ActionButton
        title={$t('text.buyWithCoupon')}
        caption={$t('goods.savePrice')}
        amount={goods.buyDiscount}
        colour="#ff385b"
        textColour="#fff"
        onPress={onBuy}
      />
    ) : null}
  </StickyFooter>
)

/**
 * `amount` is printed as it arrives, without rounding. Undefined, an empty string and 0 read ￥0,
 * whereas the string '0.00' is truthy and stays ￥0.00.
 */
interface ActionButtonProps {
  title: string
  caption: string
  /** In yuan. */
  amount?: string | number
  colour: string
  /**
   * Has to stand out against `colour`: the default suits the yellow share button, and buy passes
   * white for its red background.
   */
  textColour?: string
  onPress: () => void
}

/** A button with the amount that the member earns or saves. */
const ActionButton = ({
  title,
  caption,
  amount,
  colour,
  textColour = colors.text,
  onPress,
}: ActionButtonProps) => (
  <Press onPress={onPress} style={[styles.way, { backgroundColor: colour }]}>
    <Txt numberOfLines={1} style={[type.strong, { color: textColour }]}>
      {title}
    </Txt>
    <View style={styles.gain}>
      <Txt style={[type.caption, { color: textColour }]}>{caption}</Txt>
      <Txt style={[type.caption, { color: textColour }]}>{`￥${amount || 0}`}</Txt>
    </View>
  </Press>
)

/**
 * Shared by the filled star and its label, so that both change colour together.
 */
const red = '#F24C5B'

/**
 * `flex: 1` in `way` gives the two action buttons equal shares of the free space, whatever the
 * length of their titles, which are cut to one line.
 */
const styles = StyleSheet.create({
  star: { alignItems: 'center', minWidth: touchTarget, gap: tpx(2) },
  icon: { width: tpx(22), height: tpx(22) },
  favourite: { color: red },
  way: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: touchTarget,
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
  },
  gain: { flexDirection: 'row', gap: tpx(3) },
})
