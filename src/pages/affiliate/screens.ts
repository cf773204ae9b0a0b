import type { ScreenMap } from '@/components/screenMap'

const invite = () => import('./people/Invite')

export const affiliateScreens: ScreenMap = {
  IncomeIndex: () => import('./income/IncomeIndex'),
  IncomeHistory: () => import('./income/IncomeHistory'),
  TbDistributionMallOrderList: () => import('./income/OrderList'),
  TbDistributionMallFansIndex: () => import('./people/FansIndex'),
  TbDistributionInviteShare: () => import('./people/InviteShare'),
  ProxyInvite: invite,
  ProxyInvite1: invite,
  ProxyCenter: () => import('./people/ProxyCenter'),
  ProxyWithdrawal: () => import('./people/ProxyWithdrawal'),
  ProxyWithdrawalApplyRecord: () => import('./people/ProxyWithdrawalApplyRecord'),
}
