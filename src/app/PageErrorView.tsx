import { StyleSheet, View } from 'react-native'

import { LoadStatus } from '@/components/LoadStatus'
import { ScreenHeader } from '@/components/ScreenHeader'
import { $t } from '@/i18n/language'

interface PageErrorViewProps {
  retry?: () => void
  /** Whether to show a header with a back button. */
  hasBack?: boolean
}

/** Shown in place of a page design that failed to load. */
export const PageErrorView = ({ retry, hasBack }: PageErrorViewProps) => (
  <View style={styles.page}>
    {hasBack ? <ScreenHeader /> : null}
    <View style={styles.middle}>
      <LoadStatus text={$t('feedback.loadFailed')} onRetry={retry} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1 },
  middle: { flex: 1, justifyContent: 'center' },
})
