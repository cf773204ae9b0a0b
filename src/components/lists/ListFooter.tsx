import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'
import { loadingErrorText } from '@/utils/errors'
import { needsSignIn, openSignIn } from '@/utils/signInPrompt'

import { LiveRegion } from '../LiveRegion'
import { Press } from '../Press'
import { Spinner } from '../Spinner'
import { Txt } from '../Txt'

export interface ListFooterProps {
  loading?: boolean
  /** Whether all rows are loaded. */
  finished?: boolean
  /** Loads the failed page again. Set it only after an error: it adds the retry button. */
  onRetry?: () => void
  error?: unknown
}

/** Footer of a paged list. Its height is constant, since a change would make the list report its end again. */
export function ListFooter({ loading, finished, error, onRetry }: ListFooterProps) {
  const isEnded = needsSignIn(error)
  // Not in a live region: screen readers would announce the end of a list that has loaded, as if it were empty.
  if (finished && !loading && !onRetry) {
    return (
      <View style={styles.footer}>
        <Txt style={styles.text}>{$t('text.noMoreData')}</Txt>
      </View>
    )
  }
  return (
    <LiveRegion style={styles.footer}>
      {loading ? (
        <>
          <Spinner silent />
          <Txt style={[styles.text, styles.loading]}>{$t('messages.loading')}</Txt>
        </>
      ) : onRetry ? (
        <>
          <Txt style={styles.text}>{loadingErrorText(error)}</Txt>
          <Press small onPress={isEnded ? openSignIn : onRetry} style={styles.retry}>
            <Txt style={styles.retryText}>{$t(isEnded ? 'actions.login' : 'actions.retry')}</Txt>
          </Press>
        </>
      ) : null}
    </LiveRegion>
  )
}

const styles = StyleSheet.create({
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: tpx(70),
    marginBottom: tpx(80),
  },
  text: { fontSize: tpx(14), color: base.themeFontColor3 },
  loading: { marginLeft: tpx(10) },
  retry: { marginLeft: tpx(12) },
  retryText: { fontSize: tpx(14), fontWeight: '600', color: base.themeDarkActiveColor },
})
