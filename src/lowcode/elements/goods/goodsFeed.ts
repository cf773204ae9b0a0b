import type { GoodsItem } from '@/components/goods/goodsItem'
import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import type { ApiResponse } from '@/services/response'
import { mallApi } from '@/services/mallApi'

import type { ElementConfig } from '../../pageDesign'

export interface GoodsListConfig extends ElementConfig {
  /** Name of the feed: "tbGlobal", "tb", "pdd", "1688SearchGoods" or "1688HotSellGoods". Others load nothing. */
  platformType?: string
  /** Category tabs show the list only if this field is set. */
  categoryType?: string
  /** JSON with request fields that override those of the feed. */
  mergeListData?: string
  /** Whether the list shows goods for the member's interests. */
  isULike?: boolean
  searchKeyword?: string
  /** Caches the first page of results under this key for the next visit. */
  cacheDataKey?: string
  randomPageNo?: boolean
  /** "col": one column. "row": two columns of grid cards. Other values: two columns of row cards. */
  showStyle?: string
  /** Shows a search field above the list. */
  isHaveFilter?: boolean
  /** The custom layout of the first entry is shown before the first item. */
  addListItems?: { lowCodeComponentStaticData?: string }[]
  isRandomItemHeight?: boolean
}

/** The member's search, either by text or by photo. */
export interface GoodsSearch {
  text?: string
  imageId?: string
}

export interface FeedContext {
  search?: GoodsSearch
  /** Text in the search field above the list. */
  filter?: string
  /** The member's interests, comma-separated. */
  likes?: string
  memberCode?: string
  /** Keyword from the page's data. */
  pageKeyword?: string
  /** Keyword if there is no other one. */
  defaultKeyword?: string
}

interface FeedQuery {
  page: number
  size: number
  config: GoodsListConfig
  context: FeedContext
  overrides: Record<string, any>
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
 * Searches for the text that the member has entered. Without a text, each page of results is for the next of their
 * interests, in turn.
 */
const byKeyword =
  (load: (query: FeedQuery, fields: Record<string, any>) => ReturnType<Feed>): Feed =>
  async (query) => {
    const { page, config, context, overrides } = query
    const { filter, likes = '', defaultKeyword = '热销商品' } = context
    const liked = config.isULike && !filter ? likes.split(',').filter((name) => name.trim()) : []
    const keyword = filter || liked[(page - 1) % liked.length] || overrides.keyword || defaultKeyword
    const reply = await load(query, { ...overrides, keyword })
    // The total only counts the goods for one interest. The next page is for another interest, which may have more.
    if (liked.length < 2 || reply.data?.totalRecord === undefined) return reply
    return { ...reply, data: { ...reply.data, totalRecord: Infinity } }
  }

/** Converts an offer of 1688, which has other field names than goods. */
const toGoodsItem = (offer: Record<string, any>): GoodsItem => ({
  ...offer,
  title: offer.subject,
  price: offer.priceInfo?.price,
  id: offer.offerId,
  image: offer.pictUrl,
  sales: offer.monthSales,
})

async function convertOffers(reply: ReturnType<Feed>) {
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
  '1688SearchGoods': ({ page, config, context, overrides }) => {
    const { search, memberCode: outMemberId = '', pageKeyword } = context
    const shared = { country: 'en', beginPage: page, pageSize: 20 }
    if (search?.imageId) {
      const param = { imageId: search.imageId, ...shared, ...overrides }
      return convertOffers(mallApi.productSearchImageQuery({ param }))
    }
    const keyword = search?.text || pageKeyword || config.searchKeyword || '热销'
    return convertOffers(
      mallApi.productSearchKeywordQuery({ param: { keyword, ...shared, outMemberId, ...overrides } }),
    )
  },
  '1688HotSellGoods': async ({ page, context, overrides }) => {
    const outMemberId = context.memberCode
    const param = {
      country: 'en',
      beginPage: page,
      pageSize: 20,
      ...(outMemberId && { outMemberId }),
      ...overrides,
    }
    const reply = await convertOffers(mallApi.productSearchOfferRecommend({ param }))
    // This feed returns no usable total.
    return { ...reply, data: reply.data && { ...reply.data, totalRecord: Infinity } }
  },
}

/** Loads one page of a feed. If that fails, it returns the `error`, so that the list offers a retry. */
export async function fetchGoods(
  config: GoodsListConfig,
  context: FeedContext,
  { pageNum, pageSize }: PageQuery,
): Promise<PageReply<GoodsItem>> {
  const { platformType = '' } = config
  if (!Object.hasOwn(feeds, platformType)) return { data: { list: [], total: 0 } }
  const query = { page: pageNum, size: pageSize, config, context, overrides: mergedFields(config) }
  const reply = await feeds[platformType](query)
  const { success, data } = reply
  return success ? { data: { list: data?.dataList ?? [], total: data?.totalRecord || 0 } } : { error: reply }
}

/** Uploads a photo and returns the id for an image search. */
export async function uploadSearchPhoto(
  imageBase64: string,
  outMemberId?: string,
): Promise<string | undefined> {
  const param = { imageBase64, ...(outMemberId && { outMemberId }) }
  return (await mallApi.productImageUpload({ param })).data?.result?.result
}
