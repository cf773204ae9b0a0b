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

/** Loads the shop's record if it failed to load at the start of the app. Returns `false` if there is no record. */
export async function ensureShop(): Promise<boolean> {
  if (getStore().app.shopInfor.offiaccountFollowData) return true
  pendingRequest ??= loadShop().finally(() => (pendingRequest = undefined))
  return pendingRequest
}

/**
 * Loads the shop's record before a request for amounts: without the shop's currency, amounts would be shown in yuan.
 */
export const withShopLoaded = async <Data>(
  request: () => Promise<ApiResponse<Data>>,
): Promise<ApiResponse<Data>> => ((await ensureShop()) ? request() : { success: false })
