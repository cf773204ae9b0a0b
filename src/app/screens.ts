/*
 * Merges the screen maps of the page folders with the app's own screens into one map from route
 * name to loader. The app's own entries are functions around `import()`, so the module of such a
 * screen is requested only when its loader is called. The parameters of some of these screens are
 * declared here as well, next to the entries they belong to.
 */
import { kitScreens } from '@/components/kit/kitScreens'
import type { ScreenMap } from '@/components/screenMap'
import { accountScreens } from '@/pages/account/screens'
import { addressScreens } from '@/pages/address/screens'
import { affiliateScreens } from '@/pages/affiliate/screens'
import { consolidationScreens } from '@/pages/consolidation/screens'
import { goodsScreens } from '@/pages/goods/screens'
import { importScreens } from '@/pages/import/screens'
import { orderScreens } from '@/pages/order/screens'
import { parcelsScreens } from '@/pages/parcels/screens'
import { paymentScreens } from '@/pages/payment/screens'
import { purchaseScreens } from '@/pages/purchase/screens'
import { purchase1688Screens } from '@/pages/purchase1688/screens'
import { serviceScreens } from '@/pages/service/screens'
import { waitpayScreens } from '@/pages/waitpay/screens'
import { walletScreens } from '@/pages/wallet/screens'

/**
 * Adds to the existing interface instead of replacing it.
 */
declare module '@/base/pagePaths' {
  interface ScreenParams {
    PreviewImagesScreen: { images: string | string[]; initialIndex?: number | string }
    WebView: { url: string; title?: string }
    /** The page design to show: its name, such as "home", as `url`, or its id. */
    ActiveDetailPage: { url?: string; id?: string }
    ActiveDetailPage1: ScreenParams['ActiveDetailPage']
    Preview: ScreenParams['ActiveDetailPage']
  }
}

/**
 * If two maps share a name, the later one wins without an error at run time, so names must be
 * unique across the folders.
 */
export const screens: ScreenMap = {
  PreviewImagesScreen: () => import('@/components/preview/PreviewImagesScreen'),
  ...accountScreens,
  ...parcelsScreens,
  ...addressScreens,
  ...paymentScreens,
  ...consolidationScreens,
  ...orderScreens,
  ...walletScreens,
  ...goodsScreens,
  ...purchaseScreens,
  ...purchase1688Screens,
  ...importScreens,
  ...waitpayScreens,
  ...affiliateScreens,
  ...serviceScreens,
  ...kitScreens,
  WebView: () => import('./WebviewScreen'),
  // Two routes share this module, so a change to it affects both.
  TbGlobalIndex: () => import('./MallTabs'),
  AlibabaMallIndex: () => import('./MallTabs'),
  ActiveDetailPage: () => import('./ActiveDetailPage'),
  ActiveDetailPage1: () => import('./ActiveDetailPage'),
  Preview: () => import('./PreviewPage'),
}
