import { getShopId, setShopId } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { getStore } from '@/store/store'

/** The shop in force; a client that has just started may know it from its record only. */
export const currentShopId = () => getShopId() || String(getStore().app.shopInfor.id ?? '')

/** A build without a shop of its own learns its shop here; false when the back end names none. */
export async function findShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop?.id) setShopId(shop.id, shop)
  return Boolean(shop?.id)
}
