import { useImperativeHandle, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { AppWebViewProps } from './appWebViewProps'
import { parseFrameUrl } from './parseFrameUrl'
import { LoadingCover } from './LoadingCover'

/** Shows a site in a frame. Browsers give no access to its history and scripts. */
export function AppWebView({ ref, url, style, hasCover = true, onProgress }: AppWebViewProps) {
  const frameUrl = parseFrameUrl(url, window.location.href)
  const [loaded, setLoaded] = useState<string>()
  useImperativeHandle(ref, () => ({ goBack() {}, injectJavaScript() {} }), [])
  return (
    <View style={[styles.page, style]}>
      {frameUrl ? (
        <iframe
          src={frameUrl}
          title={new URL(frameUrl).host}
          style={{ position: 'absolute', width: '100%', height: '100%', border: 0 }}
          onLoad={() => {
            setLoaded(frameUrl)
            onProgress?.()
          }}
        />
      ) : null}
      {hasCover && frameUrl && loaded !== frameUrl ? <LoadingCover /> : null}
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1, overflow: 'hidden' } })
