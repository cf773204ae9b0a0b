import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import { mallApi } from '@/services/mallApi'
import type { FavoriteItem } from '@/services/mallApi/types'
import type { RequestOptions } from '@/services/operation'

/** Searches titles and store names, ignoring case. Favourite stores have only a name. */
function matches({ itemTitle = '', itemShopName = '', collectType }: FavoriteItem, words: string) {
  const fields = collectType === 2 ? [itemShopName] : [itemTitle, itemShopName]
  return fields.some((field) => field.toLowerCase().includes(words.trim().toLowerCase()))
}

/**
 * Returns a function that loads the member's favourites that contain `words`. The back end can't search, so one page of
 * the list may take several requests.
 */
export function createFavouritePages(collectType: FavoriteItem['collectType']) {
  /** Number of rows loaded from the back end, including those that don't match the search. */
  let progress = { rows: 0 }
  return async (
    { pageNum, pageSize, memberCode, words }: PageQuery,
    options?: RequestOptions,
  ): Promise<PageReply<FavoriteItem>> => {
    // Only members have favourites. The error makes the list offer the sign-in.
    if (!memberCode) return { error: { success: false } }
    if (pageNum === 1) progress = { rows: 0 }
    // Keeps the progress of this search: the next search replaces `progress`.
    const ownProgress = progress
    for (;;) {
      const reply = await mallApi.newCollectList(
        {
          memberCode,
          platformType: 'tbGlobal',
          collectType,
          // Not `pageNum`: one page of the list may have taken several pages of the back end.
          page: ownProgress.rows / pageSize + 1,
          pageSize,
        },
        options,
      )
      const { success, data } = reply
      if (!success || !data) return { error: reply }
      const rows = data.data ?? []
      ownProgress.rows += pageSize
      const isEnd = !rows.length || ownProgress.rows >= Number(data.total ?? 0)
      const list = rows.filter((row) => matches({ ...row, collectType }, words))
      // The back end's total includes rows that don't match the search.
      if (list.length || isEnd) return { data: { list, total: isEnd ? 0 : Infinity } }
    }
  }
}
