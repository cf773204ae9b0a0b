import type { ScreenProps } from '@/components/screenMap'
import { appNativeConfig } from '@/config/site'
import { NativePageRender } from '@/lowcode/NativePageRender'

import { PageErrorView } from './PageErrorView'
import { usePageHost } from './usePageHost'

interface ActiveDetailPageProps {
  /** Key by which links in the page design call methods of this screen. */
  pageKey?: string
  route: ScreenProps<'ActiveDetailPage'>['route']
}

/** Shows a page design of the shop, such as an article, a campaign or help. */
export default function ActiveDetailPage({ pageKey = 'activePage', route }: ActiveDetailPageProps) {
  const { bindModelVal, identity } = usePageHost(pageKey)
  const { url, id } = route.params ?? {}
  return (
    <NativePageRender
      key={identity}
      url={url}
      id={id}
      hideRenderTabBar={appNativeConfig.hideRenderTabBar}
      bindData={bindModelVal}
      isLowest
      renderFailure={(retry) => <PageErrorView hasBack retry={url || id ? retry : undefined} />}
    />
  )
}
