import { isRecord, parseJson, parseFlags } from './json'

type Fields = Record<string, any>

/** The settings that a shop switches on. */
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
  const fields = typeof settings === 'string' ? parseJson(settings) : settings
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
 * The back end keeps a shop's settings as JSON text inside JSON text. The copy returned here always has them
 * as a record, empty where the shop has none or where they cannot be read.
 */
export function parseShopSettings<Shop extends ShopRecord>(
  shop: Shop,
): Shop & { offiaccountFollowData: { otherJson: Fields } } {
  const settings = fieldsOf(shop.offiaccountFollowUrl || shop.offiaccountFollowData)
  return { ...shop, offiaccountFollowData: { ...settings, otherJson: readSettings(settings.otherJson) } }
}
