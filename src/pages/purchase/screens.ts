import type { ScreenMap } from '@/components/screenMap'

export const purchaseScreens: ScreenMap = {
  CartList: () => import('./CartScreen'),
  ConfirmationTbGlobalOrder: () => import('./ConfirmOrder'),
  TbGlobalPaySuccessOrderResult: () => import('./PayResult'),
}
