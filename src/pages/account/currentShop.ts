import { getShopId, setShopId } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { getStore } from '@/store/store'

/** Id of the shop. Right after the start it may only be in the shop's record. */
export const currentShopId = () => getShopId() || String(getStore().app.shopInfor.id ?? '')

/** Finds the shop of a build that has none in its settings. Returns `false` if the back end knows none. */
export async function findShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop?.id) setShopId(shop.id, shop)
  return Boolean(shop?.id)
}
