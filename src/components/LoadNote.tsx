/*
 * Renders a spinner, a message or a retry button in place of content. Loading takes precedence:
 * while it lasts, the standard loading text replaces `text` and the retry button is hidden, so a
 * second load can't be started from here.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { $t } from '@/i18n/language'

import { Press } from './Press'
import { colors, radius, space, touchTarget, type } from './style'
import { Txt } from './Txt'

export interface LoadNoteProps {
  loading?: boolean
  /**
   * Message for a failed or empty result; ignored while `loading` is set.
   */
  text?: string
  /** Given after a load that failed. */
  onRetry?: () => void
}

/** Stands in place of content: it is on its way, did not come, or there is none. */
export function LoadNote({ loading, text, onRetry }: LoadNoteProps) {
  // Returns nothing at all, since an empty note would still take up its padding.
  if (!loading && !text && !onRetry) return null
  // The same view stays in place from loading to result, so that screen readers can announce the
  // changed text.
  return (
    <View style={styles.note} aria-live="polite">
      {loading ? <ActivityIndicator color={colors.accent} /> : null}
      {loading || text ? <Txt style={styles.text}>{loading ? $t('messages.loading') : text}</Txt> : null}
      {!loading && onRetry ? (
        <Press onPress={onRetry} style={styles.retry}>
          <Txt style={styles.retryText}>{$t('actions.retry')}</Txt>
        </Press>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: space.m, paddingVertical: space.xxl, paddingHorizontal: space.l },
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
