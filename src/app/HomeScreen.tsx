import { StyleSheet, View } from 'react-native'

import { AppDownloadBar } from '@/components/AppDownloadBar'
import { MemberRetryBanner } from '@/components/MemberRetryBanner'
import { UnloginGuideModal } from '@/components/UnloginGuideModal'
import { baseConfig } from '@/config/branding'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'
import { useShopSettings } from '@/store/hooks'

import { FloatingButton } from './FloatingButton'
import { PageErrorView } from './PageErrorView'
import { usePageHost } from './usePageHost'

const { tabbarActiveUrl, pageKeysConfig } = baseConfig

/** The home screen. `deepPage` is the page design of shops without a tab bar. */
export function HomeScreen({ page = 'index' }: { page?: 'index' | 'deepPage' }) {
  const { bindModelVal, identity } = usePageHost(pageKeysConfig[page])
  const settings = useShopSettings()
  return (
    <View style={styles.page}>
      {page === 'index' ? <AppDownloadBar /> : null}
      <NativePageRender
        key={identity}
        url={tabbarActiveUrl[page]}
        isSaveCache
        hideRenderTabBar={appNativeConfig.hideRenderTabBar}
        bindData={bindModelVal}
        isLowest={page === 'deepPage'}
        renderFailure={(retry) => <PageErrorView retry={retry} />}
      />
      <MemberRetryBanner isLowest={page === 'deepPage'} />
      <UnloginGuideModal posters={settings?.unloginGuidePosters}>
        <FloatingButton />
      </UnloginGuideModal>
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
