/*
 * Puts the shared language and currency rows and the app's version on one card. The currency row
 * goes without `offersDefault`, so its chooser gets an extra code only if the shop's record has a
 * selected one. The version row has no `onPress` and is plain text here.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space } from '@/components/style'
import { version } from '@/config/site'
import { $t } from '@/i18n/language'

import { CurrencyItem, LanguageItem, versionLabel } from './DisplaySettings'
import { SettingItem } from './SettingItem'

/** Settings for visitors. Members have more settings, in `UserInfo`. */
export default function Settings() {
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('setting.title')} />
      <ScrollView contentContainerStyle={styles.content}>
        <Card>
          <LanguageItem />
          <CurrencyItem />
          <SettingItem label={versionLabel()} value={String(version)} showArrow={false} />
        </Card>
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m },
})
