import { useState, type ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { KeyboardAvoider } from '@/components/form/KeyboardAvoider'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors } from '@/components/style'
import { MarketplaceWebView, type MarketplaceWebViewProps } from '@/components/webview/MarketplaceWebView'
import { ProgressLine } from '@/components/webview/ProgressLine'

interface ImportFrameProps extends MarketplaceWebViewProps {
  title: string
  onLeftClick: () => void
  /** Whether the marketplace site is visible. If not, `children` cover it. */
  isSiteVisible: boolean
  /** While the marketplace site is visible, `hint` is shown above it and `note` below it. */
  hint?: ReactNode
  note?: ReactNode
  children: ReactNode
}

/** Shows a marketplace site, on which the member signs in. The site keeps running while the children cover it. */
export function ImportFrame({
  title,
  onLeftClick,
  isSiteVisible,
  hint,
  note,
  children,
  ...page
}: ImportFrameProps) {
  const [progress, setProgress] = useState<number | undefined>(0)
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={title} onLeftClick={onLeftClick} />
      <KeyboardAvoider>
        <View style={styles.body}>
          {isSiteVisible ? hint : null}
          <View
            collapsable={false}
            style={isSiteVisible ? styles.page : styles.pageBehind}
            pointerEvents={isSiteVisible ? 'auto' : 'none'}
            aria-hidden={!isSiteVisible}
            importantForAccessibility={isSiteVisible ? 'auto' : 'no-hide-descendants'}
          >
            <MarketplaceWebView {...page} onProgress={setProgress} />
          </View>
          {isSiteVisible ? note : children}
          {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
        </View>
      </KeyboardAvoider>
      {isSiteVisible ? <BottomInset /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  body: { flex: 1, overflow: 'hidden' },
  page: { flex: 1 },
  // The covered site keeps the size of a phone, so that it still loads more orders when a script scrolls it.
  pageBehind: { position: 'absolute', top: 0, left: 0, width: tpx(375), height: tpx(599) },
})
