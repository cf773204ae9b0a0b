import { useRef } from 'react'
import { Platform } from 'react-native'

import { AppWebView } from './AppWebView'
import type { AppWebViewProps } from './appWebViewProps'
import { onShouldStartLoadWithRequest } from './navigationFilter'
import { parseWebViewMessage, type WebViewMessage } from './webViewMessage'

export interface MarketplaceWebViewProps extends AppWebViewProps {
  /** Made by `injectedScript`; runs once in every page that the web view opens. */
  script?: string
  /** Hosts whose messages are believed. */
  domains: string[]
  onMessage?: (message: WebViewMessage) => void
}

/** A marketplace's own page, read by a script. On the web page it shows in a frame and tells nothing. */
export function MarketplaceWebView({ script, domains, onMessage, phone, ...props }: MarketplaceWebViewProps) {
  const address = useRef(props.url)
  return (
    <AppWebView
      {...props}
      phone={{
        // As early as the phone can, for requests of the loading page, and again for those that were too late for that.
        injectedJavaScriptBeforeContentLoaded: script,
        injectedJavaScript: script,
        javaScriptEnabled: true,
        domStorageEnabled: true,
        mixedContentMode: 'compatibility',
        webviewDebuggingEnabled: __DEV__,
        onShouldStartLoadWithRequest,
        ...phone,
        onLoadProgress: (event) => {
          // iOS names a page to which another one has led here first; Android still names the former page.
          if (Platform.OS === 'ios') address.current = event.nativeEvent.url
          phone?.onLoadProgress?.(event)
        },
        onNavigationStateChange: (state) => {
          address.current = state.url
          phone?.onNavigationStateChange?.(state)
        },
        onMessage: ({ nativeEvent }) => {
          const message = parseWebViewMessage(nativeEvent, address.current, domains)
          if (message) onMessage?.(message)
        },
      }}
    />
  )
}
