/*
 * Joins a web view to a header and a progress line. The page reports its history to
 * `useWebViewBack`, whose `goBack` serves the header's left button, and its progress to local
 * state, which the line draws on native.
 */
import { useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { BottomInset } from '@/components/BottomInset'
import { KeyboardAvoider } from '@/components/form/KeyboardAvoider'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors } from '@/components/style'
import { AppWebView } from '@/components/webview/AppWebView'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { useWebViewBack } from '@/components/webview/useWebViewBack'

/** Shows a website, such as the terms, the tracking of a parcel or a link of the shop. */
export default function WebviewScreen({ navigation, route }: ScreenProps<'WebView'>) {
  // A route without parameters gives an empty URL and no title instead of throwing.
  const { url = '', title } = route.params ?? {}
  // `page` is the ref of the web view below, through which `goBack` can reach the page's own
  // history.
  const { page, onHistoryChange, goBack } = useWebViewBack(navigation)
  const [progress, setProgress] = useState<number | undefined>(0)
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={title} onLeftClick={goBack} />
      <KeyboardAvoider>
        <AppWebView ref={page} url={url} onProgress={setProgress} onHistoryChange={onHistoryChange} />
      </KeyboardAvoider>
      <BottomInset />
      {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.surface } })
