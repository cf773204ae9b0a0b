import type { ScreenMap } from '@/components/screenMap'

const forecastMultiple = () => import('./ForecastMultiple')

export const parcelsScreens: ScreenMap = {
  PackageList: () => import('./PackageList'),
  OrderPage: () => import('./OrderPage'),
  ForecastMultiple: forecastMultiple,
  ForecastMultiple1: forecastMultiple,
}
