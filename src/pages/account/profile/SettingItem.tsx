/*
 * Draws one row of a settings list: a label on the left and, on the right, either the given
 * children or a value with an arrow. Whether the row reacts to a press depends on `onPress` alone,
 * not on the arrow.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

export interface SettingItemProps {
  label: string
  /**
   * A missing or empty value is shown as '-'. Pass a single space to leave the place blank, as it
   * is truthy and so gets past the `||`.
   */
  value?: string
  /** Called when the row is pressed. Without `onPress`, the row can't be pressed. */
  onPress?: () => void
  showArrow?: boolean
  /** Content to show instead of the value and the arrow. */
  children?: ReactNode
}

export const SettingArrow = () => <Txt style={styles.arrow}>›</Txt>

export function SettingItem({ label, value, onPress, showArrow = true, children }: SettingItemProps) {
  const content = (
    <>
      <Txt style={styles.label}>{label}</Txt>
      {children ?? (
        <View style={styles.end}>
          <Txt numberOfLines={1} style={styles.value}>
            {value || '-'}
          </Txt>
          {showArrow ? <SettingArrow /> : null}
        </View>
      )}
    </>
  )
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Press onPress={onPress} style={styles.row}>
      {content}
    </Press>
  )
}

/**
 * The height never falls below `touchTarget`, even where `tpx(48)` comes out smaller.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.m,
    minHeight: Math.max(touchTarget, tpx(48)),
  },
  label: { ...type.body, flexShrink: 0, maxWidth: '60%' },
  end: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: space.s },
  value: { ...type.body, flexShrink: 1, color: colors.textFaint },
  arrow: { ...type.subtitle, color: colors.textFaint },
})
