/*
 * Derives marketplace items and purchase orders from one table of goods, so that ids, prices and
 * pictures agree between the two. An order names its goods by their key in that table; `purchase`
 * turns them into order lines, adds up their amounts, passes the total to `orderSums` and links
 * the order to parcels of parcels.ts by id. Amounts are whole fen throughout. Loading the module
 * also registers the translations of titles, variants, shops and the warehouse address.
 */
import type {
  TbGlobalItemDetail,
  TbGlobalOrderStatus,
  TbGlobalPurchaseOrder,
} from '../../src/services/mallApi/types'
import { daysAgo } from '../dates'
import { addVocabulary } from '../translate'

// Purchase orders of the first member.

export interface Purchase extends TbGlobalPurchaseOrder {
  memberId?: number
  warehouseCode?: string
  /** Ids of the parcels that contain the goods. */
  parcelIds?: (number | string)[]
  /** Code of the payment, if the order is not paid from the balance. */
  payNo?: string
}

/**
 * `filters` in taobaoCart.ts repeats the id and name of 山间茶器 as literals, so a change here has to
 * be made there as well.
 */
const shops = {
  行者箱包旗舰店: 8811,
  声活数码专营店: 8812,
  步履鞋服店: 8813,
  晴天日用百货: 8814,
  山间茶器: 8815,
}

// Purchased goods: title, variant, price in fen, name of the picture, shop.
const goods = {
  backpack: ['学院风大容量双肩包', '黑色；20L', 16800, '2-0', '行者箱包旗舰店'],
  puzzle: ['1000片风景拼图', '星空', 3990, '7-3', '晴天日用百货'],
  earphones: ['无线降噪蓝牙耳机', '白色', 19900, '5-0', '声活数码专营店'],
  shoes: ['低帮百搭帆布鞋', '米白；38码', 8900, '1-1', '步履鞋服店'],
  shirt: ['重磅纯棉T恤', '藏青；L', 4900, '4-3', '步履鞋服店'],
  case: ['磁吸防摔手机壳', '透明', 1990, '9-4', '步履鞋服店'],
  umbrella: ['晴雨两用折叠伞', '浅蓝', 3500, '8-0', '晴天日用百货'],
  flask: ['316不锈钢保温杯', '绿色；500ml', 7900, '0-4', '晴天日用百货'],
  organiser: ['桌面抽屉收纳盒', '两层', 4500, '9-1', '晴天日用百货'],
  teaSet: ['青瓷茶具套装', '一壶四杯', 25800, '0-3', '山间茶器'],
  keyboard: ['87键机械键盘', '茶轴', 32900, 'keyboard', '声活数码专营店'],
  chair: ['露营折叠椅', '卡其', 11900, 'chair', '晴天日用百货'],
  lamp: ['护眼折叠台灯', '暖光', 8800, '6-1', '晴天日用百货'],
} as const
/**
 * `as const` above keeps each row a tuple of literal types. That lets the compiler check the keys
 * used in orders, and lets a row's shop name index `shops` without a cast.
 */
type Goods = keyof typeof goods

/**
 * The id follows from the position in the table: backpack is 610000000000 and shoes, the fourth
 * row, 610000000003. Add new goods at the end, since a row inserted earlier shifts the ids of all
 * rows after it. The id ending in 100 is taken by `filters` in taobaoCart.ts.
 */
const itemIdOf = (name: Goods) => 610_000_000_000 + Object.keys(goods).indexOf(name)
/**
 * Each item has a single variant, so one digit after the item id is enough: shoes get
 * 6100000000031.
 */
const skuIdOf = (name: Goods) => itemIdOf(name) * 10 + 1
const imageOf = (name: Goods) => `/storage/goods/${goods[name][3]}.svg`

/** The purchased goods as marketplace items, each with the variant that was bought. */
export const soldGoods = (): (TbGlobalItemDetail & { id: number })[] =>
  (Object.keys(goods) as Goods[]).map((name) => {
    // The empty place skips the picture name, which `imageOf` reads itself. `soldCount` is worked
    // out from the price to vary between items yet stay the same on each run: 16800 * 7 = 117600,
    // which leaves 1600 when divided by 2900.
    const [title, spec, price, , shopName] = goods[name]
    return {
      id: itemIdOf(name),
      itemId: itemIdOf(name),
      title,
      picUrls: [imageOf(name)],
      description: `<p><img src="${imageOf(name)}"></p>`,
      price,
      promotionPrice: price,
      shopId: shops[shopName],
      shopName,
      soldCount: (price * 7) % 2900,
      skuList: [
        {
          skuId: skuIdOf(name),
          sku_id: skuIdOf(name),
          promotionPrice: price,
          quantity: 60,
          picUrl: imageOf(name),
          properties: [{ propId: 1, propName: '规格', valueId: 1, valueName: spec }],
        },
      ],
    }
  })

/**
 * Charged once per order, whatever the number of goods.
 */
export const domesticShipping = 800
/**
 * A percentage of the goods alone, without shipping, and not part of `purchaseMoney`. Order 7007
 * has goods for 34490 fen: it costs 35290 with shipping, and the commission of 1724.5 is rounded
 * to 1725.
 */
export const commissionRate = 5

/** Amounts of an order, in fen. */
export const orderSums = (goodsMoney: number) => ({
  orderMoney: goodsMoney,
  shippingFee: domesticShipping,
  purchaseMoney: goodsMoney + domesticShipping,
  commissionFee: Math.round((goodsMoney * commissionRate) / 100),
  commissionRate,
})

/**
 * The table is partial: for a status without an entry, `purchase` leaves the numeric `status`
 * undefined.
 */
export const statusCodes: Partial<Record<TbGlobalOrderStatus, number>> = {
  WAIT_BUYER_P: 0,
  WAIT_SELLER_SEND_GOODS: 1,
  WAIT_BUYER_CONFIRM_GOODS: 2,
  TRADE_CLOSED: 4,
  REFUND: 5,
}

/**
 * `bought` needs at least one entry, because the shop is read from the first. Orders without a
 * status count as sent by the seller.
 */
function purchase(
  id: number,
  days: number,
  bought: [Goods, number][],
  parcelIds: number[] = [],
  orderStatus: TbGlobalOrderStatus = 'WAIT_BUYER_CONFIRM_GOODS',
): Purchase {
  // The whole order gets the shop of its first goods, so all goods of one order should come from
  // the same shop, as they do in the orders below.
  const shopName = goods[bought[0][0]][4]
  // Line ids append the index to the order id: order 7007 has 70070, 70071 and 70072. With more
  // than ten lines they would run into those of order 7008.
  const detailResults = bought.map(([name, quantity], index) => {
    const [title, spec, price] = goods[name]
    return {
      id: id * 10 + index,
      itemId: itemIdOf(name),
      skuId: skuIdOf(name),
      title,
      spec,
      image: imageOf(name),
      quantity,
      price,
      promotionPrice: price,
      purchaseMoney: price * quantity,
      subPurchaseOrderId: `${id}0${index}`,
      orderStatus,
    }
  })
  // The text status and its number come from the same argument and can't disagree.
  // `logisticsAddress` is a JSON string inside the record, so a reader has to parse it.
  return {
    id,
    memberId: 501,
    purchaseId: `P${id}`,
    orderId: `${id}0`,
    orderStatus,
    status: statusCodes[orderStatus],
    shopId: shops[shopName],
    shopName,
    ...orderSums(detailResults.reduce((sum, { purchaseMoney }) => sum + purchaseMoney, 0)),
    warehouseCode: 'QVYT-GZ',
    warehouseName: '广州仓',
    logisticsAddress: JSON.stringify({
      address: '石井街道庆丰一路88号 B2-(HT501)',
      name: '陈志强(HT501)',
      mobile_phone: '13800138001',
    }),
    createTime: daysAgo(days, '20:14:00'),
    detailResults,
    parcelIds,
  }
}

/** Newest first. */
export const seedPurchases = () => ({
  purchaseOrders: [
    purchase(7012, 1, [['flask', 1]], [], 'WAIT_SELLER_SEND_GOODS'),
    purchase(7009, 2, [['backpack', 1]], [9012]),
    purchase(7008, 4, [['earphones', 1]], [9001]),
    purchase(7010, 5, [['keyboard', 1]], [9006]),
    purchase(
      7007,
      6,
      [
        ['shoes', 2],
        ['shirt', 3],
        ['case', 1],
      ],
      [9002, 9003],
    ),
    purchase(
      7006,
      8,
      [
        ['puzzle', 2],
        ['organiser', 1],
      ],
      [9011, 9007],
    ),
    purchase(
      7005,
      11,
      [
        ['umbrella', 2],
        ['flask', 2],
      ],
      [9004, 9005],
    ),
    purchase(7004, 15, [['teaSet', 1]], [9008]),
    purchase(7011, 30, [['lamp', 2]], [], 'TRADE_CLOSED'),
    purchase(
      7003,
      87,
      [
        ['chair', 1],
        ['lamp', 1],
      ],
      [9009, 9010],
    ),
  ],
})

// Keys have to match the titles, variants, shop names and address above exactly. English and
// Japanese are looked up here, while traditional Chinese is converted from the text itself.
addVocabulary({
  学院风大容量双肩包: ['Roomy college backpack', '大容量カレッジリュック'],
  '黑色；20L': ['black, 20 l', '黒、20L'],
  '1000片风景拼图': ['Landscape jigsaw, 1000 pieces', '風景ジグソーパズル1000ピース'],
  星空: ['starry sky', '星空'],
  无线降噪蓝牙耳机: ['Noise-cancelling wireless earphones', 'ノイズキャンセリング無線イヤホン'],
  白色: ['white', '白'],
  低帮百搭帆布鞋: ['Low canvas shoes', 'ローカットキャンバスシューズ'],
  '米白；38码': ['off-white, size 38', 'オフホワイト、24cm'],
  重磅纯棉T恤: ['Heavy cotton T-shirt', '厚手コットンTシャツ'],
  '藏青；L': ['navy, L', 'ネイビー、L'],
  磁吸防摔手机壳: ['Magnetic shockproof phone case', 'マグネット耐衝撃スマホケース'],
  透明: ['clear', 'クリア'],
  晴雨两用折叠伞: ['Folding umbrella for sun and rain', '晴雨兼用折りたたみ傘'],
  浅蓝: ['light blue', '水色'],
  '316不锈钢保温杯': ['Stainless steel thermos cup', 'ステンレス保温ボトル'],
  '绿色；500ml': ['green, 500 ml', '緑、500ml'],
  桌面抽屉收纳盒: ['Desk organiser with drawers', '引き出し付き卓上収納'],
  两层: ['two drawers', '2段'],
  青瓷茶具套装: ['Celadon tea set', '青磁茶器セット'],
  一壶四杯: ['one pot, four cups', '急須1、湯呑4'],
  '87键机械键盘': ['Mechanical keyboard, 87 keys', '87キーメカニカルキーボード'],
  茶轴: ['brown switches', '茶軸'],
  卡其: ['khaki', 'カーキ'],
  护眼折叠台灯: ['Folding desk lamp', '折りたたみデスクライト'],
  暖光: ['warm light', '電球色'],
  行者箱包旗舰店: ['Wanderer Bags', '行者バッグ公式店'],
  声活数码专营店: ['Soundlife Digital', 'サウンドライフデジタル'],
  步履鞋服店: ['Stride Shoes & Wear', 'ストライド靴服店'],
  晴天日用百货: ['Sunny Day Household', '晴れの日雑貨'],
  山间茶器: ['Mountain Teaware', '山あいの茶器'],
  '石井街道庆丰一路88号 B2-(HT501)': [
    '88 Qingfeng 1st Road, Shijing, B2-(HT501)',
    '石井街道慶豊一路88号 B2-(HT501)',
  ],
  '陈志强(HT501)': ['Chen Zhiqiang (HT501)', '陳志強(HT501)'],
})
