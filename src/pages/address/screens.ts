import type { ScreenMap } from '@/components/screenMap'

export const addressScreens: ScreenMap = {
  AddressList: () => import('./AddressListComp'),
  EditAddress: () => import('./EditAddress'),
  CourierPickupPointList: () => import('./CourierPickupPointList'),
}
