import type { ScreenMap } from '@/components/screenMap'

const forecastMultiple = () => import('./ForecastMultiple')

const packageManage = () => import('./PackageManage')

export const parcelsScreens: ScreenMap = {
  PackageList: () => import('./PackageList'),
  PackageOrderList: () => import('./PackageOrderList'),
  PackageManage: packageManage,
  PackageManage1: packageManage,
  OrderPage: () => import('./OrderPage'),
  ForecastMultiple: forecastMultiple,
  ForecastMultiple1: forecastMultiple,
}
