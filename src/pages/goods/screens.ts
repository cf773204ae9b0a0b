/*
 * Declares the parameters of goods screens for typed navigation, and maps screen names to
 * functions that import their modules. A module is loaded only when its function is called.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    /**
     * The `undefined` member allows this screen to be opened without parameters.
     */
    SearchPage:
      | {
          searchText?: string
          /** Whether the screen opens the photo picker at once. In URLs, a string. */
          searchImage?: boolean | string
        }
      | undefined
    GoodsShop: { shopId?: Id; shopName?: string; shopAvatar?: string }
    TbGlobalGoodsDetail: { id?: Id; itemId?: Id; tbGlobal?: boolean }
  }
}

export const goodsScreens: ScreenMap = {
  SearchPage: () => import('./SearchPage'),
  GoodsShop: () => import('./GoodsShop'),
  FavoritedList: () => import('./FavoritedList'),
  FootPrint: () => import('./FootPrint'),
  FindTbGlobalDetail: () => import('./FindTbGlobalDetail'),
  TbGlobalGoodsDetail: () => import('./detail/TbGoodsDetail'),
}
