/*
 * Fills a `TicketStub` with the coupon label and a thin line that separates it from the amount.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import { colors } from '../style'
import { Txt } from '../Txt'
import { TicketStub } from './TicketStub'

/** Tag with the amount of an item's coupon. `value` is shown unformatted. */
export function TicketTag({ value }: { value: string | number }) {
  return (
    <TicketStub value={value} color={colors.surface} backgroundColor="#FF5000">
      <View style={styles.label}>
        <Txt style={styles.text}>{$t('goods.coupon')}</Txt>
      </View>
    </TicketStub>
  )
}

/**
 * The divider is the label's right border, in the same colour as the texts. `hairlineWidth` is the
 * thinnest line the screen can draw.
 */
const styles = StyleSheet.create({
  label: {
    paddingLeft: tpx(6),
    paddingRight: tpx(4),
    borderRightWidth: StyleSheet.hairlineWidth,
    borderRightColor: colors.surface,
  },
  text: { color: colors.surface, fontSize: tpx(11), lineHeight: tpx(15) },
})
