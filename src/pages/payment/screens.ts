import type { ScreenMap } from '@/components/screenMap'

export const paymentScreens: ScreenMap = {
  ConsolidationUnPayStep3: () => import('./ConsolidationUnPayStep3'),
}
