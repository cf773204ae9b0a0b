/** A kind of goods. `words` are search terms, `price` is the lowest one in yuan, and `drawing` is SVG. */
interface Kind {
  words: string[]
  zh: string
  en: string
  ja: string
  price: number
  /**
   * Parent and child joined by a slash; the item details take the part after the last slash as the
   * category name.
   */
  category: string
  /**
   * Drawn for a 200 × 200 view box. Shapes without a fill of their own take the style's colour,
   * and the class `line` gives a stroke that colour.
   */
  drawing: string
}

/**
 * The position in this list is part of the data: it determines item ids, category ids and picture
 * paths, and itemDetails.ts looks up sizes and materials by it. Reordering the list, or changing
 * its length, turns existing ids into different goods.
 */
const kinds: Kind[] = [
  {
    words: ['杯', 'cup', 'mug', 'カップ'],
    zh: '陶瓷马克杯',
    en: 'Ceramic mug',
    ja: '陶器マグカップ',
    price: 29.9,
    category: '家居/餐具',
    drawing:
      '<path d="M132 84h16a18 18 0 0 1 0 44h-18" fill="none" stroke="#fff" stroke-width="10"/><path d="M58 66h76v62a22 22 0 0 1-22 22H80a22 22 0 0 1-22-22z" fill="#fff"/><path d="M58 82h76v10H58z"/>',
  },
  {
    words: ['鞋', 'shoe', 'sneaker', '靴'],
    zh: '透气运动鞋',
    en: 'Light running shoes',
    ja: '軽量ランニングシューズ',
    price: 189,
    category: '鞋靴/运动鞋',
    drawing:
      '<path d="M40 84c14 10 30 8 38-6l42 30c14 8 40 6 42 28H44c-8 0-8-30-4-52z" fill="#fff"/><path d="M40 134h122v8a8 8 0 0 1-8 8H48a8 8 0 0 1-8-8z"/><path d="M92 92l-9 10m20-3l-9 10m20-2l-9 10" stroke-width="5" fill="none" class="line"/>',
  },
  {
    words: ['包', 'bag', 'バッグ'],
    zh: '帆布托特包',
    en: 'Canvas tote bag',
    ja: 'キャンバストートバッグ',
    price: 59,
    category: '箱包/手提包',
    drawing:
      '<path d="M76 88V72a24 24 0 0 1 48 0v16" fill="none" stroke="#fff" stroke-width="8"/><path d="M52 84h96l8 66H44z" fill="#fff"/><path d="M82 106h36v22H82z"/>',
  },
  {
    words: ['帽', 'hat', 'cap', '帽子'],
    zh: '遮阳渔夫帽',
    en: 'Bucket hat',
    ja: 'バケットハット',
    price: 35,
    category: '服饰/帽子',
    drawing:
      '<path d="M66 116c2-36 12-54 34-54s32 18 34 54z" fill="#fff"/><path d="M66 104h68l2 14H64z"/><path d="M36 136c10-20 36-24 64-24s54 4 64 24c-20 8-108 8-128 0z" fill="#fff"/>',
  },
  {
    words: ['衣', 'T恤', 'shirt', 'clothes', '服'],
    zh: '宽松纯棉T恤',
    en: 'Loose cotton T-shirt',
    ja: 'ゆったりコットンTシャツ',
    price: 69,
    category: '服饰/上衣',
    drawing:
      '<path d="M80 56l-40 22 12 26 14-6v54h68V98l14 6 12-26-40-22a22 22 0 0 1-40 0z" fill="#fff"/><circle cx="100" cy="108" r="12"/>',
  },
  {
    words: ['耳机', 'headphone', 'earphone', 'イヤホン'],
    zh: '头戴式降噪耳机',
    en: 'Noise-cancelling headphones',
    ja: 'ノイズキャンセリングヘッドホン',
    price: 259,
    category: '数码/耳机',
    drawing:
      '<path d="M54 116V98a46 46 0 0 1 92 0v18" fill="none" stroke="#fff" stroke-width="10"/><rect x="42" y="104" width="28" height="44" rx="12" fill="#fff"/><rect x="130" y="104" width="28" height="44" rx="12" fill="#fff"/><path d="M62 112h8v28h-8zM130 112h8v28h-8z"/>',
  },
  {
    words: ['灯', 'lamp', 'light', 'ライト'],
    zh: '护眼小台灯',
    en: 'Bedside lamp',
    ja: 'ベッドサイドランプ',
    price: 88,
    category: '家居/灯具',
    drawing:
      '<path d="M78 52h44l22 52H56z" fill="#fff"/><path d="M95 104h10v36H95z"/><path d="M70 140h60a6 6 0 0 1 6 10H64a6 6 0 0 1 6-10z" fill="#fff"/>',
  },
  {
    words: ['玩具', 'toy', 'bear', 'ぬいぐるみ'],
    zh: '毛绒小熊玩偶',
    en: 'Plush teddy bear',
    ja: 'くまのぬいぐるみ',
    price: 45,
    category: '玩具/毛绒玩具',
    drawing:
      '<circle cx="68" cy="68" r="18" fill="#fff"/><circle cx="132" cy="68" r="18" fill="#fff"/><circle cx="100" cy="102" r="46" fill="#fff"/><circle cx="84" cy="94" r="6"/><circle cx="116" cy="94" r="6"/><ellipse cx="100" cy="116" rx="12" ry="9"/>',
  },
  {
    words: ['伞', 'umbrella', '傘'],
    zh: '晴雨两用折叠伞',
    en: 'Folding umbrella',
    ja: '晴雨兼用折りたたみ傘',
    price: 49,
    category: '家居/雨具',
    drawing:
      '<path d="M40 104a60 54 0 0 1 120 0q-10-10-20 0-10-10-20 0-10-10-20 0-10-10-20 0-10-10-20 0-10-10-20 0z" fill="#fff"/><path d="M100 104v36a10 10 0 0 1-20 0" fill="none" stroke-width="7" class="line"/>',
  },
  {
    words: ['收纳', 'box', 'storage', 'organiser', '収納'],
    zh: '桌面收纳盒',
    en: 'Desk organiser',
    ja: '卓上収納ボックス',
    price: 25.5,
    category: '家居/收纳',
    drawing:
      '<path d="M48 62h104v24H48z"/><path d="M48 90h104v28H48zM48 122h104v28H48z" fill="#fff"/><path d="M86 100h28v7H86zM86 132h28v7H86z"/>',
  },
]

/**
 * The position is the second number in a picture path. The colour names in itemDetails.ts follow
 * the same order, so the two lists must change together.
 */
const styles = [
  { zh: '简约', en: 'plain', ja: 'シンプル', colour: '#6C8AE4' },
  { zh: '奶油风', en: 'cream', ja: 'クリーム', colour: '#E3A857' },
  { zh: '复古', en: 'retro', ja: 'レトロ', colour: '#C9736B' },
  { zh: '北欧', en: 'Nordic', ja: '北欧風', colour: '#5FA8A0' },
  { zh: '清新', en: 'fresh', ja: 'さわやか', colour: '#7FB069' },
  { zh: '新款', en: 'new', ja: '新作', colour: '#9A7FC7' },
]

const shops = ['暖屋生活馆', '山野集', '小满杂货', '青禾优品']
/**
 * Item ids count up from here; the distance from this number decides everything about an item.
 */
const firstId = 620_000_000_000

/** The kinds of goods, each with the id of its first item. */
export const goodsKinds = kinds.map(({ zh, en, ja, category }, index) => ({
  zh,
  en,
  ja,
  category,
  firstId: firstId + index,
}))

export interface MarketItem {
  id: number
  title: string
  /** Translations of `title`. */
  titles: { en: string; ja: string }
  /** In yuan. */
  price: number
  sales: number
  shopId: number
  shopName: string
  category: { id: number; name: string }
  /** Path below /storage. */
  picture: string
}

/** Computes an item from its id. The result is always the same. */
export function marketItem(id: number): MarketItem {
  // An id below the first one is mirrored to a positive distance, and NaN becomes 0, so the
  // indexes below stay within their lists for any whole number.
  const number = Math.abs(id - firstId) || 0
  const kind = kinds[number % kinds.length]
  // The extra shift by one for each round of kinds lets every kind appear in all six styles. With
  // `number % 6` alone, a kind would meet only three of them, because 10 and 6 share the factor 2.
  const style = styles[(number + Math.floor(number / kinds.length)) % styles.length]
  const shop = number % shops.length
  // For distance 23 the kind is 3 (bucket hat), the style (23 + 2) % 6 = 1 (cream) and the shop 3,
  // so shopId is 8803. The price is 35 × 1.2 = 42, sales are 3151 % 2900 = 251, and the picture is
  // /goods/3-1.svg. The price factor runs from 1 to 1.6, which makes the kind's price the lowest.
  return {
    id,
    title: `${style.zh}${kind.zh}`,
    titles: { en: `${kind.en}, ${style.en}`, ja: `${style.ja} ${kind.ja}` },
    price: Number((kind.price * (1 + (number % 7) / 10)).toFixed(2)),
    sales: (number * 137) % 2900,
    shopId: 8800 + shop,
    shopName: shops[shop],
    category: { id: 5000 + kinds.indexOf(kind), name: kind.category },
    picture: `/goods/${kinds.indexOf(kind)}-${styles.indexOf(style)}.svg`,
  }
}

/** Search results: goods of the kind that the keyword names, or of all kinds if the keyword names none. */
export function searchMarket(keyword: string, pageNo: number, pageSize: number): MarketItem[] {
  const words = keyword.toLowerCase()
  // The keyword has to contain one of the words, not the other way round. The first matching kind
  // wins, so “shoe bag” finds shoes. An empty keyword matches none and gives -1.
  const kind = kinds.findIndex((one) => one.words.some((word) => words.includes(word.toLowerCase())))
  // Each page is full, since items are computed rather than looked up; the results have no last
  // page.
  return Array.from({ length: pageSize }, (_, index) => {
    // Pages count from 1: the first place on page 2 with 20 items per page is 20.
    const place = (pageNo - 1) * pageSize + index
    // Steps of kinds.length stay within one kind. For bags (kind 2), place 20 gives distance 20 ×
    // 10 + 2 = 202, and 202 % 10 is 2 again.
    return marketItem(firstId + (kind < 0 ? place : place * kinds.length + kind))
  })
}

/**
 * Limits may arrive as text and are converted before comparing. An empty or zero limit counts as
 * no limit.
 */
interface Filters {
  sort?: string
  shopId?: unknown
  /** In yuan. */
  minPrice?: number | string
  maxPrice?: number | string
}

/**
 * A sort name without an entry here leaves the items in search order.
 */
const orders: Record<string, ((one: MarketItem, other: MarketItem) => number) | undefined> = {
  PRICE_ASC: (one, other) => one.price - other.price,
  PRICE_DESC: (one, other) => other.price - one.price,
  SALE_QTY_DESC: (one, other) => other.sales - one.sales,
}

/** Filters the first `count` search results by shop and price, and sorts them. */
export function filterMarket(
  keyword: string,
  count: number,
  { sort = '', shopId, minPrice, maxPrice }: Filters,
) {
  // Filters run after the `count` items are computed, so the result can be shorter than `count` or
  // empty. Shop ids are compared as strings, so 8801 and '8801' match.
  const items = searchMarket(keyword, 1, count).filter(
    (item) =>
      (!shopId || String(item.shopId) === String(shopId)) &&
      (!minPrice || item.price >= Number(minPrice)) &&
      (!maxPrice || item.price <= Number(maxPrice)),
  )
  // Sorting in place is fine here, because filter has already made a new array.
  return orders[sort] ? items.sort(orders[sort]) : items
}

/** Returns 20 items of the same kind. Every `number` selects a kind. */
export const itemsOfKind = (number: number) => searchMarket(kinds[number % kinds.length].zh, 1, 20)

/**
 * The colour tints the background and the circle, and the group around the drawing passes it on to
 * shapes without a fill.
 */
const svg = ({ drawing }: Kind, colour: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400">` +
  `<style>.line{stroke:${colour}}</style><rect width="200" height="200" fill="${colour}" opacity=".28"/>` +
  `<circle cx="100" cy="104" r="78" fill="${colour}" opacity=".35"/><g fill="${colour}">${drawing}</g></svg>`

/** Pictures of goods by path. */
export const goodsPictures = Object.fromEntries(
  kinds.flatMap((kind, number) =>
    styles.map(({ colour }, style) => [`/goods/${number}-${style}.svg`, svg(kind, colour)]),
  ),
)
