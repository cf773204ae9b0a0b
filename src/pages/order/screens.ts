/*
 * Registers the order screens: the module augmentation adds their route parameters to the shared
 * ScreenParams type, and the map ties each screen name to a function that imports its module when
 * called. A name must match in both places for its parameters to be typed.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    ParcelOrderDetail: { id?: Id; backindex?: boolean }
    ParcelOrderLine: { orderCode?: string }
    ParcelDetail: {
      id: Id
      memberPackageNo?: string
      companyCode?: string
      firstWaybillNo?: string
      warehouseCode?: string
    }
    DeclarationEditItemForm: { id: Id; memberPackageNo?: string }
    /** Comma-separated waybill numbers. */
    TailWaybillNoListLog: { expressNoList: string }
  }
}

/**
 * Two route names share this loader, so both open the same screen.
 */
const warehouseList = () => import('./warehouses/WarehouseList')

export const orderScreens: ScreenMap = {
  ParcelOrderDetail: () => import('./ParcelOrderDetail'),
  ParcelOrderLine: () => import('./ParcelOrderLine'),
  ParcelDetail: () => import('./parcel/ParcelDetail'),
  DeclarationEditItemForm: () => import('./parcel/DeclarationEditItemForm'),
  TailWaybillNoListLog: () => import('./tracking/TailWaybillNoListLog'),
  FindTrajectory: () => import('./tracking/FindTrajectory'),
  WarehouseList: warehouseList,
  WarehouseList1: warehouseList,
}
