import type { ScreenMap } from '@/components/screenMap'

export const consolidationScreens: ScreenMap = {
  Calculation: () => import('./quotes/Calculation'),
  ServiceProductDetail: () => import('./quotes/ServiceProductDetail'),
  CheckSendPackageNew: () => import('./sendability/CheckSendPackageNew'),
  GoodsSelectNew: () => import('./sendability/GoodsSelectNew'),
  ResultNew: () => import('./sendability/ResultNew'),
}
