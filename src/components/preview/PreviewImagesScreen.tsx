/*
 * Turns the params of the route into a list of URLs and a start index for the viewer. Without any
 * image, it shows a page with a message instead. Both ways out use the same `close`.
 */
import { StyleSheet, View } from 'react-native'

import { splitUrls } from '@/base/links'
import { $t } from '@/i18n/language'
import { saveGetback } from '@/utils/navigation'

import { Navbar } from '../Navbar'
import type { ScreenProps } from '../screenMap'
import { colors, type } from '../style'
import { Txt } from '../Txt'
import { PreviewImagesCore } from './PreviewImagesCore'

/** Image viewer as a screen, which can be opened by a URL. */
export default function PreviewImagesScreen({ navigation, route }: ScreenProps<'PreviewImagesScreen'>) {
  // The route can be opened without any params.
  const { images, initialIndex } = route.params ?? {}
  // Params from a URL are strings.
  const urls = typeof images === 'string' ? splitUrls(images) : (images ?? [])
  const close = () => saveGetback(navigation)

  // The viewer's counter would read '1 / 0' for an empty list.
  if (!urls.length) {
    return (
      <View style={styles.full}>
        <Navbar title={$t('text.image')} leftIcon="back" onLeftClick={close} statusBar />
        <View style={styles.middle}>
          <Txt style={styles.text}>{$t('text.noImages')}</Txt>
        </View>
      </View>
    )
  }
  // `Number` turns '2' from a URL into 2; a missing or unreadable index gives NaN and so 0. `dark`
  // comes last to override the page colour.
  return (
    <View style={[styles.full, styles.dark]}>
      <PreviewImagesCore images={urls} initialIndex={Number(initialIndex) || 0} onClose={close} />
    </View>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1, backgroundColor: colors.page },
  dark: { backgroundColor: '#000' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { ...type.body, color: colors.textSoft },
})
