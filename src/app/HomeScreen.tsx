import { StyleSheet, View } from 'react-native'

import { baseConfig } from '@/config/branding'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'

import { FloatingButton } from './FloatingButton'
import { usePageHost } from './usePageHost'

const { tabbarActiveUrl, pageKeysConfig } = baseConfig

/** The shop's home page. Where it is the only page there is no tab bar below it, and its design is another. */
export function HomeScreen({ page = 'index' }: { page?: 'index' | 'deepPage' }) {
  const { bindModelVal, identity } = usePageHost(pageKeysConfig[page])
  return (
    <View style={styles.page}>
      <FloatingButton />
      <NativePageRender
        key={identity}
        url={tabbarActiveUrl[page]}
        isSaveCache
        hideRenderTabBar={appNativeConfig.hideRenderTabBar}
        bindData={bindModelVal}
      />
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
