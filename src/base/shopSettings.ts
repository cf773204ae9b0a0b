import { isRecord, parseJson, parseFlags, withoutNulls } from './json'

type Fields = Record<string, any>

/** The boolean settings of a shop. */
const switches = [
  'isDeepPage',
  'isEmailReg',
  'isHiddenCurrencySymbol',
  'isAutoFormOneClickFill',
  'hideProxyAliWithdrawal',
] as const
export type ShopSwitches = Partial<Record<(typeof switches)[number], boolean>>

interface ShopRecord extends Fields {
  offiaccountFollowUrl?: string
  offiaccountFollowData?: Fields
}

function fieldsOf(settings: unknown): Fields {
  const fields = typeof settings === 'string' ? parseJson(settings, withoutNulls) : settings
  return isRecord(fields) ? fields : {}
}

function readSettings(text: unknown): Fields {
  const { regForm, ...settings } = fieldsOf(text)
  return {
    ...parseFlags(settings, switches),
    ...(regForm && { regForm: parseFlags(fieldsOf(regForm), ['hiddenSourceSelect']) }),
  }
}

/**
 * Parses the settings of a shop, which the back end sends as JSON inside of JSON. `otherJson` is always a record, empty
 * if the settings are missing or invalid.
 */
export function parseShopSettings<Shop extends ShopRecord>(
  shop: Shop,
): Shop & { offiaccountFollowData: { otherJson: Fields } } {
  const settings = fieldsOf(shop.offiaccountFollowUrl || shop.offiaccountFollowData)
  return { ...shop, offiaccountFollowData: { ...settings, otherJson: readSettings(settings.otherJson) } }
}
