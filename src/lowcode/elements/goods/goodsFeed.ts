import type { GoodsItem } from '@/components/goods/goodsItem'
import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import type { ApiResponse } from '@/services/response'
import { mallApi } from '@/services/mallApi'

import type { ElementConfig } from '../../pageDesign'

/** Settings of a list of marketplace goods. */
export interface GoodsListConfig extends ElementConfig {
  /** The feed: "tbGlobal", "tb", "pdd", "1688SearchGoods" or "1688HotSellGoods"; any other loads nothing. */
  platformType?: string
  /** Sticky tabs show the list only when it has one. */
  categoryType?: string
  /** JSON text of request fields that go over the feed's own. */
  mergeListData?: string
  /** Looks for what the member likes to buy. */
  isULike?: boolean
  searchKeyword?: string
  /** Keeps the first page under this name for the next visit. */
  cacheDataKey?: string
  randomPageNo?: boolean
  /** "col": one column. "row": grid cards in two columns; any other value draws row cards in them. */
  showStyle?: string
  /** A search box above the list. */
  isHaveFilter?: boolean
  /** The first one's layout stands before the first item. */
  addListItems?: { lowCodeComponentStaticData?: string }[]
  isRandomItemHeight?: boolean
}

/** What the member looks for, by words or by photo; at most one of the two is set. */
export interface GoodsSearch {
  text?: string
  imageId?: string
}

export interface FeedSituation {
  search?: GoodsSearch
  /** Words of the box above the list. */
  filter?: string
  /** Names of the categories that the member likes, joined by ",". */
  likes?: string
  memberCode?: string
  /** The word that the page looks for. */
  pageKeyword?: string
  /** What to look for where neither the member nor the design says it. */
  otherwise?: string
}

interface FeedQuery {
  page: number
  size: number
  config: GoodsListConfig
  situation: FeedSituation
  merged: Record<string, any>
}

type Feed = (query: FeedQuery) => Promise<ApiResponse<{ dataList?: any[]; totalRecord?: any }>>

function mergedFields({ mergeListData }: GoodsListConfig): Record<string, any> {
  if (!mergeListData) return {}
  try {
    const fields: unknown = JSON.parse(mergeListData)
    return typeof fields === 'object' && fields !== null ? fields : {}
  } catch (error) {
    console.warn('The request fields of a goods list cannot be read:', String(error))
    return {}
  }
}

/**
 * Looks for what the member has typed; else each page takes the next category that he likes, and after the last one
 * the first again.
 */
const byKeyword =
  (ask: (query: FeedQuery, fields: Record<string, any>) => ReturnType<Feed>): Feed =>
  async (query) => {
    const { page, config, situation, merged } = query
    const { filter, likes = '', otherwise = '热销商品' } = situation
    const liked = config.isULike && !filter ? likes.split(',').filter((name) => name.trim()) : []
    const keyword = filter || liked[(page - 1) % liked.length] || merged.keyword || otherwise
    const reply = await ask(query, { ...merged, keyword })
    // The total is that of one category: where it ends, or has nothing, the others go on.
    if (liked.length < 2 || reply.data?.totalRecord === undefined) return reply
    return { ...reply, data: { ...reply.data, totalRecord: Infinity } }
  }

/** Offers name their fields in another way than the goods cards. */
const toGoodsItem = (offer: Record<string, any>): GoodsItem => ({
  ...offer,
  title: offer.subject,
  price: offer.priceInfo?.price,
  id: offer.offerId,
  image: offer.pictUrl,
  sales: offer.monthSales,
})

async function offersOf(reply: ReturnType<Feed>) {
  const { data, ...envelope } = await reply
  return { ...envelope, data: data && { ...data, dataList: data.dataList?.map(toGoodsItem) } }
}

const feeds: Record<string, Feed> = {
  tbGlobal: byKeyword(({ page }, fields) =>
    mallApi.globalTbGoodsItemList({ pageNo: page, pageSize: 20, ...fields }),
  ),
  tb: byKeyword(({ page, size }, fields) =>
    mallApi.optimusMaterial({
      pageNo: page,
      materialId: 86637,
      pageSize: size,
      deviceValue: 'default_ad_id',
      deviceType: 'OAID',
      ...fields,
    }),
  ),
  pdd: byKeyword(({ page, size }, fields) =>
    mallApi.pddDdkGoodsRecommendGet({
      channelType: 5,
      pageIndex: page,
      pageNo: page,
      pageSize: size,
      ...fields,
    }),
  ),
  '1688SearchGoods': ({ page, config, situation, merged }) => {
    const { search, memberCode: outMemberId = '', pageKeyword } = situation
    const shared = { country: 'en', beginPage: page, pageSize: 20 }
    if (search?.imageId) {
      const param = { imageId: search.imageId, ...shared, ...merged }
      return offersOf(mallApi.productSearchImageQuery({ param }))
    }
    const keyword = search?.text || pageKeyword || config.searchKeyword || '热销'
    return offersOf(
      mallApi.productSearchKeywordQuery({ param: { keyword, ...shared, outMemberId, ...merged } }),
    )
  },
  '1688HotSellGoods': async ({ page, situation, merged }) => {
    const outMemberId = situation.memberCode
    const param = {
      country: 'en',
      beginPage: page,
      pageSize: 20,
      ...(outMemberId && { outMemberId }),
      ...merged,
    }
    const reply = await offersOf(mallApi.productSearchOfferRecommend({ param }))
    // The feed never says where it ends.
    return { ...reply, data: reply.data && { ...reply.data, totalRecord: Infinity } }
  },
}

/** One page of a feed. A refused or lost one counts as not delivered, so that the member can ask again. */
export async function fetchGoods(
  config: GoodsListConfig,
  situation: FeedSituation,
  { pageNum, pageSize }: PageQuery,
): Promise<PageReply<GoodsItem>> {
  const { platformType = '' } = config
  if (!Object.hasOwn(feeds, platformType)) return { data: { list: [], total: 0 } }
  const query = { page: pageNum, size: pageSize, config, situation, merged: mergedFields(config) }
  const reply = await feeds[platformType](query)
  const { success, data } = reply
  return success ? { data: { list: data?.dataList ?? [], total: data?.totalRecord || 0 } } : { error: reply }
}

/** Hands a photo to the marketplace and gives the id by which it can be searched. */
export async function uploadSearchPhoto(
  imageBase64: string,
  outMemberId?: string,
): Promise<string | undefined> {
  const param = { imageBase64, ...(outMemberId && { outMemberId }) }
  return (await mallApi.productImageUpload({ param })).data?.result?.result
}
