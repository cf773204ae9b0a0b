/*
 * Builds the full detail page of an item from its id alone, starting from what marketItem computes
 * for the same id. The picture path yields the kind and the first colour, and three colours
 * combined with the kind's sizes give the variants. For English and Japanese, a translated copy of
 * the title and properties is added. Vocabulary for the fixed texts is registered on import, and
 * that for an item's title each time its details are computed.
 */
import type { GoodsProperty, TbGlobalItemDetail, TbGlobalSku } from '../../src/services/mallApi/types'
import { addNames, addVocabulary, translate } from '../translate'
import { marketItem } from './goods'

// Details of an item that search results don't contain: options, stock, properties, description.

const colours = ['雾蓝', '米黄', '砖红', '青绿', '草绿', '浅紫']
/** Sizes by kind of goods. The other kinds have no sizes. */
const sizes: Record<number, string[] | undefined> = {
  1: ['37码', '38码', '39码', '40码'],
  3: ['M', 'L'],
  4: ['S', 'M', 'L', 'XL'],
}
/**
 * One material per kind, in the order of `kinds` in goods.ts.
 */
const materials = ['陶瓷', '网布', '帆布', '棉布', '纯棉', '合金', '金属', '短毛绒', '碰击布', '塑料']
const colourProp = { propId: 1627207, propName: '颜色' }
const sizeProp = { propId: 20509, propName: '尺码' }

/**
 * Returns copies and keeps the ids, so translated properties can still be matched with the
 * originals.
 */
export const translateProperties = (properties: GoodsProperty[], language: string) =>
  properties.map((property) => ({
    ...property,
    propName: translate(property.propName ?? '', language),
    valueName: translate(property.valueName ?? '', language),
  }))

/** Computes the details of items that are not in the seed data. The result is always the same. */
export function computedItem(id: number, language?: string): TbGlobalItemDetail {
  const { title, titles, price, sales, shopId, shopName, category, picture } = marketItem(id)
  // Orders of this item contain its title, which therefore needs translations.
  addVocabulary({ [title]: [titles.en, titles.ja] })
  // The path holds exactly two numbers: '/goods/3-1.svg' gives kind 3 and colour 1.
  const [kind, firstIndex] = picture.match(/\d+/g)!.map(Number)
  const pictureOf = (colourIndex: number) => `/storage/goods/${kind}-${colourIndex}.svg`
  // Starts with the colour of the search picture and wraps at the end of the list: 5 gives 5, 0,
  // 1.
  const colourIndexes = [0, 1, 2].map((step) => (firstIndex + step) % colours.length)

  // A kind without sizes still needs one pass per colour, which `[undefined]` provides. Shoes get
  // 3 × 4 = 12 variants, a mug gets 3.
  const skuList = colourIndexes.flatMap((colourIndex, column) =>
    (sizes[kind] ?? [undefined]).map((size, row): TbGlobalSku => {
      // Unique as long as a kind has at most ten sizes. Item 620000000023 in its second colour and
      // second size becomes 62000000002311.
      const skuId = id * 100 + column * 10 + row
      const colour = { ...colourProp, valueId: 28320 + colourIndex, valueName: colours[colourIndex] }
      // Prices here are in hundredths of a yuan, and each larger size costs 2 yuan more: 42 yuan
      // gives 4200, then 4400. In the quantity, `&&` passes on a remainder of 0 as the stock;
      // otherwise the stock is between 1 and 90.
      return {
        skuId,
        sku_id: skuId,
        promotionPrice: Math.round(price * 100) + row * 200,
        // One variant in seven is sold out.
        quantity: (skuId * 13) % 7 && ((skuId * 13) % 90) + 1,
        picUrl: pictureOf(colourIndex),
        properties: size ? [colour, { ...sizeProp, valueId: 649 + row, valueName: size }] : [colour],
      }
    }),
  )
  const properties = [
    { propId: 1, propName: '品牌', valueName: shopName },
    { propId: 2, propName: '材质', valueName: materials[kind] },
    { propId: 3, propName: '产地', valueName: '中国' },
  ]
  // The regular price is 125% of the promotion price, for example 5250 against 4200. The keys in
  // propertyImageList must use the same property and value ids as the variants, since they tie a
  // colour to its picture.
  return {
    itemId: id,
    title,
    picUrls: colourIndexes.map(pictureOf),
    price: Math.round(price * 125),
    promotionPrice: Math.round(price * 100),
    shopId,
    shopName,
    categoryId: category.id,
    categoryName: category.name.split('/').at(-1),
    categoryPath: category.name,
    soldCount: sales,
    tags: [],
    properties,
    propertyImageList: colourIndexes.map((colourIndex) => ({
      properties: `${colourProp.propId}:${28320 + colourIndex}`,
      imageUrl: pictureOf(colourIndex),
    })),
    skuList,
    description: colourIndexes.map((colourIndex) => `<p><img src="${pictureOf(colourIndex)}"></p>`).join(''),
    ...((language === 'en' || language === 'ja') && {
      multiLanguageInfo: {
        language,
        title: titles[language],
        properties: translateProperties(properties, language),
        skuProperties: skuList.map((sku) => ({
          sku_id: sku.sku_id,
          properties: translateProperties(sku.properties ?? [], language),
        })),
      },
    }),
  }
}

// Categories appear twice, as a full path and as its last part, because the details contain both.
// The Japanese shoe sizes are computed in centimetres: 37 becomes (37 + 10) / 2 = 23.5.
addVocabulary({
  颜色: ['Colour', 'カラー'],
  尺码: ['Size', 'サイズ'],
  规格: ['Variant', '種類'],
  雾蓝: ['Misty blue', 'ミストブルー'],
  米黄: ['Cream', 'クリーム'],
  砖红: ['Brick red', 'レンガ色'],
  青绿: ['Teal', '青緑'],
  草绿: ['Grass green', '草色'],
  浅紫: ['Lilac', '薄紫'],
  ...Object.fromEntries([37, 38, 39, 40].map((size) => [`${size}码`, [`${size}`, `${(size + 10) / 2}cm`]])),
  品牌: ['Brand', 'ブランド'],
  材质: ['Material', '素材'],
  产地: ['Made in', '原産地'],
  陶瓷: ['Ceramic', '陶器'],
  网布: ['Mesh', 'メッシュ'],
  帆布: ['Canvas', 'キャンバス'],
  棉布: ['Cotton cloth', '綿布'],
  纯棉: ['Cotton', '綿100%'],
  合金: ['Alloy', '合金'],
  金属: ['Metal', '金属'],
  短毛绒: ['Short plush', 'ショートプラッシュ'],
  碰击布: ['Pongee', 'ポンジー'],
  塑料: ['Plastic', 'プラスチック'],
  餐具: ['Tableware', '食器'],
  运动鞋: ['Sneakers', 'スニーカー'],
  手提包: ['Handbags', 'ハンドバッグ'],
  帽子: ['Hats', '帽子'],
  上衣: ['Tops', 'トップス'],
  耳机: ['Headphones', 'ヘッドホン'],
  灯具: ['Lamps', '照明'],
  毛绒玩具: ['Plush toys', 'ぬいぐるみ'],
  雨具: ['Rainwear', '雨具'],
  收纳: ['Storage', '収納'],
  '家居/餐具': ['Home / Tableware', 'ホーム/食器'],
  '鞋靴/运动鞋': ['Shoes / Sneakers', '靴/スニーカー'],
  '箱包/手提包': ['Bags / Handbags', 'バッグ/ハンドバッグ'],
  '服饰/帽子': ['Clothing / Hats', '服飾/帽子'],
  '服饰/上衣': ['Clothing / Tops', '服飾/トップス'],
  '数码/耳机': ['Electronics / Headphones', 'デジタル/ヘッドホン'],
  '家居/灯具': ['Home / Lamps', 'ホーム/照明'],
  '玩具/毛绒玩具': ['Toys / Plush toys', 'おもちゃ/ぬいぐるみ'],
  '家居/雨具': ['Home / Rainwear', 'ホーム/雨具'],
  '家居/收纳': ['Home / Storage', 'ホーム/収納'],
})

// The keys must equal the shop names in goods.ts character for character.
addNames({
  暖屋生活馆: ['Cosy Home', 'ぬくもり生活館'],
  山野集: ['Hills & Fields', '山野コレクション'],
  小满杂货: ['Grain & Co.', '小満雑貨'],
  青禾优品: ['Greenfield Goods', '青禾セレクト'],
})
