/*
 * Maps the screen names of this folder to functions that import each component when called, and
 * merges the route parameters of three of them into the shared `ScreenParams` type, so that
 * navigation calls are type-checked.
 */
import type { ScreenMap } from '@/components/screenMap'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    ManualWaitPaySubmit: { orderSource?: string; itemLink?: string } | undefined
    XfishWaitPaySubmit: ScreenParams['ManualWaitPaySubmit']
    AllPlatformOrderList: { platformType?: string } | undefined
  }
}

export const waitpayScreens: ScreenMap = {
  ManualWaitPaySubmit: () => import('./form/ManualWaitPaySubmit'),
  XfishWaitPaySubmit: () => import('./form/XfishWaitPaySubmit'),
  AllPlatformOrderList: () => import('./orders/AllPlatformOrderList'),
  CrawlXhsProductWebview: () => import('./items/CrawlXhsProductWebview'),
  CrawlGoofishProductWebview: () => import('./items/CrawlGoofishProductWebview'),
}
