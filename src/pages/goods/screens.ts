import type { ScreenMap } from '@/components/screenMap'

export const goodsScreens: ScreenMap = {
  SearchPage: () => import('./SearchPage'),
  GoodsShop: () => import('./GoodsShop'),
  FavoritedList: () => import('./FavoritedList'),
  FootPrint: () => import('./FootPrint'),
  FindTbGlobalDetail: () => import('./FindTbGlobalDetail'),
  TbGlobalGoodsDetail: () => import('./detail/TbGoodsDetail'),
}
