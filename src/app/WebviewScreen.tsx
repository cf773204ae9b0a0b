import { useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { BarRoom } from '@/components/BarRoom'
import { KeyboardRoom } from '@/components/form/KeyboardRoom'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors } from '@/components/style'
import { AppWebView } from '@/components/webview/AppWebView'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { usePageBack } from '@/components/webview/usePageBack'

/** Any web page: terms, tracking pages, what links of the shop lead to. */
export default function WebviewScreen({ navigation, route }: ScreenProps<'WebView'>) {
  const { url = '', title } = route.params ?? {}
  const { page, onHistoryChange, goBack } = usePageBack(navigation)
  const [progress, setProgress] = useState<number | undefined>(0)
  return (
    <View style={styles.screen}>
      <ScreenBar border title={title} onLeftClick={goBack} />
      <KeyboardRoom>
        <AppWebView ref={page} url={url} onProgress={setProgress} onHistoryChange={onHistoryChange} />
      </KeyboardRoom>
      <BarRoom />
      {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.surface } })
