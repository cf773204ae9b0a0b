import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    EditAddress: {
      /** Id of the address to edit. */
      id?: Id
      /** Whether to open an empty form. By default, the form shows the address stored by `storeAddressDraft`. */
      add?: boolean | string
      /** "1" for a self-pickup address. */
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
