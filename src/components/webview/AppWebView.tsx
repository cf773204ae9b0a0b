import { useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'

import type { AppWebViewProps } from './appWebViewProps'
import { LoadingCover } from './LoadingCover'
import { loadsInWebView } from './loadsInWebView'

export function AppWebView(props: AppWebViewProps) {
  const { ref, url, style, hasCover = true, onProgress, onHistoryChange, nativeProps } = props
  const view = useRef<WebView<object>>(null)
  const [viewKey, setViewKey] = useState(0)
  useImperativeHandle(
    ref,
    () => ({
      goBack: () => view.current?.goBack(),
      injectJavaScript: (script) => view.current?.injectJavaScript(script),
    }),
    [],
  )
  return (
    <WebView
      key={viewKey}
      ref={view}
      source={{ uri: url }}
      originWhitelist={['*']}
      mixedContentMode="always"
      // Android: links with a `target` would open in an invisible view.
      setSupportMultipleWindows={false}
      startInLoadingState={hasCover}
      renderLoading={() => <LoadingCover />}
      onShouldStartLoadWithRequest={loadsInWebView}
      {...nativeProps}
      style={[styles.page, style]}
      onLoadStart={(event) => {
        onProgress?.(0)
        nativeProps?.onLoadStart?.(event)
      }}
      onLoadProgress={(event) => {
        if (event.nativeEvent.progress < 1) onProgress?.(event.nativeEvent.progress)
        nativeProps?.onLoadProgress?.(event)
      }}
      onLoadEnd={(event) => {
        onProgress?.()
        nativeProps?.onLoadEnd?.(event)
      }}
      onNavigationStateChange={(state) => {
        onHistoryChange?.(state.canGoBack)
        nativeProps?.onNavigationStateChange?.(state)
      }}
      // If memory is low, the system ends the site's process in the background, which leaves a white screen.
      onContentProcessDidTerminate={() => view.current?.reload()}
      onRenderProcessGone={() => setViewKey(viewKey + 1)}
      onError={(event) => {
        console.warn('WebView error:', event.nativeEvent.description)
        nativeProps?.onError?.(event)
      }}
    />
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
