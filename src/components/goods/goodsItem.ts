/** A marketplace item as goods lists hand it to the cards. */
export interface GoodsItem {
  id?: string | number
  itemId?: string | number
  offerId?: string | number
  /** "1688" here or in `platform` opens the 1688 goods page. */
  openType?: string
  image?: string
  /** A short text before the title. */
  platform?: string
  title?: string
  desc?: string
  /** Yuan. */
  price?: string | number
  sales?: string | number
  [field: string]: unknown
}
