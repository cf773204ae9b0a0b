import type { ScreenMap } from '@/components/screenMap'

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
