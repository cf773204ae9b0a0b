/*
 * Lists purchase orders together with the parcels that bring them to the warehouse. The seeded
 * purchases are built from a small goods catalogue and refer to parcels by id. For a request, page
 * lets findParcels choose the parcels and then keeps the purchases that contain at least one of
 * them, so the parcel filters and the member check apply here too. Two of the goods pictures are
 * drawn as SVG here.
 */
import type { PackageTbOrder } from '../../src/services/mallApi/types'
import { Answer, ok, pageOf, type Call, type Feature } from '../backend'
import { addVocabulary, inLanguageOf } from '../translate'
import { findParcels } from './parcels'

// What members bought through the shop, and the parcels in which it comes to the warehouses.

interface Purchase extends Omit<PackageTbOrder, 'qzOrderPackageRespDTOList'> {
  /**
   * Neither field reaches the client. The parcel list of the base type is left out because page
   * builds it anew for each request from the current state of the parcels.
   */
  memberId?: number
  parcelIds: (number | string)[]
}

// Name, chosen variant, price in fen, and picture below /storage/goods.
const goods = {
  backpack: ['学院风大容量双肩包', '黑色；20L', 16800, '2-0'],
  puzzle: ['1000片风景拼图', '星空', 3990, '7-3'],
  earphones: ['无线降噪蓝牙耳机', '白色', 19900, '5-0'],
  shoes: ['低帮百搭帆布鞋', '米白；38码', 8900, '1-1'],
  shirt: ['重磅纯棉T恤', '藏青；L', 4900, '4-3'],
  case: ['磁吸防摔手机壳', '透明', 1990, '9-4'],
  umbrella: ['晴雨两用折叠伞', '浅蓝', 3500, '8-0'],
  flask: ['316不锈钢保温杯', '绿色；500ml', 7900, '0-4'],
  organiser: ['桌面抽屉收纳盒', '两层', 4500, '9-1'],
  teaSet: ['青瓷茶具套装', '一壶四杯', 25800, '0-3'],
  keyboard: ['87键机械键盘', '茶轴', 32900, 'keyboard'],
  chair: ['露营折叠椅', '卡其', 11900, 'chair'],
  lamp: ['护眼折叠台灯', '暖光', 8800, '6-1'],
} as const
/**
 * Limits the names in seeded purchases to the keys of goods, so a misspelt one fails type
 * checking.
 */
type Goods = keyof typeof goods

/**
 * Coordinates refer to the 200 by 200 area that draw sets up. The keys match the picture names in
 * goods.
 */
const drawings = {
  keyboard: `<rect x="30" y="70" width="140" height="64" rx="8" fill="#fff"/>
<path d="M42 86h116M42 102h116M62 118h76" stroke="#6C8AE4" stroke-width="9" stroke-dasharray="10 4"/>`,
  chair: `<path d="M66 44h68v52H66zM58 104h84v12H58z" fill="#fff"/>
<path d="M64 116l70 44M136 116l-70 44" stroke="#fff" stroke-width="7"/>`,
}

function draw(drawing: string): never {
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400">
<rect width="200" height="200" fill="#c5d0f3"/>${drawing}</svg>`
  // The picture leaves by a thrown Answer, hence the return type never.
  throw new Answer(200, picture, { 'Content-Type': 'image/svg+xml' })
}

// Titles, variants, shop names and states serve as keys, so a change to one of these texts in the
// catalogue or the seeds needs the same change here.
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
  已发货: ['Shipped by seller', '発送済み'],
  已签收: ['Delivered', '配達済み'],
})

function purchase(
  id: number,
  shopName: string,
  parcelIds: number[],
  bought: [Goods, number][],
  statusName = '已签收',
): Purchase {
  const detailResults = bought.map(([name, quantity], index) => {
    const [title, spec, price, picture] = goods[name]
    // Line ids append the index to the purchase id: purchase 7007 has 70070, 70071 and 70072. They
    // stay unique for up to ten lines; an eleventh would get 70080, the first id of purchase 7008.
    return { id: id * 10 + index, title, spec, price, quantity, image: `/storage/goods/${picture}.svg` }
  })
  // Adds up in whole fen. Purchase 7007 has 2 × 8900 + 3 × 4900 + 1990 = 34490; the order amount
  // is 3 % higher, 35524.7, and is rounded to 35525.
  const goodsMoney = detailResults.reduce((sum, { price, quantity }) => sum + price * quantity, 0)
  return {
    id,
    memberId: 501,
    purchaseId: `P${id}`,
    orderId: `${id}0`,
    shopName,
    statusName,
    orderMoney: Math.round(goodsMoney * 1.03),
    detailResults,
    parcelIds,
  }
}

/** Newest first. */
export const seedPurchases = () => ({
  purchases: [
    purchase(7009, '行者箱包旗舰店', [9012], [['backpack', 1]], '已发货'),
    purchase(7008, '声活数码专营店', [9001], [['earphones', 1]]),
    purchase(7010, '声活数码专营店', [9006], [['keyboard', 1]]),
    purchase(
      7007,
      '步履鞋服店',
      [9002, 9003],
      [
        ['shoes', 2],
        ['shirt', 3],
        ['case', 1],
      ],
    ),
    purchase(
      7006,
      '晴天日用百货',
      [9011, 9007],
      [
        ['puzzle', 2],
        ['organiser', 1],
      ],
      '已发货',
    ),
    purchase(
      7005,
      '晴天日用百货',
      [9004, 9005],
      [
        ['umbrella', 2],
        ['flask', 2],
      ],
    ),
    purchase(7004, '山间茶器', [9008], [['teaSet', 1]]),
    purchase(
      7003,
      '晴天日用百货',
      [9009, 9010],
      [
        ['chair', 1],
        ['lamp', 1],
      ],
    ),
  ],
})

/** The orders of which parcels pass the list's filters, each with these parcels. */
function page(call: Call) {
  const { db, body, origin } = call
  // Filters such as the keyword are thus tested against parcels, not against the shop name or the
  // order number.
  const found = findParcels(call)
  // Taking parcelIds and memberId out here keeps them out of the spread order below. The rows
  // follow the order of db.purchases.
  const rows = db.purchases.flatMap(({ parcelIds, memberId, statusName = '', ...order }) => {
    // Ids may be numbers or strings, so both sides are compared as text. If just one of the two
    // parcels of purchase 7007 passes the filters, the row shows that parcel alone, but still all
    // goods lines.
    const parcels = found.filter(({ id }) => parcelIds.map(String).includes(String(id)))
    // An empty array makes flatMap leave the purchase out.
    if (!parcels.length) return []
    return {
      ...order,
      statusName: inLanguageOf(call, statusName),
      detailResults: order.detailResults?.map((line) => ({
        ...line,
        image: line.image && origin + line.image,
      })),
      qzOrderPackageRespDTOList: parcels.map((parcel) => ({
        id: parcel.id,
        memberPackageNo: parcel.memberPackageNo,
        firstWaybillNo: parcel.firstWaybillNo,
        companyCode: parcel.companyCode,
        warehouseCode: parcel.warehouseCode,
        packageStatus: parcel.packageStatus,
        grossWeight: parcel.grossWeight,
      })),
    }
  })
  // Paging and the total count purchases, not parcels: one purchase with two parcels is one row.
  return ok({ list: pageOf(rows, body.pageNum, body.pageSize, 1), total: rows.length })
}

/**
 * The paths under files lack the /storage prefix that the image fields have:
 * /storage/goods/chair.svg is served by the entry for /goods/chair.svg.
 */
export const purchaseParcels: Feature = {
  mall: { '/admin/overSeasTaoBao/overSeasOrderPackagePageList': page },
  files: {
    'GET /goods/keyboard.svg': () => draw(drawings.keyboard),
    'GET /goods/chair.svg': () => draw(drawings.chair),
  },
}
