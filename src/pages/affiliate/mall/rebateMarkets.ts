import { localStorage } from '@/base/storage'
import { mallTokenKey } from '@/config/site'
import { mallApi } from '@/services/mallApi'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

// The text that members share contains a code for Taobao's app, or a URL for the other marketplaces.
const codeShare = {
  findText: (link: object = {}) => (link as { tpwd?: string }).tpwd,
  errorKey: 'goods.makeTaobaoCodeFail',
}
const urlShare = {
  findText: (link: object = {}) => /"(https?:[^"]+)"/i.exec(JSON.stringify(link))?.[1],
  errorKey: 'goods.shareFailed',
}

/** The marketplaces with affiliate goods. `source` is their code in the favourites. */
const markets = {
  tb: {
    source: '1',
    getDetail: mallApi.getGoodDetail,
    getLink: mallApi.getPrivilegeLink,
    sharing: codeShare,
  },
  jd: {
    source: '2',
    getDetail: mallApi.getJdGoodDetail,
    getLink: mallApi.getJdPrivilegeLink,
    sharing: urlShare,
  },
  pdd: {
    source: '3',
    getDetail: mallApi.getPddGoodDetail,
    getLink: mallApi.getPddPrivilegeLink,
    sharing: urlShare,
  },
} as const

export const rebateMarket = (type: string | undefined) =>
  type === 'jd' || type === 'pdd' ? markets[type] : markets.tb

/** Returns whether the member has a mall account. Without one, they have no affiliate links. */
export const hasMallAccount = () => Boolean(localStorage.getItem(mallTokenKey))

/**
 * Loads the member's affiliate link for an item (a code or URL that earns the commission). Returns an empty object
 * after an error.
 */
export async function loadPromotionLink(
  type: string | undefined,
  { itemId, itemUrl, couponClickUrl: couponUrl, couponId }: DistributionGoodsItem,
): Promise<object> {
  try {
    const { data } = await rebateMarket(type).getLink({ itemId, itemUrl, couponUrl, couponId })
    return (data as object | undefined) ?? {}
  } catch (error) {
    console.warn('Failed to load an affiliate link:', String(error))
    return {}
  }
}
