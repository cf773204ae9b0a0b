import { useRef } from 'react'
import { Platform } from 'react-native'

import { AppWebView } from './AppWebView'
import type { AppWebViewProps } from './appWebViewProps'
import { onShouldStartLoadWithRequest } from './navigationFilter'
import { parseWebViewMessage, type WebViewMessage } from './webViewMessage'

export interface MarketplaceWebViewProps extends AppWebViewProps {
  /** Created by `injectedScript`; runs once in each document that the web view opens. */
  script?: string
  /** Hosts whose messages are accepted. */
  domains: string[]
  onMessage?: (message: WebViewMessage) => void
}

/** Marketplace site that is read by a script. On the web it is only shown. */
export function MarketplaceWebView({ script, domains, onMessage, phone, ...props }: MarketplaceWebViewProps) {
  const currentUrl = useRef(props.url)
  return (
    <AppWebView
      {...props}
      phone={{
        // Injected before loading, to see the site's first requests, and again afterwards, in case the first injection
        // was too late.
        injectedJavaScriptBeforeContentLoaded: script,
        injectedJavaScript: script,
        javaScriptEnabled: true,
        domStorageEnabled: true,
        mixedContentMode: 'compatibility',
        webviewDebuggingEnabled: __DEV__,
        onShouldStartLoadWithRequest,
        ...phone,
        onLoadProgress: (event) => {
          // iOS reports the new URL here first after a redirect; Android still reports the former one.
          if (Platform.OS === 'ios') currentUrl.current = event.nativeEvent.url
          phone?.onLoadProgress?.(event)
        },
        onNavigationStateChange: (state) => {
          currentUrl.current = state.url
          phone?.onNavigationStateChange?.(state)
        },
        onMessage: ({ nativeEvent }) => {
          const message = parseWebViewMessage(nativeEvent, currentUrl.current, domains)
          if (message) onMessage?.(message)
        },
      }}
    />
  )
}
