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

/** Web view with a marketplace site that a script reads. On the web the site is only shown. */
export function MarketplaceWebView({
  script,
  domains,
  onMessage,
  nativeProps,
  ...props
}: MarketplaceWebViewProps) {
  const currentUrl = useRef(props.url)
  return (
    <AppWebView
      {...props}
      nativeProps={{
        // The script is injected again after loading, in case the first injection misses the site's first requests.
        injectedJavaScriptBeforeContentLoaded: script,
        injectedJavaScript: script,
        javaScriptEnabled: true,
        domStorageEnabled: true,
        mixedContentMode: 'compatibility',
        webviewDebuggingEnabled: __DEV__,
        onShouldStartLoadWithRequest,
        ...nativeProps,
        onLoadProgress: (event) => {
          // After a redirect, iOS reports the new URL here first. Android still reports the former URL here.
          if (Platform.OS === 'ios') currentUrl.current = event.nativeEvent.url
          nativeProps?.onLoadProgress?.(event)
        },
        onNavigationStateChange: (state) => {
          currentUrl.current = state.url
          nativeProps?.onNavigationStateChange?.(state)
        },
        onMessage: ({ nativeEvent }) => {
          const message = parseWebViewMessage(nativeEvent, currentUrl.current, domains)
          if (message) onMessage?.(message)
        },
      }}
    />
  )
}
