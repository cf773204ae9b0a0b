import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { Navbar } from '@/components/Navbar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space } from '@/components/style'
import { $t } from '@/i18n/language'
import { saveGetback } from '@/utils/navigation'

/** Stands for a screen that this client does not have yet. */
export default function PlaceholderScreen({ navigation }: ScreenProps) {
  return (
    <View style={styles.full}>
      <Navbar leftIcon="back" onLeftClick={() => saveGetback(navigation)} statusBar />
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
