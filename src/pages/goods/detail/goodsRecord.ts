import { multiplication } from '@/base/decimal'
import type { GoodsItem } from '@/components/goods/goodsItem'
import type { BrowseRecord, TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import type { FavouriteDetails } from '../favourite'

/** The data that an item's screen shows: first that of the tapped card, then the full record. Amounts are in fen. */
export interface ShownGoods extends Partial<TbGlobalItemDetail> {
  picUrls: string[]
  /** Image of the tapped card, shown while `picUrls` is empty. */
  placeholderImage?: string
}

/** Converts the price of a goods card, which is in yuan. */
const toFen = (yuan: GoodsItem['price']) =>
  yuan && Number.isFinite(Number(yuan)) ? multiplication(yuan, 100) : undefined

const listOf = <Entry>(value: unknown): Entry[] => (Array.isArray(value) ? value : [])

export function goodsOfCard(card: GoodsItem): ShownGoods {
  const { shopId, shopName, categoryName } = card as Partial<TbGlobalItemDetail>
  const price = toFen(card.price)
  return {
    itemId: card.itemId || card.id,
    title: card.title,
    price,
    promotionPrice: Number(card.promotionPrice) || price,
    shopId,
    shopName,
    categoryName,
    tags: listOf(card.tags),
    picUrls: listOf(card.picUrls),
    placeholderImage: String(card.mainImageUrl || card.image || card.pictUrl || ''),
  }
}

export function goodsOfDetail(detail: TbGlobalItemDetail): ShownGoods {
  const { pictUrl } = detail
  // Some responses contain `picUrls` as a string instead of an array.
  const picUrls: unknown = detail.picUrls
  return { ...detail, picUrls: Array.isArray(picUrls) ? picUrls : pictUrl ? [pictUrl] : [] }
}

/** Whether the item no longer exists. The back end then returns an empty record. */
export const isGone = (detail: TbGlobalItemDetail | undefined) =>
  !detail || (!detail.itemId && !detail.title && !detail.skuList)

/**
 * Returns the price in fen, or `undefined` if it is unknown. If only the variants have prices, returns the lowest one.
 */
export function priceOf({ promotionPrice, price, skuList }: Partial<TbGlobalItemDetail>): number | undefined {
  const ofVariants = listOf<TbGlobalSku>(skuList).map(
    (sku) => Number(sku.promotionPrice) || Number(sku.promotion_price),
  )
  return (
    Number(promotionPrice) || Number(price) || ofVariants.filter(Boolean).sort((one, other) => one - other)[0]
  )
}

export interface GallerySlide {
  id: string
  /** "pics" is a slideshow of several images. */
  type: 'pics' | 'pic'
  url: string
  pics?: string[]
  /** Name of the image. */
  alt?: string
}

/** Returns one slide with all images of the item, then one for each option that has an image. */
export function gallerySlides({
  picUrls,
  propertyImageList,
  skuList,
}: Pick<ShownGoods, 'picUrls' | 'propertyImageList' | 'skuList'>): GallerySlide[] {
  const main: GallerySlide[] = picUrls.length
    ? [{ id: 'pics-main', url: picUrls[0], type: 'pics', pics: picUrls, alt: '商品图片集' }]
    : []
  const options = listOf<NonNullable<typeof skuList>[number]>(skuList).flatMap((sku) => sku.properties ?? [])
  const ofOptions = listOf<NonNullable<typeof propertyImageList>[number]>(propertyImageList).flatMap(
    ({ properties = '', imageUrl = '' }, position): GallerySlide[] => {
      const option = options.find(({ propId, valueId }) => `${propId}:${valueId}` === properties)
      return option ? [{ id: `property-${position}`, url: imageUrl, type: 'pic', alt: option.valueName }] : []
    },
  )
  return [...main, ...ofOptions]
}

/**
 * Returns the details that are stored with a favourite, or `undefined` if some are missing. The price is the one on
 * screen.
 */
export function favouriteOf(goods: ShownGoods): FavouriteDetails | undefined {
  const { shopId, shopName, title, picUrls, placeholderImage } = goods
  const price = priceOf(goods)
  const itemPic = picUrls[0] || placeholderImage
  if (!shopId || !itemPic || !price || !title) return undefined
  return { itemTitle: title, itemPic, itemPrice: price, itemShopName: shopName, itemShopId: shopId }
}

export const visitOf = (goods: ShownGoods, memberCode: string): BrowseRecord => ({
  memberCode,
  platformType: 'tbGlobal',
  itemId: goods.itemId,
  itemTitle: goods.multiLanguageInfo?.title || goods.title,
  itemPic: goods.picUrls[0] ?? '',
  categoryName: goods.categoryName,
  categoryId: goods.categoryId,
  itemShopId: goods.shopId,
  itemShopName: getTransfersTextByKey(goods.shopName),
  itemPrice: priceOf(goods),
  behaviorType: 1,
  browseDuration: 15,
  deviceType: 'mobile',
})
