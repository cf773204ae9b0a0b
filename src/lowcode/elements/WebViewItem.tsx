/*
 * Embeds a website in a page, sized either by its container or to the free height of the window.
 * The address is first filled with page data, and the result goes both to the web view and to the
 * script injected into the page. The design's switches are turned into native settings, which also
 * decide for each request whether it may load. Progress reported by the web view is kept in state
 * and drives the line drawn over it on devices.
 */
import { useState } from 'react'
import { Platform, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight, transStatusBarHeight } from '@/base/scale'
import { AppWebView } from '@/components/webview/AppWebView'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { loadsInWebView } from '@/components/webview/loadsInWebView'

import { safeStyle } from '../elementStyle'
import type { ElementViewProps } from '../pageDesign'
import { canOpen, fillUrl, pageScript, pageUserAgent } from './embeddedPage'

interface WebViewConfig {
  url?: string
  injectedJavaScript?: string
  /**
   * Rules for URLs: a string blocks all URLs that contain it, `{ pattern, action }` allows or blocks those that match.
   */
  interceptUrls?: unknown
  isFullScreen?: boolean
  userAgent?: string
  style?: ViewStyle
  webViewStyle?: ViewStyle
  /**
   * The cover and the progress line are shown unless their switch is exactly `false`. The line is
   * limited to devices, whatever the switch says.
   */
  showLoading?: boolean
  showProgressBar?: boolean
  /**
   * The optional switches differ in their default. JavaScript, DOM storage and inline playback are
   * on unless set to `false`; debugging, scaling to fit and the need for a tap before playback are
   * off unless set.
   */
  javaScriptEnabled?: boolean
  domStorageEnabled?: boolean
  originWhitelist?: string[]
  webviewDebuggingEnabled?: boolean
  scalesPageToFit?: boolean
  allowsInlineMediaPlayback?: boolean
  mediaPlaybackRequiresUserAction?: boolean
}

/** Settings of the native web view. Browsers don't support them for embedded sites. */
const nativeSettings = (config: WebViewConfig) => ({
  javaScriptEnabled: config.javaScriptEnabled !== false,
  domStorageEnabled: config.domStorageEnabled !== false,
  originWhitelist: config.originWhitelist ?? ['*'],
  webviewDebuggingEnabled: Boolean(config.webviewDebuggingEnabled),
  scalesPageToFit: Boolean(config.scalesPageToFit),
  allowsInlineMediaPlayback: config.allowsInlineMediaPlayback !== false,
  mediaPlaybackRequiresUserAction: Boolean(config.mediaPlaybackRequiresUserAction),
  userAgent: pageUserAgent(config.userAgent),
  // Both checks must agree. The design's rules come first, and if they refuse a URL,
  // `loadsInWebView` isn't called for it.
  onShouldStartLoadWithRequest: ({ url }: { url: string }) =>
    canOpen(url, config.interceptUrls) && loadsInWebView({ url }),
  // `injectedJavaScript` only runs if there is a message listener.
  onMessage: () => {},
  bounces: false,
  overScrollMode: 'never' as const,
  nestedScrollEnabled: true,
  showsHorizontalScrollIndicator: false,
  automaticallyAdjustContentInsets: false,
  contentInsetAdjustmentBehavior: 'never' as const,
  decelerationRate: 'normal' as const,
})

/** A website embedded in a page. */
export function WebViewItem({ config, bindData }: ElementViewProps<WebViewConfig>) {
  const insets = useSafeAreaInsets()
  const window = useWindowDimensions()
  const [progress, setProgress] = useState<number | undefined>(0)
  const { url, isFullScreen, injectedJavaScript, showLoading, showProgressBar, style, webViewStyle } = config
  // Must stay below the hooks: React needs the same hooks in the same order on each render, even
  // while there is no URL.
  if (!url) return null

  // Window height without the status bar and the bottom safe area. It is recalculated when the
  // window changes, for example on rotation.
  const availableHeight =
    window.height - transStatusBarHeight(insets.top) - transSafeBottomHeight(insets.bottom)
  const isNative = Platform.OS !== 'web'
  // Filled once, so that the script gets the same address as the one that is loaded.
  const filledUrl = fillUrl(url, bindData)
  return (
    <View
      style={[
        isFullScreen ? { width: '100%', height: availableHeight } : styles.box,
        style && safeStyle(style),
      ]}
    >
      <AppWebView
        url={filledUrl}
        style={webViewStyle && safeStyle(webViewStyle)}
        hasCover={showLoading !== false}
        onProgress={setProgress}
        nativeProps={{
          ...nativeSettings(config),
          injectedJavaScript: isNative
            ? pageScript(injectedJavaScript, bindData, Platform.OS, filledUrl)
            : undefined,
        }}
      />
      {isNative && showProgressBar !== false ? <ProgressLine share={progress} /> : null}
    </View>
  )
}

/**
 * The minimum height keeps the site visible in a container that gives it no height. The design's
 * `style` comes later in the array and can override these values.
 */
const styles = StyleSheet.create({ box: { flex: 1, minHeight: 200, backgroundColor: '#fff' } })
