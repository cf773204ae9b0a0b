import { getShopId, setShopId } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { getStore } from '@/store/store'

/** Returns the shop's id. Right after the start of the app, only the shop's record may contain it. */
export const currentShopId = () => getShopId() || String(getStore().app.shopInfor.id ?? '')

/**
 * Loads the shop's id if the settings of the build don't contain it. Returns `false` if the back end knows no shop
 * either.
 */
export async function findShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop?.id) setShopId(shop.id, shop)
  return Boolean(shop?.id)
}
