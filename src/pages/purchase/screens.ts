import type { ScreenMap } from '@/components/screenMap'

export const purchaseScreens: ScreenMap = {
  ConfirmationTbGlobalOrder: () => import('./ConfirmOrder'),
  TbGlobalPaySuccessOrderResult: () => import('./PayResult'),
}
