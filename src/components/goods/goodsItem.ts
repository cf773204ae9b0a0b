/** Marketplace item in a list of goods. */
export interface GoodsItem {
  id?: string | number
  itemId?: string | number
  offerId?: string | number
  /** If `openType` or `platform` is "1688", the item opens on the 1688 details screen. */
  openType?: string
  image?: string
  /** Short text before the title. */
  platform?: string
  title?: string
  desc?: string
  /** In yuan. */
  price?: string | number
  sales?: string | number
  [field: string]: unknown
}
