/*
 * Fills a `TicketStub` with a dark label whose right edge is cut at a slant.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import { colors } from '../style'
import { Txt } from '../Txt'
import { TicketStub } from './TicketStub'

/**
 * The slanted piece must have the same colour as the tag's background, or it would show as a
 * square.
 */
const yellow = '#fae34c'

/** Tag with the commission that the member earns on an item. `value` is shown unformatted. */
export function RebateTag({ value }: { value: string | number }) {
  return (
    <TicketStub value={value} color={colors.text} backgroundColor={yellow}>
      <View style={styles.label}>
        <Txt style={styles.text}>{$t('goods.refund')}</Txt>
        <View style={styles.cut} />
      </View>
    </TicketStub>
  )
}

/**
 * `cut` is a square of 20 that starts 16 outside the label, so a strip of about 4 covers the
 * label's right end. Its rotation makes the edge slanted, and the stub clips what sticks out above
 * and below.
 */
const styles = StyleSheet.create({
  label: { height: '100%', paddingLeft: tpx(6), paddingRight: tpx(8), backgroundColor: colors.text },
  text: { color: yellow, fontSize: tpx(11), lineHeight: tpx(15) },
  cut: {
    position: 'absolute',
    top: tpx(-3),
    right: tpx(-16),
    width: tpx(20),
    height: tpx(20),
    backgroundColor: yellow,
    transform: [{ rotate: '20deg' }],
  },
})
