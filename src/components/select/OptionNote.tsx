/*
 * Stands in for the rows of a list as a spinner, a message or a retry button. A running load takes
 * precedence: it hides both text and button, so a retry can't be pressed again while its load is
 * shown.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { $t } from '@/i18n/language'

import { Press } from '../Press'
import { colors, radius, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'

export interface OptionNoteProps {
  loading?: boolean
  text?: string
  /** Given after a load that failed. */
  onRetry?: () => void
}

/** What stands where a list has no option to show. */
export function OptionNote({ loading, text, onRetry }: OptionNoteProps) {
  // Without this exit the padded box would leave a gap for nothing. An empty `text` counts as no
  // text, so `text=""` without a load or `onRetry` renders nothing.
  if (!loading && !text && !onRetry) return null
  return (
    <View style={styles.note} aria-live="polite">
      {loading ? <ActivityIndicator size="small" color={colors.accent} /> : null}
      {!loading && text ? <Txt style={styles.text}>{text}</Txt> : null}
      {!loading && onRetry ? (
        <Press onPress={onRetry} style={styles.retry}>
          <Txt style={styles.retryText}>{$t('actions.retry')}</Txt>
        </Press>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: space.m, paddingVertical: space.xl, paddingHorizontal: space.l },
  text: { ...type.body, color: colors.textFaint, textAlign: 'center' },
  retry: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  retryText: { ...type.strong, color: colors.accent },
})
