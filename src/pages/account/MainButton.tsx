/*
 * Draws a form's submit button, whose appearance and availability follow the `busy` flag that the
 * caller owns.
 */
import { ActivityIndicator, StyleSheet } from 'react-native'

import { commonStyles } from '@/components/commonStyles'
import { Press } from '@/components/Press'
import { colors, space } from '@/components/style'
import { Txt } from '@/components/Txt'

interface MainButtonProps {
  text: string
  /**
   * Replaces `text` while `busy` is true, next to a spinner.
   */
  busyText: string
  busy: boolean
  onPress: () => void
}

/** Sends a form; while it is on its way it says so and takes no press. */
export function MainButton({ text, busyText, busy, onPress }: MainButtonProps) {
  return (
    <Press
      onPress={onPress}
      disabled={busy}
      aria-busy={busy}
      style={[commonStyles.uiButton, styles.button, busy && styles.busy]}
    >
      {busy ? <ActivityIndicator size="small" color={colors.onAccent} /> : null}
      <Txt style={commonStyles.uiButtonText}>{busy ? busyText : text}</Txt>
    </Press>
  )
}

/**
 * `busy` comes last in the button's style list, so its background wins over the one from the
 * shared styles.
 */
const styles = StyleSheet.create({
  button: { gap: space.s },
  busy: { backgroundColor: colors.textFaint },
})
