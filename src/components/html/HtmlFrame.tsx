/*
 * Hosts a finished page in a web view of exactly the given size. The page itself loads as
 * `about:blank`, the only URL that the navigation filter accepts. Messages from the page go to
 * `onMessage` as unparsed text, and the owner answers a reported height by passing a new `height`.
 */
import { StyleSheet, View } from 'react-native'
import { WebView } from 'react-native-webview'

import { colors, type } from '../style'
import { Txt } from '../Txt'
import type { FrameProps } from './frameProps'

/** Shows the document of `blockPage` in a web view and blocks all navigation. */
export function HtmlFrame({ page, width, height, onMessage }: FrameProps) {
  // Shared by the web view and its loading cover, so both have the same area.
  const size = { width, height }
  return (
    <WebView
      source={{ html: page }}
      // Without "*", other URLs would open the browser before `onShouldStartLoadWithRequest` is called.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
      setSupportMultipleWindows={false}
      allowsLinkPreview={false}
      mixedContentMode="always"
      textZoom={100}
      scrollEnabled={false}
      showsHorizontalScrollIndicator={false}
      showsVerticalScrollIndicator={false}
      startInLoadingState
      renderLoading={() => (
        <View style={[styles.loading, size]}>
          <Txt style={styles.hint}>加载中...</Txt>
        </View>
      )}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
      onError={({ nativeEvent }) => console.warn('WebView error:', nativeEvent.description)}
      containerStyle={styles.frame}
      style={[styles.page, size]}
    />
  )
}

/**
 * `flex: 0` overrides the library's own `flex: 1`, which would compete with the given height.
 */
const styles = StyleSheet.create({
  frame: { flex: 0 },
  page: { flex: 0, backgroundColor: 'transparent' },
  loading: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.field,
  },
  hint: { ...type.body, color: colors.textFaint },
})
