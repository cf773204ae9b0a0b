/*
 * Registers the affiliate screens: each name maps to a function that imports its module when
 * called, so listing a screen here doesn't load it. The merged declaration gives some of these
 * names typed route parameters.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

/**
 * Merges into the existing interface instead of replacing it. This works only while the file is a
 * module, which its imports and exports ensure.
 */
declare module '@/base/pagePaths' {
  interface ScreenParams {
    TbDistributionMallOrderList: { index?: string | number } | undefined
    TbDistributionMallSearchPage: { searchText?: string } | undefined
    /**
     * Refers to the other entry, so that both names of the search keep the same parameters.
     */
    TbDistributionMallSearchPage1: ScreenParams['TbDistributionMallSearchPage']
    TbDistributionGoodsDetail: {
      id?: Id
      itemId?: Id
      /** "tb", "jd" or "pdd". */
      type?: string
    }
  }
}

/**
 * Shared by two names each, so that both open the same screen.
 */
const goodsSearch = () => import('./mall/SearchPage')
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
  TbDistributionMallTab: () => import('./mall/MallTabs'),
  DistributionMallCategory: () => import('./mall/MallCategory'),
  TbDistributionMallSearchPage: goodsSearch,
  TbDistributionMallSearchPage1: goodsSearch,
  TbDistributionGoodsDetail: () => import('./mall/GoodsDetail'),
  DistributionMallFindLink: () => import('./mall/FindGoodsLink'),
  DistributionMallFindLinkOAuth: () => import('./mall/TaobaoAuth'),
}
