import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { colors } from '@/components/style'
import { MarketplaceWebView, type MarketplaceWebViewProps } from '@/components/webview/MarketplaceWebView'

/** A second page of a marketplace, one point high: it is read for single orders while the first one keeps the list. */
export const HiddenPage = (page: MarketplaceWebViewProps) => (
  <View style={styles.box} pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
    <MarketplaceWebView hasCover={false} {...page} />
  </View>
)

const styles = StyleSheet.create({
  box: { width: tpx(375), height: 1, overflow: 'hidden', backgroundColor: colors.surface },
})
