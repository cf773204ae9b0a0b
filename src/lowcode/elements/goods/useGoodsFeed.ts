/*
 * Connects the goods feeds to a paged list. Text, photo and filter searches only change state; the
 * change then reloads the list, whose `fetchData` reads the current state. A photo is first
 * uploaded for an image id, and a race guard ensures that only the latest search takes effect.
 */
import { useState } from 'react'

import type { GoodsItem } from '@/components/goods/goodsItem'
import { useListAsyncState } from '@/components/lists/useListAsyncState'
import { useRaceGuard } from '@/components/useRaceGuard'
import { useOnValueChange } from '@/components/useOnValueChange'
import { currentLanguage } from '@/i18n/language'
import { useAppSelector } from '@/store/hooks'
import { showToast } from '@/utils/messages'

import type { BindData } from '../../pageDesign'
import { fetchGoods, uploadSearchPhoto, type GoodsListConfig, type GoodsSearch } from './goodsFeed'

/** The goods of a list and its search functions. Reloads if `tabValue` changes. */
export function useGoodsFeed(config: GoodsListConfig, bindData: BindData, tabValue?: unknown) {
  const memberId = useAppSelector((state) => state.user.id)
  const likes = useAppSelector((state) => state.userLike.userLikeInfo?.likeTypes)
  const [search, setSearch] = useState<GoodsSearch>({})
  const [filter, setFilter] = useState('')
  const startSearch = useRaceGuard()
  const memberCode: string | undefined = bindData.user?.qebUserData?.memberCode

  const { cacheDataKey, randomPageNo } = config
  // Covers the list before a search and after its text or filter has been cleared.
  const isPlain = !search.text && !search.imageId && !filter
  // The language is part of the cache key, so that a list cached in one language isn't shown in
  // another.
  const list = useListAsyncState<GoodsItem>({
    fetchData: (query) =>
      fetchGoods(config, { search, filter, likes, memberCode, pageKeyword: bindData.searchKeyword }, query),
    pageSize: 40,
    // Search results are not cached for the next visit.
    enableCache: Boolean(cacheDataKey) && isPlain,
    cacheKey: `${cacheDataKey}_${currentLanguage()}`,
    randomPageNo: Boolean(randomPageNo),
  })
  useOnValueChange([memberId, search, filter, tabValue], () => list.getList({}, true))

  const searchText = (text: string) => {
    // Makes a photo upload that is still running outdated, so that its result can't replace this
    // text.
    startSearch()
    setSearch({ text })
  }

  async function searchPhoto(photo: string) {
    const isLatest = startSearch()
    try {
      const imageId = await uploadSearchPhoto(photo, memberCode)
      if (!isLatest()) return
      // Replaces the whole search, so an earlier text is dropped.
      if (imageId) setSearch({ imageId })
      else showToast('图片上传失败，未获取到 imageId')
    } catch (error) {
      // An outdated upload fails silently, since the member has already started another search.
      if (isLatest()) showToast(`图片上传失败:${(error as Error).message}`)
    }
  }

  return { list, searchText, searchPhoto, setFilter }
}
