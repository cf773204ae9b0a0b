import { useRef, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { BarRoom } from '@/components/BarRoom'
import { KeyboardRoom } from '@/components/form/KeyboardRoom'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors } from '@/components/style'
import { AppWebView } from '@/components/webview/AppWebView'
import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { saveGetback } from '@/utils/navigation'

/** Any web page: terms, tracking pages, what links of the shop lead to. */
export default function WebviewScreen({ navigation, route }: ScreenProps<{ url: string; title: string }>) {
  const { url = '', title } = route.params ?? {}
  const page = useRef<AppWebViewHandle>(null)
  const [canGoBack, setCanGoBack] = useState(false)
  const [progress, setProgress] = useState<number | undefined>(0)
  return (
    <View style={styles.screen}>
      <ScreenBar
        border
        title={title}
        onLeftClick={() => (canGoBack && page.current ? page.current.goBack() : saveGetback(navigation))}
      />
      <KeyboardRoom>
        <AppWebView ref={page} url={url} onProgress={setProgress} onHistoryChange={setCanGoBack} />
      </KeyboardRoom>
      <BarRoom />
      {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.surface } })
