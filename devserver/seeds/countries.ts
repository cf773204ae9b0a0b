/*
 * Expands a compact table of rows into the list of destinations with their customs rules. While
 * the module loads, it first registers translations for the country names, the currency names and
 * the hint on naming goods, then builds the list from the same rows. Importing it therefore also
 * changes the shared vocabulary.
 */
import { addVocabulary } from '../translate'

/** A destination and its rules for the customs declaration. */
export interface Country {
  id: number
  code: string
  /** Name in the address library. */
  country: string
  aliasName: string
  currencyCode: string
  currencyName: string
  usePostCodeFlag: number
  userIdentifyFlag: number
  /** `declarationVisibleConfig` is a record here, but a JSON string in responses. */
  rules: Record<string, any>
}

/**
 * Defaults for all countries. The spread below copies only the top level, so the countries share
 * one declarationVisibleConfig object, and changing it in place would affect them all.
 */
const rules = {
  declarationItemName_MaxLength: 100,
  declarationItemQt_MinLength: 1,
  declarationItemQt_MaxLength: 999,
  declarationItemPrice_MinLength: 1,
  declarationItemPrice_MaxLength: 20000,
  declarationItemName_Illustrate: '请填写具体品名，例如“棉质T恤”，不要只写“衣服”。',
  declarationItemNameEn_ActiveFlag: false,
  declarationVisibleConfig: { declarationItemTotalPrice: false, declarationTelephone: false },
}

// Countries in the order of the shop's list: code, name, everyday name, English and Japanese name, currency code,
// currency name.
const rows: [string, string, string, string, string, string, string][] = [
  ['TH', '泰国', '泰国', 'Thailand', 'タイ', 'THB', '泰铢'],
  ['JP', '日本', '日本', 'Japan', '日本', 'JPY', '日元'],
  ['TW', '中國臺灣', '台湾', 'Taiwan', '台湾', 'TWD', '新台币'],
  ['HK', '中国香港', '香港', 'Hong Kong', '香港', 'HKD', '港币'],
  ['MO', '中国澳门', '澳门', 'Macau', 'マカオ', 'MOP', '澳门元'],
  ['MYW', '马来西亚西马', '马来西亚西马', 'West Malaysia', '西マレーシア', 'MYR', '令吉'],
  ['MYE', '马来西亚东马', '马来西亚东马', 'East Malaysia', '東マレーシア', 'MYR', '令吉'],
  ['ID', '印度尼西亚', '印度尼西亚', 'Indonesia', 'インドネシア', 'IDR', '印尼盾'],
  ['PH', '菲律宾', '菲律宾', 'Philippines', 'フィリピン', 'PHP', '菲律宾比索'],
  ['CN', '中国', '中国', 'China', '中国', 'CNY', '人民币'],
]

// Both the official and the everyday name get an entry, as either can be shown. Where they are
// equal, the two keys merge into one.
for (const [, country, aliasName, english, japanese] of rows) {
  addVocabulary({ [country]: [english, japanese], [aliasName]: [english, japanese] })
}
addVocabulary({
  泰铢: ['Baht', 'バーツ'],
  日元: ['Yen', '円'],
  新台币: ['New Taiwan dollar', '台湾ドル'],
  港币: ['Hong Kong dollar', '香港ドル'],
  澳门元: ['Pataca', 'パタカ'],
  令吉: ['Ringgit', 'リンギット'],
  印尼盾: ['Rupiah', 'ルピア'],
  菲律宾比索: ['Philippine peso', 'フィリピン・ペソ'],
  人民币: ['Yuan', '人民元'],
  [rules.declarationItemName_Illustrate]: [
    'Name the goods exactly, “cotton T-shirt” rather than “clothes”.',
    '「服」ではなく「綿のTシャツ」のように、具体的な品名を入力してください。',
  ],
})

/**
 * Ids follow the row order, from 1 for TH to 10 for CN, so a row inserted in the middle shifts the
 * ids after it. Only TW has the identity flag and a default freight type.
 */
export const countries: Country[] = rows.map(
  ([code, country, aliasName, , , currencyCode, currencyName], index) => ({
    id: index + 1,
    code,
    country,
    aliasName,
    currencyCode,
    currencyName,
    usePostCodeFlag: ['HK', 'MO'].includes(code) ? 0 : 1,
    userIdentifyFlag: code === 'TW' ? 1 : 0,
    rules: {
      ...rules,
      declarationCurrencyCode: currencyCode,
      ...(code === 'TW' && { freightType_Default: 'AIR' }),
    },
  }),
)
