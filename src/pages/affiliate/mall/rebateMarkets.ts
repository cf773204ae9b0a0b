import { localStorage } from '@/base/storage'
import { mallTokenKey } from '@/config/site'
import { mallApi } from '@/services/mallApi'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

// What buyers are sent: Taobao gives a code for its app, the others an address.
const byCode = {
  textIn: (link: object = {}) => (link as { tpwd?: string }).tpwd,
  failure: 'goods.makeTaobaoCodeFail',
}
const byAddress = {
  textIn: (link: object = {}) => /"(https?:[^"]+)"/i.exec(JSON.stringify(link))?.[1],
  failure: 'goods.shareFailed',
}

/** The marketplaces whose goods earn a rebate; `source` is their code among the favourites. */
const markets = {
  tb: { source: '1', getDetail: mallApi.getGoodDetail, getLink: mallApi.getPrivilegeLink, sharing: byCode },
  jd: {
    source: '2',
    getDetail: mallApi.getJdGoodDetail,
    getLink: mallApi.getJdPrivilegeLink,
    sharing: byAddress,
  },
  pdd: {
    source: '3',
    getDetail: mallApi.getPddGoodDetail,
    getLink: mallApi.getPddPrivilegeLink,
    sharing: byAddress,
  },
} as const

export const rebateMarket = (type: string | undefined) =>
  type === 'jd' || type === 'pdd' ? markets[type] : markets.tb

/** Only members whom the mall knows have links of their own. */
export const isKnownAtMall = () => Boolean(localStorage.getItem(mallTokenKey))

/** What the marketplace gives to a member who recommends an item: a text or an address that earns the commission. */
export async function loadPromotionLink(
  type: string | undefined,
  { itemId, itemUrl, couponClickUrl: couponUrl, couponId }: DistributionGoodsItem,
): Promise<object> {
  try {
    const { data } = await rebateMarket(type).getLink({ itemId, itemUrl, couponUrl, couponId })
    return (data as object | undefined) ?? {}
  } catch (error) {
    console.warn('No affiliate link:', String(error))
    return {}
  }
}
