import { MemberRetryBanner } from '@/components/MemberRetryBanner'
import { baseConfig } from '@/config/branding'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'
import { getMallApiUrlByShopConfig } from '@/services/mallRequest'
import { getStore } from '@/store/store'

import { PageErrorView } from './PageErrorView'
import { usePageHost } from './usePageHost'

export function ProfileScreen() {
  const { bindModelVal, identity } = usePageHost(baseConfig.pageKeysConfig.user, (page) => {
    const { user, app } = getStore()
    if (!user.id) return
    page.getQebUserDataInfo()
    if (!getMallApiUrlByShopConfig(app.shopInfor)) return
    page.getMallUserDataInfo()
    page.getMallUserOtherDataInfo()
  })
  return (
    <>
      <NativePageRender
        key={identity}
        url={baseConfig.tabbarActiveUrl.user}
        isSaveCache
        hideRenderTabBar={appNativeConfig.hideRenderTabBar}
        bindData={bindModelVal}
        renderFailure={(retry) => <PageErrorView retry={retry} />}
      />
      <MemberRetryBanner />
    </>
  )
}
