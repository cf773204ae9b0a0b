/*
 * Builds the sample parcels of member 501 and registers the translations of the goods, couriers
 * and notes that they use. `parcels` lists them through three builders: `forecast` and `sent` both
 * hand over to `arrived`, which works out status and times from a parcel's age in days and lets
 * the caller's own fields win. Each call makes new objects and works out the dates again, while
 * the translations are added once, when the module loads. The purchase orders in purchases.ts
 * refer to these parcels by id, so the ids have to stay in step.
 */
import dayjs from 'dayjs'

import { daysAgo } from '../dates'
import type { Parcel } from '../features/parcels'
import { addVocabulary } from '../translate'

// Names of goods with their translations: English, Japanese.
const goods: Record<string, [string, string]> = {
  蓝牙耳机: ['Bluetooth earphones', 'Bluetoothイヤホン'],
  手机壳: ['Phone case', 'スマホケース'],
  棉质T恤: ['Cotton T-shirt', '綿Tシャツ'],
  针织开衫: ['Knitted cardigan', 'ニットカーディガン'],
  帆布鞋: ['Canvas shoes', 'キャンバスシューズ'],
  保温杯: ['Thermos cup', '保温ボトル'],
  机械键盘: ['Mechanical keyboard', 'メカニカルキーボード'],
  桌面收纳盒: ['Desk organiser', '卓上収納ボックス'],
  '儿童雨衣,蓝色': ['Children’s raincoat, blue', '子供用レインコート、青'],
  儿童雨衣: ['Children’s raincoat', '子供用レインコート'],
  蓝色: ['blue', '青'],
  雨鞋: ['Rain boots', 'レインブーツ'],
  折叠伞: ['Folding umbrella', '折りたたみ傘'],
  台灯: ['Desk lamp', 'デスクライト'],
  露营折叠椅: ['Folding camping chair', 'キャンプ用折りたたみ椅子'],
  茶具套装: ['Tea set', '茶器セット'],
  毛绒玩具: ['Plush toy', 'ぬいぐるみ'],
  运动水壶: ['Sports bottle', 'スポーツボトル'],
  瑜伽垫: ['Yoga mat', 'ヨガマット'],
  可调节哑铃: ['Adjustable dumbbells', '可変式ダンベル'],
  窗帘: ['Curtains', 'カーテン'],
  鱼竿: ['Fishing rod', '釣り竿'],
  双肩包: ['Backpack', 'リュックサック'],
  拼图: ['Jigsaw puzzle', 'ジグソーパズル'],
  文件夹: ['File folders', 'ファイルフォルダー'],
  空气炸锅纸: ['Air fryer liners', 'エアフライヤー用シート'],
}
/**
 * The order of the keys matters: `courierOf` finds a courier by its position here, so a new one
 * needs its waybill prefix at the same place in that list.
 */
const couriers: Record<string, [string, string]> = {
  顺丰速运: ['SF Express', '順豊エクスプレス'],
  圆通速递: ['YTO Express', '円通速達'],
  中通快递: ['ZTO Express', '中通快逓'],
  韵达快递: ['Yunda Express', '韻達快逓'],
}
/**
 * The keys have to equal the `storageArticleDesc` of the parcels character for character. A text
 * that differs has no entry, and `translate` then marks it with "[en]" or "[ja]".
 */
const notes: Record<string, [string, string]> = {
  '外箱轻微破损，已拍照并加固。': [
    'The box was slightly damaged; we took photos and reinforced it.',
    '外箱に軽い破損があったため、撮影して補強しました。',
  ],
  '含内置电池，请选择特货线路。': [
    'Contains a built-in battery: please choose a route for sensitive cargo.',
    '内蔵電池があります。特殊貨物のルートをお選びください。',
  ],
}
// Adds to the table that translate.ts shares between all features. Where a key is already there,
// the later registration replaces it.
addVocabulary({ ...goods, ...couriers, ...notes })

/**
 * `purchase` in purchases.ts writes the same code as a literal, so both have to change together.
 */
const gz = 'QVYT-GZ'
const sz = 'QVYT-SZ'

/**
 * The price is for one piece and in yuan, unlike the fen of purchases.ts: the backpack is 168 here
 * and 16800 there.
 */
type Line = [name: string, qty: number, price?: number]

/**
 * The name must be a key of `goods`, or the lookup of the English name throws. Numbers become
 * strings, and a missing price becomes an empty one: `['雨鞋', 1]` gives quantity '1' and price '',
 * whereas a price of 0 would give '0'.
 */
const detail = ([itemName, itemQty, itemPrice]: Line) => ({
  itemName,
  itemEnName: goods[itemName][0],
  itemQty: String(itemQty),
  itemPrice: itemPrice === undefined ? '' : String(itemPrice),
})

/**
 * Takes the courier from the first two characters of the waybill number: 'YT8890133065281' has
 * index 1 in the prefix list, which is 圆通速递 among the keys of `couriers`. An unknown prefix gives
 * index -1, where the array has nothing, so the name is empty.
 */
const courierOf = (waybill: string) =>
  Object.keys(couriers)[['SF', 'YT', 'ZT', 'YD'].indexOf(waybill.slice(0, 2))] ?? ''

/** A parcel that arrived `days` ago. `sizes` are length, width and height. */
function arrived(
  id: number,
  firstWaybillNo: string,
  warehouseCode: string,
  days: number,
  grossWeight: number,
  sizes: [number, number, number] | undefined,
  lines: Line[],
  more: Partial<Parcel> = {},
): Parcel {
  // Without sizes all three stay undefined, as for a parcel that was weighed but not measured.
  const [length, width, height] = sizes ?? []
  // Three days is the limit between the two states. Parcel 9001, one day old, gets status '120'
  // and no putaway time; parcel 9003, five days old, gets '130', was announced eight days ago,
  // received five days ago and put away four days ago. `more` is spread last so that it can
  // replace derived values too, as parcel 9026 does with its sizes.
  return {
    id,
    memberId: 501,
    memberPackageNo: `HT${id}`,
    firstWaybillNo,
    companyCode: 'HT',
    warehouseCode,
    packageStatus: days < 3 ? '120' : '130',
    expressCompanyName: courierOf(firstWaybillNo),
    itemType: 'PH',
    itemTypeName: '普货',
    grossWeight,
    length,
    width,
    height,
    forecastTime: daysAgo(days + 3),
    ibReceiptTime: daysAgo(days, '15:20:00'),
    ibPutawayTime: days < 3 ? undefined : daysAgo(days - 1, '09:40:00'),
    photos: 1,
    memberPackageDetailList: lines.map(detail),
    ...more,
  }
}

/**
 * Reuses `arrived` with an age of 0 and then takes back what only an arrived parcel has. The
 * explicit `undefined` values are needed: the spread copies them over the weight of 0 and the
 * receipt time. The putaway time needs no such entry, because `arrived` leaves it out below three
 * days.
 */
const forecast = (id: number, waybill: string, warehouseCode: string, lines: Line[]) =>
  arrived(id, waybill, warehouseCode, 0, 0, undefined, lines, {
    packageStatus: '110',
    grossWeight: undefined,
    forecastTime: dayjs().subtract(5, 'hour').format('YYYY-MM-DD HH:mm:ss'),
    ibReceiptTime: undefined,
    photos: 0,
  })

/** A parcel that is part of a shipping order. */
const sent = (
  id: number,
  waybill: string,
  days: number,
  weight: number,
  lines: Line[],
  more: Partial<Parcel> = {},
) => arrived(id, waybill, gz, days, weight, [22, 16, 8], lines, more)

/**
 * The first member's parcels, newest first: five in each of two warehouses, two in transit, and the parcels of shipping
 * orders.
 */
export const parcels = (): Parcel[] => [
  forecast(9012, 'SF1528840617723', gz, [['双肩包', 1, 168]]),
  forecast(9011, 'YT8890145527613', sz, [['拼图', 2, 39.9]]),
  arrived(9001, 'SF1528839904415', gz, 1, 1234, [24, 18, 10], [['蓝牙耳机', 1, 199]], {
    photos: 3,
    itemType: 'TH',
    itemTypeName: '特货',
    storageArticleDesc: '含内置电池，请选择特货线路。',
  }),
  arrived(9002, 'YT8890133065281', gz, 2, 2000, [35, 25, 15], [['帆布鞋', 2, 89]], { photos: 2 }),
  arrived(9003, 'ZT7756120984432', gz, 5, 460, undefined, [
    ['棉质T恤', 3, 49],
    ['手机壳', 1, 19.9],
  ]),
  arrived(
    9004,
    'YD4630098117254',
    gz,
    8,
    1750,
    [40, 30, 12],
    [
      ['儿童雨衣,蓝色', 1, 59],
      ['雨鞋', 1],
      ['折叠伞', 2, 35],
    ],
  ),
  arrived(9005, 'SF1528790013868', gz, 21, 980, [30, 20, 18], [['保温杯', 2, 79]], {
    photos: 0,
    customerRemark: '請保留原包裝',
  }),
  arrived(9006, 'YT8890129970145', sz, 2, 1380, [46, 16, 6], [['机械键盘', 1, 329]], { photos: 2 }),
  arrived(9007, 'ZT7756118830276', sz, 4, 640, undefined, [['桌面收纳盒', 1, 45]], { photos: 0 }),
  arrived(9008, 'SF1528766102947', sz, 12, 2250, [32, 32, 20], [['茶具套装', 1, 258]], {
    storageArticleDesc: '外箱轻微破损，已拍照并加固。',
    advanceAmount: 10,
  }),
  arrived(9009, 'YD4630081246690', sz, 84, 3100, [88, 16, 16], [['露营折叠椅', 1, 119]]),
  arrived(9010, 'YT8889970024518', sz, 96, 720, [20, 20, 38], [['台灯', 1, 88]], {
    tailWaybillNo: '904556120017',
  }),

  sent(9021, 'SF1528838800216', 3, 1000, [['针织开衫', 2, 129]]),
  sent(9022, 'YT8890131120957', 3, 250, [['手机壳', 3, 19.9]]),
  sent(9023, 'ZT7756119904418', 4, 1560, [['毛绒玩具', 1, 69]]),
  sent(9024, 'SF1528801457730', 6, 830, [['运动水壶', 2, 42]]),
  sent(9025, 'YD4630090057813', 7, 1420, [['瑜伽垫', 1, 76]]),
  sent(9026, 'SF1528701129854', 25, 21500, [['可调节哑铃', 1, 399]], {
    photos: 2,
    length: 42,
    width: 20,
    height: 20,
  }),
  sent(9027, 'YT8890100247716', 26, 1900, [['窗帘', 2, 138]]),
  sent(9028, 'ZT7756099431205', 27, 1150, [['鱼竿', 1, 226]], { length: 132, width: 10, height: 8 }),
  sent(9029, 'SF1528655510372', 44, 540, [['棉质T恤', 4, 49]]),
  sent(9030, 'YT8890058832164', 45, 760, [['文件夹', 10, 3.5]]),
  sent(9031, 'ZT7756071108853', 46, 310, [['空气炸锅纸', 2, 15.9]]),
  sent(9032, 'YD4630033349071', 70, 890, [['帆布鞋', 1, 89]]),
  sent(9033, 'SF1528544006129', 71, 1210, [['蓝牙耳机', 2, 199]]),
]
