/*
 * Maps route names to dynamic imports, so the module of a screen is requested only when its loader
 * is called, and adds the route parameters of two screens to the app-wide `ScreenParams` by
 * declaration merging.
 */
import type { ScreenMap } from '@/components/screenMap'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    PackageList: { currentStatus?: string } | undefined
    /** `screen` is the tab to open. */
    PackageManage: { screen?: string } | undefined
  }
}

/**
 * Shared by two route names, which therefore open the same module.
 */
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
