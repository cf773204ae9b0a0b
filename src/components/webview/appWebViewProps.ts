import type { Ref } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import type { WebViewProps } from 'react-native-webview'

export interface AppWebViewHandle {
  /** One page back in the page's own history. */
  goBack: () => void
  /** Runs a script in the page that is open. Browsers let no page do that to another one. */
  injectJavaScript: (script: string) => void
}

export interface AppWebViewProps {
  ref?: Ref<AppWebViewHandle>
  url: string
  /** Merged into the box of the page, which fills the space that it is given. */
  style?: StyleProp<ViewStyle>
  /** A white cover with a spinner until the first page is there. */
  hasCover?: boolean
  /** The loaded share of a page under way, from 0 to 1; nothing once it has ended. Browsers only tell the end. */
  onProgress?: (share?: number) => void
  /** Whether the page's own history has an earlier page. Browsers do not tell. */
  onHistoryChange?: (canGoBack: boolean) => void
  /** What only the phones' web view knows: scripts, the user agent, rules for links, messages. */
  phone?: Omit<WebViewProps, 'source' | 'style'>
}
