/*
 * Feeds JSON that contains `null` fields and `null` list entries to eight parsers and compares
 * what is left. Each row of the table holds a title, a parser, a value and the expected result,
 * and one shared test body serializes the value, so that every parser starts from text. Parsers
 * that take a record get a small wrapper, which puts the text into the right field. The last two
 * rows hold the exceptions, in which a `null` must leave a trace.
 */
import { parseShopSettings } from '@/base/shopSettings'
import { parsePageDesign } from '@/lowcode/customerLayoutCache'
import { parseFreightFees, parseOverAmounts } from '@/pages/consolidation/fees/feeDetails'
import { parseDeclarationRules } from '@/pages/consolidation/form/declarationRules'
import { priceRows } from '@/pages/consolidation/quotes/priceRules'
import { parseOtherConfig } from '@/pages/payment/payMethods'
import { parseDestination } from '@/pages/purchase/orders/destination'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))

/**
 * The JSON goes in as a string field and comes out parsed under another name. In its row,
 * `otherJson` is JSON inside JSON, so `null` must disappear at both levels.
 */
const settingsOf = (text: string) => parseShopSettings({ offiaccountFollowUrl: text }).offiaccountFollowData

// Only `null` may go: `0` and `''` stay, as in `volume: 0` and `notes: ''`. In the price rule, the
// missing `minWeight` counts as 0, which gives "[0-1kg)".
test.each<[string, (text: string) => unknown, unknown, unknown]>([
  [
    'shop settings',
    settingsOf,
    { otherJson: JSON.stringify({ regForm: null, clientConfigs: [null, { url: null, createTime: 2e12 }] }) },
    { otherJson: { clientConfigs: [{ createTime: 2e12 }] } },
  ],
  [
    'settings of a payment method',
    (otherConfigJson) => parseOtherConfig({ payType: '400', otherConfigJson }),
    { paymentInfo: { bankDetails: null, notes: '' } },
    { paymentInfo: { notes: '' } },
  ],
  [
    'freight fees',
    parseFreightFees,
    [null, { payNo: null, memberPackageList: [null, { volume: 0 }] }],
    [{ memberPackageList: [{ volume: 0 }] }],
  ],
  [
    'surcharges',
    parseOverAmounts,
    { detailList: [null, { productName: null, packageItemList: [null] }] },
    [{ packageItemList: [] }],
  ],
  [
    'price rules',
    (text) => priceRows(text, 'NT$'),
    [null, { minWeight: null, maxWeight: 1, childRule: [null] }],
    [{ interval: '[0-1kg)', price: '' }],
  ],
  [
    'the address of a purchase order',
    (logisticsAddress) => parseDestination({ logisticsAddress }),
    { name: null, address: 'Taipei' },
    { address: 'Taipei' },
  ],
  // Fields of the declaration are visible if they are missing, but hidden if they are `null`.
  [
    'declaration rules, except from those for visible fields',
    parseDeclarationRules,
    { carrier_Default: null, declarationVisibleConfig: '{"declarationName": null}' },
    {
      declarationVisibleConfig: { declarationName: undefined },
      declarationItemName_ActiveFlag: undefined,
      declarationItemNameEn_ActiveFlag: undefined,
      disabledAutoSelectedProduct: false,
    },
  ],
  // Tabs refer to the other pages by index.
  [
    'page designs, except from their list of pages',
    parsePageDesign,
    [
      { langJson: null, elements: [] },
      null,
      { elements: [{ type: 'iconItem', config: { iconSize: null } }] },
    ],
    [
      { info: {}, elements: [] },
      { info: {}, elements: [] },
      { info: {}, elements: [{ type: 'iconItem', config: {}, orgIdx: 0 }] },
    ],
  ],
])('null is removed from %s', (_, parse, value, expected) => {
  // Unlike `toEqual`, the strict comparison tells a key with the value `undefined` from a missing
  // key, which the row of the declaration rules depends on.
  expect(parse(JSON.stringify(value))).toStrictEqual(expected)
})
