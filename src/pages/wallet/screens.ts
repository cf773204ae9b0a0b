/*
 * Ties the wallet's route names to functions that import their screens, so a screen's code loads
 * when its function is first called. `Recharge` and `Recharge1` share one loader, and the
 * `OfflineRecharge` parameters are merged into the app's `ScreenParams`.
 */
import type { ScreenMap } from '@/components/screenMap'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    OfflineRecharge: { amount?: string } | undefined
  }
}

const recharge = () => import('./Recharge')

export const walletScreens: ScreenMap = {
  Recharge: recharge,
  Recharge1: recharge,
  BalanceRecord: () => import('./BalanceRecord'),
  GoldRecharge: () => import('./gold/GoldRecharge'),
  GoldRechargeList: () => import('./gold/GoldRechargeList'),
  GoldDetailList: () => import('./gold/GoldDetailList'),
  SetBankCard: () => import('./gold/SetBankCard'),
  OfflineRecharge: () => import('./offline/OfflineRecharge'),
  OfflineApplyRecord: () => import('./offline/OfflineApplyRecord'),
  CouponsList: () => import('./CouponsList'),
  PointsIndex: () => import('./PointsIndex'),
}
