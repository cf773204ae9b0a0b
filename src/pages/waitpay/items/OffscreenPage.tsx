import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { MarketplaceWebView, type MarketplaceWebViewProps } from '@/components/webview/MarketplaceWebView'
import { allowsWebUrls } from '@/components/webview/navigationFilter'

interface OffscreenPageProps extends MarketplaceWebViewProps {
  userAgent?: string
  /** Called if the marketplace site fails to load. The site may still post the item later. */
  onFail: () => void
}

/** An invisible web view whose content is only read. It has the size of a phone, for the mobile layout. */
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
      nativeProps={{
        userAgent,
        onShouldStartLoadWithRequest: allowsWebUrls,
        onError: ({ nativeEvent }) => {
          // Android: this error means that the site tried to open its own app. The site itself stays loaded.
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
