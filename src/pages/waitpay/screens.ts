import type { ScreenMap } from '@/components/screenMap'

export const waitpayScreens: ScreenMap = {
  ManualWaitPaySubmit: () => import('./form/ManualWaitPaySubmit'),
  XfishWaitPaySubmit: () => import('./form/XfishWaitPaySubmit'),
  AllPlatformOrderList: () => import('./orders/AllPlatformOrderList'),
  CrawlXhsProductWebview: () => import('./items/CrawlXhsProductWebview'),
  CrawlGoofishProductWebview: () => import('./items/CrawlGoofishProductWebview'),
}
