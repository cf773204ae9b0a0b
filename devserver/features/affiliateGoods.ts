import type { AffiliateSearchRow, DistributionGoodsItem } from '../../src/services/mallApi/types'
import { ok, fail, type Call, type Feature } from '../backend'
import { daysAgo } from '../dates'
import { goodsKinds, marketItem, filterMarket, type MarketItem } from '../seeds/goods'
import { addVocabulary, translateFor, translateName } from '../translate'
import { searchResults, titleOf, totalResults } from './goods'

// Affiliate goods of three marketplaces: members who recommend them earn a commission. Prices in yuan.

type Market = 'tb' | 'jd' | 'pdd'

/** Codes of the marketplaces. Taobao goods have none. */
const marketplaceCodes = { tb: undefined, jd: 1, pdd: 2 }

export const seedAffiliateGoods = () => ({
  affiliateFavourites: [] as { memberId: number; itemId: string; source: string }[],
})

/** PDD identifies goods by a "goods sign" instead of an id. */
const goodsSignOf = (id: number) => `sign-${id}`
const parseId = (text: unknown) => Number(/\d{12}/.exec(String(text))?.[0])

const rebate = (price: number) => (price * 0.08).toFixed(2)
const couponOf = (price: number) => (price > 50 ? 10 : 0)

/**
 * URL of an item's picture, in one of its colours. PDD URLs contain "pddpic", by which clients recognise the
 * marketplace.
 */
const pictureOf = ({ origin }: Call, { picture }: MarketItem, market: Market = 'tb', colour = 0) =>
  `${origin}/storage${picture.replace(/\d(?=\.svg)/, (first) => String((Number(first) + colour) % 6))}` +
  (market === 'pdd' ? '?host=pddpic' : '')

/** The fields of an item that lists and details have in common. */
function itemOf(call: Call, id: number, market: Market): DistributionGoodsItem & { id: number } {
  const item = marketItem(id)
  const coupon = couponOf(item.price)
  return {
    id,
    itemId: market === 'pdd' ? goodsSignOf(id) : String(id),
    place: marketplaceCodes[market],
    title: titleOf(call, item),
    pictUrl: pictureOf(call, item, market),
    shopTitle: translateName(call, item.shopName),
    volume: item.sales * 5,
    // Taobao sends the amount of the coupon, the other marketplaces a text with the amount and the minimum order value.
    couponAmount: !coupon || market === 'tb' ? String(coupon) : `满${coupon * 5}元减${coupon}元`,
    couponPrice: (item.price - coupon).toFixed(2),
    zkFinalPrice: item.price.toFixed(2),
    estimCommissAmount: rebate(item.price),
  }
}

/** The details of an item; `undefined` if the id is invalid. */
function detailOf(call: Call, idOrText: unknown, market: Market): DistributionGoodsItem | undefined {
  const id = parseId(idOrText)
  if (!id) return
  const item = itemOf(call, id, market)
  const pictures = [0, 1, 2].map((colour) => pictureOf(call, marketItem(id), market, colour))
  const isFavourite = call.db.affiliateFavourites.some(
    (one) => one.memberId === call.member?.id && one.itemId === item.itemId,
  )
  return {
    ...item,
    // Taobao sends pictures as plain URLs, the other marketplaces as records.
    smallImages: JSON.stringify(market === 'tb' ? pictures : pictures.map((url) => ({ url }))),
    itemUrl: `https://item.${market}.example/${id}.html`,
    couponClickUrl: `https://coupon.${market}.example/${id}`,
    couponId: `c${id}`,
    buyDiscount: String(couponOf(marketItem(id).price)),
    couponStartTime: daysAgo(3, '00:00:00'),
    couponEndTime: daysAgo(-12, '23:59:59'),
    isCollect: isFavourite ? 1 : 0,
  }
}

const sorts: Record<string, string> = {
  'asc zk_final_price': 'PRICE_ASC',
  'desc zk_final_price': 'PRICE_DESC',
  'desc volume': 'SALE_QTY_DESC',
  9: 'PRICE_ASC',
  10: 'PRICE_DESC',
  7: 'SALE_QTY_DESC',
}

function search(call: Call, keyword: string, order: string | number) {
  const { page, pageNo, pageSize } = call.body
  const sort = sorts[order]
  return searchResults(
    call,
    keyword,
    page ?? pageNo,
    pageSize,
    sort ? filterMarket(keyword, totalResults, { sort }) : undefined,
  )
}

const taobaoRows = (call: Call, keyword = ''): AffiliateSearchRow[] =>
  search(call, keyword, `${call.body.sortType} ${call.body.orderByKey}`).map((item) => ({
    id: item.id,
    itemId: item.id,
    itemBasicInfo: {
      title: item.title,
      pictUrl: item.image,
      shopTitle: translateName(call, item.shopName),
      volume: item.sales * 5,
      categoryId: item.category.id,
      categoryName: item.category.name,
    },
    publishInfo: { incomeInfo: { commissionAmount: rebate(item.price) } },
    pricePromotionInfo: {
      zkFinalPrice: item.price.toFixed(2),
      finalPromotionPrice: (item.price - couponOf(item.price)).toFixed(2),
      finalPromotionPathList: couponOf(item.price) ? [{ promotionFee: String(couponOf(item.price)) }] : [],
    },
  }))

const pddRows = (call: Call) =>
  search(call, call.body.keyword ?? '', call.body.sortType).map((item) => ({
    ...itemOf(call, item.id, 'pdd'),
    title: item.title,
  }))

/** Returns the goods categories, grouped by the first part of their name: "家居/餐具" belongs to "家居". */
function categories(call: Call) {
  const groups = new Map<string, typeof goodsKinds>()
  for (const kind of goodsKinds) {
    const [group] = kind.category.split('/')
    groups.set(group, [...(groups.get(group) ?? []), kind])
  }
  return [...groups].map(([name, kinds], index) => ({
    cid: index + 1,
    cname: translateFor(call, name),
    cpic: pictureOf(call, marketItem(kinds[0].firstId)),
    subcategories: kinds.map(({ firstId, zh, en, ja }) => ({
      subcid: firstId,
      subcname: { en, jp: ja }[String(call.headers.locale)] ?? zh,
      scpic: pictureOf(call, marketItem(firstId)),
    })),
  }))
}

/** Finds an item by a copied link, which contains the item's id. JD links are recognised by their host. */
function findByCopiedText(call: Call) {
  const text = String(call.body.keyWord ?? '')
  const item = detailOf(call, text, /\bjd\./.test(text) ? 'jd' : 'tb')
  return ok({ dataList: item ? [item] : [], totalRecord: Number(Boolean(item)) })
}

/**
 * PDD only returns affiliate links to members who have linked their PDD account. In the seed data, only the first
 * member has linked one.
 */
function convertPddLink({ body, requireMember }: Call) {
  if (requireMember().memberCode !== 'HT501') return { errorResponse: { errorCode: 50001, subCode: '60001' } }
  const id = parseId(body.sourceUrl)
  return {
    goodsZsUnitGenerateResponse: id
      ? { url: `https://pdd.example/goods?goods_sign=${goodsSignOf(id)}&k=1` }
      : {},
  }
}

// Affiliate links, which earn the member a commission: a code at Taobao, a URL at the other marketplaces.
const taobaoLink = ({ body, requireMember }: Call) =>
  ok({ tpwd: `￥${requireMember().memberCode}-${body.itemId}￥` })
const marketplaceLink =
  (market: 'jd' | 'pdd') =>
  ({ body, requireMember }: Call) =>
    ok({ url: `https://${market}.example/goods?id=${body.itemId}&by=${requireMember().memberCode}` })

function updateFavourite({ db, body, requireMember }: Call) {
  const { id: memberId } = requireMember()
  const itemId = String(body.itemId ?? '')
  if (!itemId) return fail('商品不存在')
  const isSame = (one: { memberId: number; itemId: string }) =>
    one.memberId === memberId && one.itemId === itemId
  db.affiliateFavourites = db.affiliateFavourites.filter((one) => !isSame(one))
  if (body.source) db.affiliateFavourites.push({ memberId, itemId, source: String(body.source) })
  return ok()
}

export const affiliateGoods: Feature = {
  mall: {
    '/admin/qzItem/optimusMaterial': (call) =>
      ok({ resultList: taobaoRows(call, call.body.keyword), totalRecord: totalResults }),
    '/admin/qzItem/tbItemList': (call) =>
      ok({ resultList: taobaoRows(call, call.body.keyWord), totalResults }),
    '/admin/pddGoods/pddDdkGoodsRecommendGet': (call) =>
      ok({ dataList: pddRows(call), totalRecord: totalResults }),
    '/admin/pddGoods/pddDdkGoodsSearch': (call) => ok({ dataList: pddRows(call), totalRecord: totalResults }),

    '/admin/qzItem/queryByItemId': (call) => ok(detailOf(call, call.body.itemId, 'tb')),
    '/admin/jdGoods/unionOpenGoodsQuery': (call) => {
      const item = detailOf(call, call.body.keyWord, 'jd')
      return ok({ dataList: item ? [item] : [] })
    },
    '/admin/pddGoods/pddDdkGoodsDetail': (call) => ok(detailOf(call, call.body.goodsSign, 'pdd')),
    '/admin/tbk/tbkPrivilegeGet': taobaoLink,
    '/admin/jdGoods/unionOpenGoodsPromotionUrlGet': marketplaceLink('jd'),
    '/admin/pddGoods/pddDdkGoodsPromotionUrlGenerate': marketplaceLink('pdd'),
    '/userCollect/insertUserCollect': updateFavourite,
    '/userCollect/cancelUserCollect': updateFavourite,

    '/admin/qzItem/dtkGetSuperCategory': (call) => ok({ data: categories(call) }),
    '/admin/qzItem/shearPlateDistinguish': findByCopiedText,
    '/admin/pddGoods/pddDdkGoodsZsUnitUrlGen': convertPddLink,
  },
}

addVocabulary({
  商品不存在: ['The item does not exist', '商品がありません'],
  家居: ['Home', 'ホーム'],
  鞋靴: ['Shoes', '靴'],
  箱包: ['Bags', 'バッグ'],
  服饰: ['Clothing', '服飾'],
  数码: ['Electronics', 'デジタル'],
  玩具: ['Toys', 'おもちゃ'],
})
