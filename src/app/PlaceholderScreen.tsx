import { StyleSheet, View } from 'react-native'

import { Navbar } from '@/components/Navbar'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/** Stands for a screen that this client does not have yet. */
export default function PlaceholderScreen({ route }: { route: { name: string } }) {
  return (
    <View style={styles.full}>
      <Navbar title={route.name} />
      <View style={styles.middle}>
        <Txt style={styles.text}>{$t('messages.featureComingSoon', { defaultValue: route.name })}</Txt>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1, backgroundColor: colors.page },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
  text: { ...type.body, color: colors.textSoft },
})
