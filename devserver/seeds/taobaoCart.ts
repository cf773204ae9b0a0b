/*
 * Presents goods from purchases.ts, plus one item without variants, as the pages of a shopping
 * cart. Shops and items become entries of a key and a component, and each page is an object made
 * from such entries.
 */
import type { TbGlobalItemDetail } from '../../src/services/mallApi/types'
import { addVocabulary } from '../translate'
import { soldGoods } from './purchases'

/** Coffee filters: an item without variants, and therefore without SKUs. */
export const filters: TbGlobalItemDetail & { id: number } = {
  id: 610_000_000_100,
  itemId: 610_000_000_100,
  title: '手冲咖啡滤纸100片',
  picUrls: ['/storage/goods/0-5.svg'],
  price: 1290,
  promotionPrice: 1290,
  shopId: 8815,
  shopName: '山间茶器',
  skuList: [],
}

type Entry = [name: string, component: object]

function shop({ shopId, shopName }: TbGlobalItemDetail): Entry {
  const fields = { shopId: String(shopId), sellerId: `22${shopId}`, title: shopName, checked: 'false' }
  return [`shop_${shopId}`, { tag: 'shop', fields }]
}

function item(goods: TbGlobalItemDetail, quantity: number, valid = true): Entry {
  const { itemId, title, picUrls, price, shopId, skuList = [] } = goods
  // Numbers and flags are sent as strings. A price of 8900 fen is shown as ￥89.00, and an item
  // without SKUs gets an empty `sku`.
  const fields = {
    itemId: String(itemId),
    title,
    pic: picUrls?.[0],
    sellerId: `22${shopId}`,
    sku: skuList.length
      ? { skuId: String(skuList[0].skuId), title: `规格:${skuList[0].properties?.[0].valueName}` }
      : {},
    quantity: { quantity: String(quantity), editable: 'true', unit: '件' },
    pay: { now: String(price), nowTitle: `￥${(Number(price) / 100).toFixed(2)}` },
    valid: String(valid),
  }
  return [`item_${itemId}`, { tag: 'item', fields }]
}

/** The member's cart at Taobao, one record per page of results. */
export function taobaoCart(): Record<string, object>[] {
  // Finds goods by their exact title, so a title changed in purchases.ts has to be changed here
  // too.
  const sold = (name: string) => soldGoods().find(({ title }) => title === name)!
  const [shoes, shirt, tea] = ['低帮百搭帆布鞋', '重磅纯棉T恤', '青瓷茶具套装'].map(sold)
  // Items follow their shop. The tea shop has items on both pages and therefore opens the second
  // one again, under the same key.
  return [
    [shop(shoes), item(shoes, 1), item(shirt, 2), shop(tea), item(filters, 3)],
    [shop(tea), item(tea, 1, false)],
  ].map((entries) => Object.fromEntries(entries))
}

addVocabulary({ 手冲咖啡滤纸100片: ['100 coffee filters', 'コーヒーフィルター100枚'] })
