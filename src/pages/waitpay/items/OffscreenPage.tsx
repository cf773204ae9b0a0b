import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { MarketplaceWebView, type MarketplaceWebViewProps } from '@/components/webview/MarketplaceWebView'
import { allowsWebOnly } from '@/components/webview/navigationFilter'

interface OffscreenPageProps extends MarketplaceWebViewProps {
  userAgent?: string
  /** The page did not load. It may still come to show what is read from it. */
  onFail: () => void
}

/** A page that is only read. It has the size of a phone's, so that it lays itself out as on one. */
export const OffscreenPage = ({ userAgent, onFail, ...page }: OffscreenPageProps) => (
  <View
    style={styles.box}
    pointerEvents="none"
    aria-hidden
    accessibilityElementsHidden
    importantForAccessibility="no-hide-descendants"
  >
    <MarketplaceWebView
      hasCover={false}
      {...page}
      phone={{
        userAgent,
        onShouldStartLoadWithRequest: allowsWebOnly,
        onError: ({ nativeEvent }) => {
          // The page tried to open its own app, and stays.
          if (!nativeEvent.description.includes('ERR_UNKNOWN_URL_SCHEME')) onFail()
        },
      }}
    />
  </View>
)

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    top: -10_000,
    left: -10_000,
    width: tpx(375),
    height: tpx(667),
    opacity: 0,
  },
})
