import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import { mallApi } from '@/services/mallApi'
import type { FavoriteItem } from '@/services/mallApi/types'

/** Looks in titles and store names, whatever the case; of stores only the name counts. */
function matches({ itemTitle = '', itemShopName = '', collectType }: FavoriteItem, words: string) {
  const fields = collectType === 2 ? [itemShopName] : [itemTitle, itemShopName]
  return fields.some((field) => field.toLowerCase().includes(words.trim().toLowerCase()))
}

/**
 * Fetches the member's favourites for a list, those with `words` in them only. The back end cannot search, so its
 * pages are read on until some match; the list's pages and its own then differ.
 */
export function createFavouritePages(collectType: FavoriteItem['collectType']) {
  /** How many of the back end's rows have been read. */
  let place = { rows: 0 }
  return async ({ pageNum, pageSize, memberCode, words }: PageQuery): Promise<PageReply<FavoriteItem>> => {
    // Nobody knows what a visitor has saved: the list offers the sign-in.
    if (!memberCode) return { error: { success: false } }
    if (pageNum === 1) place = { rows: 0 }
    // A search that has begun since has its own place.
    const own = place
    for (;;) {
      const reply = await mallApi.newCollectList({
        memberCode,
        platformType: 'tbGlobal',
        collectType,
        // A first page may stand for several.
        page: own.rows / pageSize + 1,
        pageSize,
      })
      const { success, data } = reply
      if (!success || !data) return { error: reply }
      const rows = data.data ?? []
      own.rows += pageSize
      const isEnd = !rows.length || own.rows >= Number(data.total ?? 0)
      const list = rows.filter((row) => matches({ ...row, collectType }, words))
      // The back end's total counts those without the words, too.
      if (list.length || isEnd) return { data: { list, total: isEnd ? 0 : Infinity } }
    }
  }
}
