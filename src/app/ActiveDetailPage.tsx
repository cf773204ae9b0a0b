import type { ScreenProps } from '@/components/screenMap'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'

import { PageErrorView } from './PageErrorView'
import { usePageHost } from './usePageHost'

interface ActiveDetailPageProps {
  /** Names the page to its design's links. */
  pageKey?: string
  route: ScreenProps<'ActiveDetailPage'>['route']
}

/** Any page of the shop: articles, campaigns, help. */
export default function ActiveDetailPage({ pageKey = 'activePage', route }: ActiveDetailPageProps) {
  const { bindModelVal, identity } = usePageHost(pageKey)
  return (
    <NativePageRender
      key={identity}
      url={route.params?.url}
      id={route.params?.id}
      hideRenderTabBar={appNativeConfig.hideRenderTabBar}
      bindData={bindModelVal}
      isLowest
      renderFailure={(retry) => <PageErrorView hasBack retry={retry} />}
    />
  )
}
