/*
 * Registers the consolidation screens by name and declares the parameters that some of them take.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

/**
 * Merges these entries into the shared ScreenParams interface, so the types add up across modules.
 */
declare module '@/base/pagePaths' {
  interface ScreenParams {
    InitiationOfConsolidationStep1: { picked: string }
    ConsolidationStep3: {
      orderId?: Id
      /** Set if the screen was opened to pay an existing order, not right after the order was created. */
      directPayments?: boolean | string
    }
    ServiceProductDetail: { id: Id }
    GoodsSelectNew: { siteNameKeyword: string; siteNameLabel: string; keyword: string }
    ResultNew: { siteNameKeyword?: string; siteNameLabel?: string }
  }
}

/**
 * Each screen's module is imported only when its function is called. The keys are the names passed
 * to navigate(), so renaming one means changing its callers too.
 */
export const consolidationScreens: ScreenMap = {
  InitiationOfConsolidationStep1: () => import('./ConsolidationStep1'),
  ConsolidationStep3: () => import('./ConsolidationStep3'),
  Calculation: () => import('./quotes/Calculation'),
  ServiceProductDetail: () => import('./quotes/ServiceProductDetail'),
  CheckSendPackageNew: () => import('./sendability/CheckSendPackageNew'),
  GoodsSelectNew: () => import('./sendability/GoodsSelectNew'),
  ResultNew: () => import('./sendability/ResultNew'),
}
