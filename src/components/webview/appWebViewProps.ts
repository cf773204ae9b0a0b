import type { Ref } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import type { WebViewProps } from 'react-native-webview'

export interface AppWebViewHandle {
  /** Goes back in the site's own history. No effect on the web. */
  goBack: () => void
  /** Runs a script in the site. No effect on the web. */
  injectJavaScript: (script: string) => void
}

export interface AppWebViewProps {
  ref?: Ref<AppWebViewHandle>
  url: string
  /** Applied to the container, which fills the available space. */
  style?: StyleProp<ViewStyle>
  /** Whether a white cover with a spinner is shown until the first document has loaded. */
  hasCover?: boolean
  /** Called with the loaded share, 0 to 1, and with `undefined` at the end. On the web only at the end. */
  onProgress?: (share?: number) => void
  /** Called with whether the site's own history has an earlier entry. Never called on the web. */
  onHistoryChange?: (canGoBack: boolean) => void
  /** Further props of the native web view: scripts, user agent, rules for links, messages. */
  nativeProps?: Omit<WebViewProps, 'source' | 'style'>
}
