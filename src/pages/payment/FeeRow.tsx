import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

export interface FeeRowProps {
  label?: string
  /** The selected option, such as a coupon or an insured amount. */
  value?: ReactNode
  /** Whether the shop doesn't offer this service on the route. */
  isUnavailable?: boolean
  /** Whether the value is the name of a promotion. */
  isPromotion?: boolean
  amountLabel?: string
  amount?: string
  /** Whether the amount is 0, which is less prominent. */
  isZero?: boolean
  /** Whether the row is a total. */
  strong?: boolean
  /** Note below the row, over its full width. */
  note?: string
  /** Opens the details of the amount. */
  onDetail?: () => void
}

/** One line of an order's costs. */
export function FeeRow({ label, value, amountLabel, amount, note, onDetail, ...style }: FeeRowProps) {
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <View style={styles.side}>
          {label ? <Txt style={styles.label}>{label}</Txt> : null}
          {value ? (
            <Txt
              style={[
                styles.value,
                style.isUnavailable && styles.unavailable,
                style.isPromotion && styles.tag,
              ]}
            >
              {value}
            </Txt>
          ) : null}
        </View>
        {amount === undefined ? null : (
          <View style={styles.amount}>
            {amountLabel ? <Txt style={styles.amountLabel}>{`${amountLabel}:`}</Txt> : null}
            <Txt style={style.strong ? styles.total : style.isZero ? styles.zero : type.body}>{amount}</Txt>
          </View>
        )}
        {onDetail ? (
          <Press small label={`${$t('actions.view')} ${label ?? ''}`} onPress={onDetail}>
            <Picture source={loadImage('search')} tint={colors.accent} fit="contain" style={styles.icon} />
          </Press>
        ) : null}
      </View>
      {note ? <Txt style={styles.note}>{note}</Txt> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { paddingVertical: tpx(5) },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  side: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: tpx(6) },
  label: { ...type.body, color: colors.textSoft },
  value: type.body,
  unavailable: { ...type.caption, color: colors.textFaint },
  tag: {
    ...type.caption,
    alignSelf: 'flex-start',
    maxWidth: tpx(155),
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    color: colors.danger,
    backgroundColor: colors.dangerSoft,
  },
  amount: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  amountLabel: { ...type.caption, color: colors.textFaint },
  zero: { ...type.body, color: colors.textFaint },
  total: { ...type.subtitle, color: colors.price },
  icon: { width: tpx(18), height: tpx(18) },
  note: { ...type.caption, color: colors.textFaint },
})
