import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { setShopInfor } from './app'
import { getStore, store } from './store'

let asking: Promise<boolean> | undefined

async function askForShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop) store.dispatch(setShopInfor(shop))
  return Boolean(shop)
}

/** Loads the shop's record if the start of the app didn't. Returns `false` if there is none. */
export async function ensureShop(): Promise<boolean> {
  if (getStore().app.shopInfor.offiaccountFollowData) return true
  asking ??= askForShop().finally(() => (asking = undefined))
  return asking
}

/** Loads the shop before a request for amounts in its currency. Otherwise they would be shown in yuan. */
export const withShopLoaded = async <Data>(
  ask: () => Promise<ApiResponse<Data>>,
): Promise<ApiResponse<Data>> => ((await ensureShop()) ? ask() : { success: false })
