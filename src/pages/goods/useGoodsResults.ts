import { useRef, useState } from 'react'

import type { GoodsItem } from '@/components/goods/goodsItem'
import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import { useList } from '@/components/lists/useList'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import { useCurrencyRate } from '@/utils/currency'
import { errorText, isAlreadyShown } from '@/utils/errors'
import { showAlert } from '@/utils/messages'

import { noSearchFilters, photoCard, filterQuery, type SearchFilters } from './goodsSearch'

/** A search by words, for the goods of a shop, or by photo. */
export interface GoodsSearch {
  keyword?: string
  shopId?: Id
  /** Photo in Base64. Photo searches have no sort order and no price filter. */
  photo?: string
}

const emptyPage = { data: { list: [], total: 0 } }

async function fetchByWords({ pageNum, hasNextPage, ...query }: PageQuery): Promise<PageReply<GoodsItem>> {
  const reply = await mallApi.globalTbGoodsItemList({ param: { ...query, pageNo: pageNum } })
  const { success, data } = reply
  if (!success) return { error: reply }
  return { data: { list: (data?.dataList ?? []) as GoodsItem[], total: data?.totalRecord ?? 0 } }
}

async function fetchByPhoto(base64Image: string): Promise<PageReply<GoodsItem>> {
  const upload = await mallApi.tbGlobalUploadImage({ base64Image })
  if (!upload.data) return { error: upload }
  const reply = await mallApi.tbGlobalSearchByImage({ imageId: upload.data })
  if (reply.success === false) return { error: reply }
  const list = (reply.data ?? []).map(photoCard)
  return { data: { list, total: list.length } }
}

/**
 * Searches for goods on the marketplace. Further pages use the filters with which the search began; only the results of
 * the latest search are shown.
 */
export function useGoodsResults() {
  const { convertOrgAmount } = useCurrencyRate()
  const [filters, setFilters] = useState(noSearchFilters)
  const latestQuery = useRef<GoodsSearch>(undefined)

  async function fetchPhoto(photo: string): Promise<PageReply<GoodsItem>> {
    const page = await fetchByPhoto(photo).catch((error: unknown) => ({ error }))
    if (page.error && latestQuery.current?.photo === photo && !isAlreadyShown(page.error)) {
      showAlert($t('common.tip'), errorText(page.error, 'text.noGoods'))
    }
    return page
  }

  const list = useList<GoodsItem>({
    pageSize: 20,
    fetchData: async (query) => {
      if (query.photo) return fetchPhoto(query.photo)
      return query.shopId || query.keyword?.trim() ? fetchByWords(query) : emptyPage
    },
  })

  return {
    list,
    filters,
    /** Starts a search. Without `search`, only stores the filters for the next one. */
    find(search: GoodsSearch | undefined, changes: Partial<SearchFilters> = {}) {
      const next = { ...filters, ...changes }
      setFilters(next)
      if (!search) return
      const query = search.photo ? search : { ...search, ...filterQuery(next, convertOrgAmount) }
      const isSame = JSON.stringify(query) === JSON.stringify(latestQuery.current)
      latestQuery.current = query
      // The current results stay on screen while they reload.
      if (isSame) void list.refresh()
      else list.getList(query, true)
    },
  }
}
