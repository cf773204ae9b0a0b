import type { ScreenMap } from '@/components/screenMap'

export const orderScreens: ScreenMap = {
  ParcelOrderDetail: () => import('./ParcelOrderDetail'),
  ParcelOrderLine: () => import('./ParcelOrderLine'),
}
