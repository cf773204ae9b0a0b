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

/** Asks for the shop's record where the start of the client has not brought it; false when it does not come either. */
export async function ensureShop(): Promise<boolean> {
  if (getStore().app.shopInfor.offiaccountFollowData) return true
  asking ??= askForShop().finally(() => (asking = undefined))
  return asking
}

/** Asks for what is shown or paid in the shop's currency once that is known: else its amounts would pass for yuan. */
export const withShopLoaded = async <Data>(
  ask: () => Promise<ApiResponse<Data>>,
): Promise<ApiResponse<Data>> => ((await ensureShop()) ? ask() : { success: false })
