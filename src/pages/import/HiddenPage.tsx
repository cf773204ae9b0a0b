import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { colors } from '@/components/style'
import { MarketplaceWebView, type MarketplaceWebViewProps } from '@/components/webview/MarketplaceWebView'

/**
 * A second web view of a marketplace site, one point high. It loads single orders, so that the main web view can stay
 * on the order list.
 */
export const HiddenPage = (page: MarketplaceWebViewProps) => (
  <View style={styles.box} pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
    <MarketplaceWebView hasCover={false} {...page} />
  </View>
)

const styles = StyleSheet.create({
  box: { width: tpx(375), height: 1, overflow: 'hidden', backgroundColor: colors.surface },
})
