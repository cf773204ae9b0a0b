/*
 * Draws a rounded, outlined button with a single line of text, in a small size for cards or a
 * large one for standing alone.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

interface PillButtonProps {
  text: string
  onPress: () => void
  /** Larger size for a button that is alone, instead of next to others on a card. */
  large?: boolean
  /**
   * Colours the text but not the border.
   */
  danger?: boolean
  /**
   * Blocks presses while an action runs and reports the busy state to assistive technology.
   */
  busy?: boolean
}

/**
 * Later styles override earlier ones, so a button that is both large and dangerous has the accent
 * border but text in the danger colour.
 */
export const PillButton = ({ text, onPress, large, danger, busy }: PillButtonProps) => (
  <Press
    small={!large}
    disabled={busy}
    aria-busy={busy}
    onPress={onPress}
    style={[styles.button, large && styles.large]}
  >
    <Txt numberOfLines={1} style={[styles.text, large && styles.largeText, danger && styles.danger]}>
      {text}
    </Txt>
  </Press>
)

const styles = StyleSheet.create({
  button: {
    minHeight: tpx(30),
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
  },
  large: { minHeight: touchTarget, paddingHorizontal: space.xl, borderColor: colors.accent },
  text: { ...type.caption, color: colors.text },
  largeText: { ...type.strong, color: colors.accent },
  danger: { color: colors.danger },
})
