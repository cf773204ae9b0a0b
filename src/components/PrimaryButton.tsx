/*
 * Main action button built on `Press`, which handles presses and dims the button while it is
 * disabled. A busy button is passed on as disabled, so the caller needs no guard of its own
 * against a second press.
 */
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { commonStyles } from './commonStyles'
import { Press } from './Press'
import { Spinner } from './Spinner'
import { colors, space } from './style'
import { Txt } from './Txt'

export interface PrimaryButtonProps {
  text: string
  /** Whether the button shows a spinner with `busyText` and ignores presses. */
  busy?: boolean
  /**
   * Without it, a busy button keeps showing `text`.
   */
  busyText?: string
  disabled?: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
}

export function PrimaryButton({
  text,
  busy = false,
  busyText = text,
  disabled,
  onPress,
  style,
}: PrimaryButtonProps) {
  // `style` comes last, so its background also replaces the busy one.
  return (
    <Press
      onPress={onPress}
      disabled={busy || disabled}
      aria-busy={busy}
      style={[commonStyles.uiButton, styles.button, busy && styles.busy, style]}
    >
      {busy ? <Spinner silent color={colors.onAccent} /> : null}
      <Txt style={commonStyles.uiButtonText}>{busy ? busyText : text}</Txt>
    </Press>
  )
}

const styles = StyleSheet.create({
  button: { gap: space.s },
  busy: { backgroundColor: colors.textFaint },
})
