import type { ScreenMap } from '@/components/screenMap'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    ThirdPartyImportOrderSubmit: { orderPlatform: number | string }
    CrawlTaobaoWebView: { url: string; title?: string }
  }
}

export const importScreens: ScreenMap = {
  ThirdPartyImportOrderSubmit: () => import('./ThirdPartyImportOrderSubmit'),
  TaobaoOrderInputPage: () => import('./TaobaoOrderInputPage'),
  OrderInputTaobaoPage: () => import('./OrderInputTaobaoPage'),
  CrawlTaobaoWebView: () => import('./CrawlTaobaoWebView'),
  CrawlPddOrderWebview: () => import('./PddOrderWebviewScreen'),
  Crawl1688OrderWebview: () => import('./W1688OrderWebviewScreen'),
  CrawlJdOrderWebview: () => import('./WJDOrderWebviewScreen'),
  CrawlJdOrderDetailWebview: () => import('./CrawlJdOrderDetailWebviewScreen'),
  JdOrderDetailTestPage: () => import('./JdOrderDetailTestPage'),
}
