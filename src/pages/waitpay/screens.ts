import type { ScreenMap } from '@/components/screenMap'

export const waitpayScreens: ScreenMap = {
  ManualWaitPaySubmit: () => import('./form/ManualWaitPaySubmit'),
  XfishWaitPaySubmit: () => import('./form/XfishWaitPaySubmit'),
  CrawlXhsProductWebview: () => import('./items/CrawlXhsProductWebview'),
  CrawlGoofishProductWebview: () => import('./items/CrawlGoofishProductWebview'),
}
