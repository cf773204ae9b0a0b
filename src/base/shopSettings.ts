import { isRecord, readJson } from './json'

type Fields = Record<string, any>

interface ShopRecord extends Fields {
  offiaccountFollowUrl?: string
  offiaccountFollowData?: Fields
}

function fieldsOf(settings: unknown): Fields {
  const fields = typeof settings === 'string' ? readJson(settings) : settings
  return isRecord(fields) ? fields : {}
}

/**
 * The back end keeps a shop's settings as JSON text inside JSON text. The copy returned here always has them
 * as a record, empty where the shop has none or where they cannot be read.
 */
export function parseShopSettings<Shop extends ShopRecord>(
  shop: Shop,
): Shop & { offiaccountFollowData: { otherJson: Fields } } {
  const settings = fieldsOf(shop.offiaccountFollowUrl || shop.offiaccountFollowData)
  return { ...shop, offiaccountFollowData: { ...settings, otherJson: fieldsOf(settings.otherJson) } }
}
