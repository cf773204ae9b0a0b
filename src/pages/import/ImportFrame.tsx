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
  /** Else the children cover the page. */
  isPageShown: boolean
  /** Above and below the page while it shows. */
  hint?: ReactNode
  note?: ReactNode
  children: ReactNode
}

/** A marketplace's page, where the member signs in; it goes on running behind the list of what it has handed over. */
export function ImportFrame({
  title,
  onLeftClick,
  isPageShown,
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
          {isPageShown ? hint : null}
          <View
            collapsable={false}
            style={isPageShown ? styles.page : styles.pageBehind}
            pointerEvents={isPageShown ? 'auto' : 'none'}
            aria-hidden={!isPageShown}
            importantForAccessibility={isPageShown ? 'auto' : 'no-hide-descendants'}
          >
            <MarketplaceWebView {...page} onProgress={setProgress} />
          </View>
          {isPageShown ? note : children}
          {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
        </View>
      </KeyboardAvoider>
      {isPageShown ? <BottomInset /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  body: { flex: 1, overflow: 'hidden' },
  page: { flex: 1 },
  // It keeps a phone's size, so that it goes on loading orders as it is scrolled.
  pageBehind: { position: 'absolute', top: 0, left: 0, width: tpx(375), height: tpx(599) },
})
