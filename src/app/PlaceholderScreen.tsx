import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, space } from '@/components/style'
import { $t } from '@/i18n/language'

/** Stands for a screen that this client does not have yet. */
export default function PlaceholderScreen() {
  return (
    <View style={styles.full}>
      <ScreenBar border />
      <View style={styles.middle}>
        <Empty tipText={$t('messages.pageOnItsWay')} iconType="content" />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1, backgroundColor: colors.page },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
})
