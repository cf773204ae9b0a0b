/*
 * Translates a search by marketplace, keyword and sort order into the request of the matching
 * endpoint, and its reply into the page format of the lists.
 */
import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import { mallApi } from '@/services/mallApi'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

export type SearchMarket = 'taobao' | 'pinduoduo'

/**
 * `as const` keeps the literal values from which `Sort` is derived. A new non-empty value also
 * needs an entry in `sortParams`.
 */
export const sorts = [
  { label: 'goods.comprehensive', value: '' },
  { label: 'goods.priceLow', value: 'PRICE_ASC' },
  { label: 'goods.priceHigh', value: 'PRICE_DESC' },
  { label: 'goods.sales', value: 'SALE_QTY_DESC' },
] as const
export type Sort = (typeof sorts)[number]['value']

/** Parameters of a search. They apply to all pages of its results, whatever the member enters meanwhile. */
export interface RebateSearch {
  market: SearchMarket
  keyword: string
  sort: Sort
}

const sortParams = {
  PRICE_ASC: { orderByKey: 'zk_final_price', sortType: 'asc' },
  PRICE_DESC: { orderByKey: 'zk_final_price', sortType: 'desc' },
  SALE_QTY_DESC: { orderByKey: 'volume', sortType: 'desc' },
}
/**
 * Applies to PDD searches without a chosen order. Taobao searches then send no sort parameters.
 */
const bestRebate = { orderByKey: 'commission_rate', sortType: 'desc' }

/** Loads a page of affiliate goods. Returns an empty page before the first search. */
export async function findGoods({
  pageNum,
  pageSize,
  ...search
}: PageQuery & Partial<RebateSearch>): Promise<PageReply<DistributionGoodsItem>> {
  const { market, keyword = '', sort } = search
  if (!keyword.trim()) return { data: { list: [], total: 0 } }
  // The lists count pages from 1 and the endpoints from 0, so page 1 is requested as `pageNo` 0.
  const page = { pageNo: pageNum - 1, pageSize }
  const reply =
    market === 'pinduoduo'
      ? await mallApi.searchPddGoods({
          param: { ...page, keyword, ...(sort ? sortParams[sort] : bestRebate) },
        })
      : await mallApi.getAppAllGoods({ param: { ...page, keyWord: keyword, ...(sort && sortParams[sort]) } })
  const { success, data } = reply
  // An unsuccessful reply is returned as an error, whereas a rejected request passes on to the
  // caller.
  if (!success || !data) return { error: reply }
  const rows = data.dataList ?? (data.resultList as DistributionGoodsItem[] | undefined) ?? []
  // These are the codes that `rebateMarket` understands.
  const type = market === 'pinduoduo' ? 'pdd' : 'tb'
  return {
    data: {
      list: rows.map((row) => ({ ...row, type })),
      total: data.totalRecord ?? data.totalResults ?? 0,
    },
  }
}
