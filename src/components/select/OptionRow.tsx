/*
 * Renders one pressable row of a list, either with the standard label and end icon or with content
 * passed as `children`. The row holds no state: the caller passes `isSelected` and changes it in
 * response to `onPress`. The choice of `icon` also decides what the row is for screen readers.
 */
import type { ReactNode } from 'react'
import { StyleSheet, type StyleProp, type TextStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, space, touchTarget, type } from '../style'
import { CheckCircle } from '../CheckCircle'
import { Txt } from '../Txt'

export interface OptionRowProps {
  /** Text of the option. Without a label the row only shows its icon. */
  label?: string
  isSelected?: boolean
  /** Whether several options can be selected. */
  multiple?: boolean
  /** Icon at the end of the row. */
  icon?: 'circle' | 'arrow' | 'none'
  onPress: () => void
  /**
   * Applied after the selected style, so a colour given here also replaces the accent colour of a
   * selected label.
   */
  textStyle?: StyleProp<TextStyle>
  /** Replaces label and icon. */
  children?: ReactNode
}

export function OptionRow({
  label,
  isSelected = false,
  multiple = false,
  icon = 'circle',
  onPress,
  textStyle,
  children,
}: OptionRowProps) {
  // An arrow makes the row a plain button, so it reports no checked state even if `isSelected` is
  // set. With `icon="none"` and `multiple`, it is still a checkbox.
  const hasArrow = icon === 'arrow'
  return (
    <Press
      role={hasArrow ? 'button' : multiple ? 'checkbox' : 'radio'}
      aria-checked={hasArrow ? undefined : isSelected}
      onPress={onPress}
      style={children ? undefined : styles.row}
    >
      {children ?? (
        <>
          {label === undefined ? null : (
            <Txt style={[styles.label, isSelected && styles.isSelected, textStyle]}>{label}</Txt>
          )}
          {icon === 'circle' ? <CheckCircle isSelected={isSelected} /> : null}
          {hasArrow ? (
            <Picture
              source={loadImage('arrow')}
              tint={colors.placeholder}
              fit="contain"
              style={styles.arrow}
            />
          ) : null}
        </>
      )}
    </Press>
  )
}

/**
 * `flex: 1` with `minWidth: 0` lets a long label shrink and wrap instead of pushing the icon out
 * of the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: Math.max(touchTarget, tpx(48)),
    paddingVertical: space.s,
    marginHorizontal: space.l,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.line,
  },
  label: { ...type.body, flex: 1, minWidth: 0 },
  isSelected: { color: colors.accent, fontWeight: '600' },
  arrow: { width: tpx(16), height: tpx(16) },
})
