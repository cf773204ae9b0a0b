import { StyleSheet, View } from 'react-native'

import { AppDownloadBar } from '@/components/AppDownloadBar'
import { MemberNote } from '@/components/MemberNote'
import { UnloginGuideModal } from '@/components/UnloginGuideModal'
import { baseConfig } from '@/config/branding'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'
import { useShopSettings } from '@/store/useAppState'

import { FloatingButton } from './FloatingButton'
import { PageFailure } from './PageFailure'
import { usePageHost } from './usePageHost'

const { tabbarActiveUrl, pageKeysConfig } = baseConfig

/** The shop's home page. Where it is the only page there is no tab bar below it, and its design is another. */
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
        renderFailure={(retry) => <PageFailure retry={retry} />}
      />
      <MemberNote />
      <UnloginGuideModal posters={settings?.unloginGuidePosters}>
        <FloatingButton />
      </UnloginGuideModal>
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
