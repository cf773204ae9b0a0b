import { isRecord } from './json'

type Fields = Record<string, any>

interface ShopRecord extends Fields {
  offiaccountFollowUrl?: string
  offiaccountFollowData?: Fields
}

function readRecord(value: unknown): Fields {
  if (typeof value !== 'string') return isRecord(value) ? value : {}
  if (!value) return {}
  try {
    const parsed: unknown = JSON.parse(value)
    return isRecord(parsed) ? parsed : {}
  } catch (error) {
    console.warn('Unreadable shop settings:', String(error))
    return {}
  }
}

/**
 * The back end keeps a shop's settings as JSON text inside JSON text. The copy returned here always has them
 * as a record, empty where the shop has none or where they cannot be read.
 */
export function parseShopSettings<Shop extends ShopRecord>(
  shop: Shop,
): Shop & { offiaccountFollowData: { otherJson: Fields } } {
  const settings = readRecord(shop.offiaccountFollowUrl || shop.offiaccountFollowData)
  return { ...shop, offiaccountFollowData: { ...settings, otherJson: readRecord(settings.otherJson) } }
}
