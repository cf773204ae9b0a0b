import { useEffect, useState } from 'react'

import { parseJson } from '@/base/json'
import { localStorage } from '@/base/storage'
import { Press } from '@/components/Press'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalGoodsItem } from '@/services/mallApi/types'
import { useCurrencyRate } from '@/utils/currency'
import { urlToPage } from '@/utils/linkAction'
import { openGoodsDetail } from '@/utils/navigation'

import { CustomerLayout } from '../../CustomerLayout'
import { designRates } from '../../designRates'
import type { BindData, ElementConfig } from '../../pageDesign'

interface GoodsCardConfig extends ElementConfig {
  /** Search keyword, sometimes with the prefix "tb-". */
  categoryType?: string
  /** JSON with fields that override those of the search. */
  mergeListData?: string
  /** Id of the custom layout that renders the card, and its design (JSON) when the page was published. */
  lowCodeComponentId?: string | number
  staticData?: string
}

export interface LowCodeLayoutGoodsCardProps {
  config?: GoodsCardConfig
  bindData?: BindData
  disabled?: boolean
  /** Shows the cached item of the last visit first. */
  cacheData?: boolean
}

const noData: BindData = {}

function searchOf({ categoryType = '', mergeListData }: GoodsCardConfig) {
  const search = { pageNo: 1, pageSize: 1, keyword: categoryType.replace('tb-', '') }
  try {
    return { ...search, ...(mergeListData && JSON.parse(mergeListData)) }
  } catch (error) {
    console.warn('The search fields of a goods card cannot be read:', String(error))
    return search
  }
}

function readStored(key: string): TbGlobalGoodsItem | undefined {
  const item = parseJson(localStorage.getItem(key)) as TbGlobalGoodsItem | undefined
  return item?.itemId ? item : undefined
}

type FoundPage = Partial<Record<'data' | 'dataList' | 'list', TbGlobalGoodsItem[]>>

/** Returns the first search result, or the cached item while the search is loading or if it finds nothing. */
function useFoundItem(config: GoodsCardConfig | undefined, cacheData: boolean) {
  const [search] = useState(() => (config?.categoryType ? searchOf(config) : undefined))
  const key = `goods_card_${JSON.stringify(search)}`
  const [item, setItem] = useState(() => (search && cacheData ? readStored(key) : undefined))
  const [loading, setLoading] = useState(Boolean(search))

  useEffect(() => {
    if (!search) return
    let isActive = true
    const load = async () => {
      // This request doesn't reject: after a lost connection it returns no goods.
      const { data } = await mallApi.globalTbGoodsItemList({ param: search })
      const { data: raw, dataList, list }: FoundPage = data ?? {}
      const found = raw?.[0] ?? dataList?.[0] ?? list?.[0]
      if (found?.itemId && cacheData) localStorage.setItem(key, JSON.stringify(found))
      if (!isActive) return
      if (found?.itemId) setItem(found)
      setLoading(false)
    }
    load().catch((error) => console.warn('获取商品数据失败:', String(error)))
    return () => {
      isActive = false
    }
  }, [search, key, cacheData])

  return { item, loading }
}

/** An item from a marketplace, rendered by a custom layout. */
export function LowCodeLayoutGoodsCard({
  config,
  bindData = noData,
  disabled = true,
  cacheData = true,
}: LowCodeLayoutGoodsCardProps) {
  const { item, loading } = useFoundItem(config, cacheData)
  const { convertAmount } = designRates(useCurrencyRate())
  const { lowCodeComponentId, staticData, clickAction } = config ?? {}
  if (!lowCodeComponentId || !item) return null

  const goodsData = { ...item, currencyPrice: convertAmount(item.price ?? 0) }
  return (
    <Press still onPress={() => (clickAction?.value ? urlToPage(clickAction) : openGoodsDetail({ ...item }))}>
      <CustomerLayout
        key={lowCodeComponentId}
        id={lowCodeComponentId}
        setPagesStr={staticData}
        bindData={{ ...bindData, goodsData, loading }}
        disabled={disabled}
      />
    </Press>
  )
}
