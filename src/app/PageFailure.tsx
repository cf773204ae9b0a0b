import { StyleSheet, View } from 'react-native'

import { LoadNote } from '@/components/LoadNote'
import { ScreenBar } from '@/components/ScreenBar'
import { $t } from '@/i18n/language'

interface PageFailureProps {
  retry: () => void
  /** For pages that lie above others. */
  hasBack?: boolean
}

/** Stands for a page of the shop that did not come. */
export const PageFailure = ({ retry, hasBack }: PageFailureProps) => (
  <View style={styles.page}>
    {hasBack ? <ScreenBar /> : null}
    <View style={styles.middle}>
      <LoadNote text={$t('feedback.loadFailed')} onRetry={retry} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1 },
  middle: { flex: 1, justifyContent: 'center' },
})
