import type { ScreenMap } from '@/components/screenMap'

export const consolidationScreens: ScreenMap = {
  InitiationOfConsolidationStep1: () => import('./ConsolidationStep1'),
  ConsolidationStep3: () => import('./ConsolidationStep3'),
  Calculation: () => import('./quotes/Calculation'),
  ServiceProductDetail: () => import('./quotes/ServiceProductDetail'),
  CheckSendPackageNew: () => import('./sendability/CheckSendPackageNew'),
  GoodsSelectNew: () => import('./sendability/GoodsSelectNew'),
  ResultNew: () => import('./sendability/ResultNew'),
}
