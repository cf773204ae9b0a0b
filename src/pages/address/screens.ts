import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    EditAddress: {
      /** The address that is edited. */
      id?: Id
      /** A new address. Without it the one that was handed over last is edited. */
      add?: boolean | string
      /** "1": a self-pickup address. */
      current?: string
      addPickSite?: boolean | string
      hiddenHeader?: boolean | string
    }
    CourierPickupPointList: { country?: string } | undefined
  }
}

export const addressScreens: ScreenMap = {
  AddressList: () => import('./AddressListComp'),
  EditAddress: () => import('./EditAddress'),
  CourierPickupPointList: () => import('./CourierPickupPointList'),
}
