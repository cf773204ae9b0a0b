/*
 * Tells web users that this feature needs the app and offers the download. Bundlers that resolve
 * platform extensions take this component for the web in place of the one in `TaobaoAuth.tsx`, so
 * both need a default export that works without props.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'
import { downloadApp } from '@/utils/navigation'

/**
 * Asks before the download starts: the cancel button has no handler, and `downloadApp` runs only
 * from the second button. `void` marks its result as deliberately not awaited.
 */
const offerApp = () =>
  showAlert($t('common.prompt.warningTip'), $t('messages.thisFeatureMustBeDownloadApp'), [
    { text: $t('common.cancel'), style: 'cancel' },
    { text: $t('common.downloadApp'), onPress: () => void downloadApp() },
  ])

/** Binding an account needs the Taobao app, which the web app can't use. */
export default function TaobaoAuth() {
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goods.taobaoAuth')} />
      <ScrollView>
        <Empty tipText="">
          <View style={styles.note}>
            <Txt style={styles.text}>{$t('messages.thisFeatureMustBeDownloadApp')}</Txt>
            <Press small onPress={offerApp}>
              <Txt style={styles.link}>{$t('common.downloadApp')}</Txt>
            </Press>
          </View>
        </Empty>
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  note: { alignItems: 'center', gap: space.l, paddingHorizontal: space.xl },
  text: { ...type.body, color: colors.textFaint, textAlign: 'center' },
  link: { ...type.strong, color: colors.accent, textDecorationLine: 'underline' },
})
