import { decode1688GoodsLinkToId, decodeTbGoodsLinkToId } from '@/base/links'
import type { MarketplaceCode } from '@/config/marketplaceTable'
import { siteConfigs } from '@/config/site'
import { mallApi } from '@/services/mallApi'

/** Goods that the shop sells itself, so that no purchase request is needed. */
export interface BuyDirectlyOffer {
  type: 'tb' | '1688'
  id: string
}

/** Returns the goods behind a link if the shop sells them. */
export async function findGoodsByLink(
  link: string,
  platform: MarketplaceCode,
): Promise<BuyDirectlyOffer | undefined> {
  if (platform === '1' && siteConfigs.isOpenTbGlobal) {
    const id = await decodeTbGoodsLinkToId(link)
    const query = { itemId: id, itemResource: 'taobao', param: { hideToastTip: true } }
    return id && (await mallApi.globalTbGoodsItemDetail(query)).success ? { type: 'tb', id } : undefined
  }
  if (platform === '4') {
    const id = await decode1688GoodsLinkToId(link)
    const query = { param: { hideToastTip: true, offerId: id, country: 'en' } }
    return id && (await mallApi.productSearchQueryProductDetail(query)).success
      ? { type: '1688', id }
      : undefined
  }
}
