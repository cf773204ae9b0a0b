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
  /** Whether to show a narrow strip, for content that stays visible below. */
  strip?: boolean
}

/** Shown in place of content that is loading, failed to load or is empty. */
export function LoadStatus({
  loading,
  error,
  text = error ? loadingErrorText(error) : undefined,
  onRetry,
  strip,
}: LoadStatusProps) {
  const isEnded = needsSignIn(error)
  const isScreenVisible = useScreenFocus()
  const visibleError = !loading && error && isScreenVisible ? text : undefined
  useEffect(() => (visibleError ? registerVisibleError(visibleError) : undefined), [visibleError])
  if (!loading && !text && !onRetry) return null
  return (
    <LiveRegion style={strip ? styles.strip : styles.note}>
      {loading ? <Spinner silent /> : null}
      {loading || text ? (
        <Txt style={strip ? styles.stripText : styles.text}>{loading ? $t('messages.loading') : text}</Txt>
      ) : null}
      {!loading && (onRetry || isEnded) ? (
        <Press
          small={strip}
          onPress={isEnded ? openSignIn : onRetry}
          style={strip ? undefined : styles.retry}
        >
          <Txt style={styles.retryText}>{$t(isEnded ? 'actions.login' : 'actions.retry')}</Txt>
        </Press>
      ) : null}
    </LiveRegion>
  )
}

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: space.m, paddingVertical: space.xxl, paddingHorizontal: space.l },
  text: { ...type.body, color: colors.textFaint, textAlign: 'center' },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.warningSoft,
  },
  stripText: { ...type.body, flex: 1, color: colors.textSoft },
  retry: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  retryText: { ...type.strong, color: colors.accent },
})
