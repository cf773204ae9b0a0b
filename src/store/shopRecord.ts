import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { setShopInfor } from './app'
import { getStore, store } from './store'

let pendingRequest: Promise<boolean> | undefined

async function loadShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop) store.dispatch(setShopInfor(shop))
  return Boolean(shop)
}

/** Loads the shop's record if the start of the app didn't. Returns `false` if there is none. */
export async function ensureShop(): Promise<boolean> {
  if (getStore().app.shopInfor.offiaccountFollowData) return true
  pendingRequest ??= loadShop().finally(() => (pendingRequest = undefined))
  return pendingRequest
}

/** Loads the shop before a request for amounts in its currency. Otherwise they would be shown in yuan. */
export const withShopLoaded = async <Data>(
  request: () => Promise<ApiResponse<Data>>,
): Promise<ApiResponse<Data>> => ((await ensureShop()) ? request() : { success: false })
