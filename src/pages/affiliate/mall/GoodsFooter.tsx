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
  isKept: boolean
  onKeep: () => void
  onShare: () => void
  onBuy?: () => void
}

/** The buttons below an affiliate item. */
export const GoodsFooter = ({ goods, isKept, onKeep, onShare, onBuy }: GoodsFooterProps) => (
  <StickyFooter>
    <Press aria-pressed={isKept} onPress={onKeep} style={styles.star}>
      <ToggleIcon
        isOn={isKept}
        on={{ source: loadImage('starFilled'), tint: red }}
        off={{ source: loadImage('star'), tint: '#151d31' }}
        style={styles.icon}
      />
      <Txt style={[type.caption, isKept && styles.kept]}>{$t('goods.collect')}</Txt>
    </Press>
    <Way
      title={$t('goods.share')}
      words={$t('goods.earnings')}
      amount={goods.estimCommissAmount}
      colour="#fecd06"
      onPress={onShare}
    />
    {onBuy ? (
      <Way
        title={$t('text.buyWithCoupon')}
        words={$t('goods.savePrice')}
        amount={goods.buyDiscount}
        colour="#ff385b"
        textColour="#fff"
        onPress={onBuy}
      />
    ) : null}
  </StickyFooter>
)

interface WayProps {
  title: string
  words: string
  /** In yuan. */
  amount?: string | number
  colour: string
  textColour?: string
  onPress: () => void
}

/** A button with the amount that the member earns or saves. */
const Way = ({ title, words, amount, colour, textColour = colors.text, onPress }: WayProps) => (
  <Press onPress={onPress} style={[styles.way, { backgroundColor: colour }]}>
    <Txt numberOfLines={1} style={[type.strong, { color: textColour }]}>
      {title}
    </Txt>
    <View style={styles.gain}>
      <Txt style={[type.caption, { color: textColour }]}>{words}</Txt>
      <Txt style={[type.caption, { color: textColour }]}>{`￥${amount || 0}`}</Txt>
    </View>
  </Press>
)

const red = '#F24C5B'

const styles = StyleSheet.create({
  star: { alignItems: 'center', minWidth: touchTarget, gap: tpx(2) },
  icon: { width: tpx(22), height: tpx(22) },
  kept: { color: red },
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
