/*
 * Recognises marketplace links in copied text and turns them into a goods card. `isProductLink` is
 * a quick text test without requests, while `parseProductInfo` does the loading: it first tries
 * ids decoded from the text itself and only then has the caller's `follow` open a link. Errors of
 * the requests aren't caught here and reach the caller.
 */
import { division } from '@/base/decimal'
import {
  decode1688GoodsLinkToId,
  decodeTbGoodsLinkToId,
  extractGoodsId,
  isOnDomain,
  extractLink,
} from '@/base/links'
import { alibabaDomains, shortLinkDomains, taobaoDomains } from '@/config/site'
import { mallApi } from '@/services/mallApi'

export interface ClipboardGoodsCard {
  id: string
  itemId: string
  title: string
  image: string
  /** In yuan. */
  price?: string
  originalLink: string
  platform: 'taobao' | '1688'
}

/**
 * The last pattern covers short hosts such as "e.tb.cn". Without a `g` flag, `test` keeps no
 * position between calls, so sharing these is fine.
 */
const patterns = [/item\.htm\?id=\d+/, /detail\.htm\?id=\d+/, /\/detail\?id=\d+/, /tb\d*\.\w/]

/**
 * The link may stand anywhere among other words. A match doesn't prove which host the link has;
 * `parseGoodsIdUrl` checks the domain.
 */
export const isProductLink = (text: unknown) =>
  typeof text === 'string' &&
  (patterns.some((pattern) => pattern.test(text)) ||
    [...taobaoDomains, ...alibabaDomains].some((domain) => text.includes(domain)))

/** Returns the goods id in the URL of a marketplace site, or an empty string. */
export const parseGoodsIdUrl = (url: string): string =>
  isOnDomain(url, [...taobaoDomains, ...alibabaDomains]) ? extractGoodsId(url) : ''

async function taobaoCard(id: string, originalLink: string): Promise<ClipboardGoodsCard | undefined> {
  const { data } = await mallApi.globalTbGoodsItemDetail({
    itemId: id,
    itemResource: 'taobao',
    param: { hideToastTip: true },
  })
  // Without an item there is no card, which lets `parseProductInfo` go on to its next attempt.
  if (!data?.itemId) return
  return {
    id,
    itemId: String(data.itemId),
    title: data.title ?? '',
    image: data.picUrls?.[0] ?? '',
    price: String(division(data.promotionPrice || data.price, 100)),
    originalLink,
    platform: 'taobao',
  }
}

/**
 * Unlike `taobaoCard`, takes the price of the first range as it is, without dividing by 100.
 */
async function alibabaCard(id: string, originalLink: string): Promise<ClipboardGoodsCard | undefined> {
  const { data } = await mallApi.productSearchQueryProductDetail({
    param: { outMemberId: '', offerId: id, country: 'en' },
  })
  if (!data?.offerId) return
  return {
    id,
    itemId: String(data.offerId),
    title: data.subject ?? '',
    image: data.productImage?.images?.[0] ?? '',
    price: data.productSaleInfo?.priceRangeList?.[0]?.price,
    originalLink,
    platform: '1688',
  }
}

/** Loads the goods of a copied link. `follow` opens a short link and returns the goods id that it leads to. */
export async function parseProductInfo(
  text: string,
  follow: (url: string) => Promise<string>,
): Promise<ClipboardGoodsCard | undefined> {
  const taobaoId = await decodeTbGoodsLinkToId(text)
  const taobaoGoods = taobaoId && (await taobaoCard(taobaoId, text))
  if (taobaoGoods) return taobaoGoods
  const offerId = await decode1688GoodsLinkToId(text)
  const alibabaGoods = offerId && (await alibabaCard(offerId, text))
  if (alibabaGoods) return alibabaGoods

  // Short links count as Taobao links, so whether `taobaoUrl` is set also decides which back end
  // gets the followed id.
  const taobaoUrl = extractLink(text, [...taobaoDomains, ...shortLinkDomains])
  const url = taobaoUrl || extractLink(text, alibabaDomains)
  // Stays empty if the text has no suitable link, in which case `follow` isn't called and the
  // result is undefined.
  const id = url && (await follow(url))
  if (id) return taobaoUrl ? taobaoCard(id, text) : alibabaCard(id, text)
}
