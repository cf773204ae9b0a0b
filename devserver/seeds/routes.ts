import { addNames, addVocabulary } from '../translate'

/**
 * A weight range of a price list, in kilograms. `priceType` 0 is a price per kilogram, 1 a price for the whole range.
 */
interface PriceBand {
  minWeight: number
  maxWeight?: number
  priceType: number
  price: number
}

interface Option {
  code: string
  name: string
  /** Description below the option. */
  note?: string
}

/** A shipping route, or with `productType` 3 or 4 a tax or insurance service. */
export interface ShippingRoute {
  id: number
  productName: string
  countries: string[]
  productType?: number
  cargo?: Option
  freight?: Option
  carrier?: Option
  timeScope?: string
  bands: PriceBand[]
  /** Whether the route only delivers to pickup points. */
  pickup?: boolean
  needsCustomsCode?: boolean
  /** Description of the route in place of the default one. */
  productDesc?: string
}

const general = { code: 'PH', name: '普货' }
const sensitive = { code: 'TH', name: '特货', note: '含电池、液体、粉末的商品' }
const air = { code: 'AIR', name: '空运' }
const sea = { code: 'SEA', name: '海运' }
const blackCat = { code: 'C1', name: '黑猫', note: '送货上门，可预约时段' }
const store = { code: 'CVS', name: '超商取货', note: '单件不超过5公斤' }
const express = { code: 'EXP', name: '国际快递' }

/** A fixed price up to 1 kg, then a price per kilogram, which may be lower from 5 kg on. */
const bands = (first: number, perKg: number, heavy = perKg): PriceBand[] => [
  { minWeight: 0, maxWeight: 1, priceType: 1, price: first },
  { minWeight: 1, maxWeight: 5, priceType: 0, price: perKg },
  { minWeight: 5, priceType: 0, price: heavy },
]

const route = (
  id: number,
  productName: string,
  countries: string[],
  [cargo, freight, carrier]: Option[],
  timeScope: string,
  prices: PriceBand[],
  more: Partial<ShippingRoute> = {},
): ShippingRoute => ({
  id,
  productName,
  countries,
  cargo,
  freight,
  carrier,
  timeScope,
  bands: prices,
  ...more,
})

export const routes = (): ShippingRoute[] => [
  route(77, '台湾空运普货', ['TW'], [general, air, blackCat], '3-5', bands(95, 95, 88)),
  route(78, '台湾海运普货', ['TW'], [general, sea, blackCat], '7-12', bands(60, 45, 39)),
  route(79, '台湾空运特货', ['TW'], [sensitive, air, blackCat], '4-6', bands(130, 125, 118)),
  route(80, '台湾海运特货', ['TW'], [sensitive, sea, blackCat], '9-14', bands(80, 62, 55)),
  route(81, '台湾超商取货', ['TW'], [general, air, store], '4-7', bands(90, 88), {
    pickup: true,
  }),
  route(82, '香港快线', ['HK', 'MO'], [general, air, express], '1-3', bands(70, 55, 48)),
  route(83, '日本空运', ['JP'], [general, air, express], '4-7', bands(190, 165, 150)),
  route(84, '日本特货', ['JP'], [sensitive, air, express], '5-9', bands(240, 210, 195), {
    needsCustomsCode: true,
  }),
  route(85, '马来西亚空运', ['MYW', 'MYE'], [general, air, express], '5-8', bands(150, 120, 110)),
  route(86, '泰国空运', ['TH'], [general, air, express], '4-7', bands(140, 115, 105)),
  { id: 87, productName: '包税服务', countries: ['TW', 'MYW', 'MYE'], productType: 3, bands: [] },
  { id: 88, productName: '保价服务', countries: ['TW', 'HK', 'MO', 'JP'], productType: 4, bands: [] },
]

addNames({
  台湾空运普货: ['Taiwan air, general cargo', '台湾航空便・一般貨物'],
  台湾海运普货: ['Taiwan sea, general cargo', '台湾船便・一般貨物'],
  台湾空运特货: ['Taiwan air, sensitive cargo', '台湾航空便・特殊貨物'],
  台湾海运特货: ['Taiwan sea, sensitive cargo', '台湾船便・特殊貨物'],
  台湾超商取货: ['Taiwan air to a store', '台湾コンビニ受け取り便'],
  香港快线: ['Hong Kong Express', '香港エクスプレス'],
  日本空运: ['Japan air', '日本航空便'],
  日本特货: ['Japan air, sensitive cargo', '日本航空便・特殊貨物'],
  马来西亚空运: ['Malaysia air', 'マレーシア航空便'],
  泰国空运: ['Thailand air', 'タイ航空便'],
})

addVocabulary({
  黑猫: ['Black Cat', '黒猫'],
  超商取货: ['Convenience store pickup', 'コンビニ受け取り'],
  国际快递: ['International courier', '国際宅配便'],
  包税服务: ['Tax service', '税込みサービス'],
  保价服务: ['Insurance', '保険サービス'],
  '含电池、液体、粉末的商品': ['Goods with batteries, liquids or powders', '電池・液体・粉末を含む商品'],
  '送货上门，可预约时段': ['Delivered to the door at a time of your choice', '時間指定でご自宅にお届け'],
  单件不超过5公斤: ['Up to 5 kg a parcel', '1個5kgまで'],
})
