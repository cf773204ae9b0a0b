import type { ScreenMap } from '@/components/screenMap'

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
