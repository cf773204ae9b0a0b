import type { ScreenMap } from '@/components/screenMap'

const forecastMultiple = () => import('./forecast/ForecastMultiple')

const packageManage = () => import('./list/PackageManage')

export const parcelsScreens: ScreenMap = {
  PackageList: () => import('./list/PackageList'),
  PackageOrderList: () => import('./list/PackageOrderList'),
  PackageManage: packageManage,
  PackageManage1: packageManage,
  OrderPage: () => import('./list/OrderPage'),
  ForecastMultiple: forecastMultiple,
  ForecastMultiple1: forecastMultiple,
}
