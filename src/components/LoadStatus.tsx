import { useEffect } from 'react'
import { StyleSheet } from 'react-native'

import { $t } from '@/i18n/language'
import { loadingErrorText } from '@/utils/errors'
import { registerVisibleError } from '@/utils/pageToast'
import { needsSignIn, openSignIn } from '@/utils/signInPrompt'

import { LiveRegion } from './LiveRegion'
import { Press } from './Press'
import { Spinner } from './Spinner'
import { colors, radius, space, touchTarget, type } from './style'
import { Txt } from './Txt'
import { useScreenFocus } from './useScreenFocus'

export interface LoadStatusProps {
  loading?: boolean
  text?: string
  /** Exception or error response of the load. Shown as a message for members. */
  error?: unknown
  /** Loads again. Set it only after an error: it adds the retry button. */
  onRetry?: () => void
}

/** Shown in place of content that is loading, failed to load or is empty. */
export function LoadStatus({
  loading,
  error,
  text = error ? loadingErrorText(error) : undefined,
  onRetry,
}: LoadStatusProps) {
  const isEnded = needsSignIn(error)
  const isScreenVisible = useScreenFocus()
  const visibleError = !loading && error && isScreenVisible ? text : undefined
  useEffect(() => (visibleError ? registerVisibleError(visibleError) : undefined), [visibleError])
  if (!loading && !text && !onRetry) return null
  return (
    <LiveRegion style={styles.note}>
      {loading ? <Spinner silent /> : null}
      {loading || text ? <Txt style={styles.text}>{loading ? $t('messages.loading') : text}</Txt> : null}
      {!loading && (onRetry || isEnded) ? (
        <Press onPress={isEnded ? openSignIn : onRetry} style={styles.retry}>
          <Txt style={styles.retryText}>{$t(isEnded ? 'actions.login' : 'actions.retry')}</Txt>
        </Press>
      ) : null}
    </LiveRegion>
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
