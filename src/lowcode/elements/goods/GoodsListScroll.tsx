import { useEffect, useEffectEvent } from 'react'
import { Platform, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native'

import { tpx } from '@/base/scale'
import { PagedList } from '@/components/lists/PagedList'

import { CustomerLayout } from '../../CustomerLayout'
import { ElementItem } from '../../ElementItem'
import type { BindData, DesignElement, DesignPage } from '../../pageDesign'
import { GoodsCell } from './GoodsCell'
import { GoodsEmpty } from './GoodsEmpty'
import type { GoodsListConfig } from './goodsFeed'
import { GoodsSearchRow } from './GoodsSearchRow'
import { useGoodsFeed } from './useGoodsFeed'

export interface GoodsListScrollProps {
  config: GoodsListConfig
  bindData?: BindData
  height?: number
  /** The page design that contains the list. */
  pageData?: DesignPage
  /** Whether the list can scroll. Native only: on the web it always can. */
  scrollEnabled?: boolean
  /** Called when the list is at its top, and after each drag that ends there. */
  onScrollToTop?: () => void
  /** Whether the surrounding page is locked until the list is at its top again. */
  isPinned?: boolean
  /** Elements that scroll above the goods. */
  otherElements?: DesignElement[]
}

const isWeb = Platform.OS === 'web'
const noData: BindData = {}

/** Endless list of marketplace goods, below the other elements of its page. */
export function GoodsListScroll({
  config,
  bindData = noData,
  height = 400,
  pageData,
  scrollEnabled = false,
  onScrollToTop,
  isPinned = false,
  otherElements = [],
}: GoodsListScrollProps) {
  const { list, ...searches } = useGoodsFeed(config, bindData)
  const columns = config.showStyle === 'col' ? 1 : 2
  const marginOf = (index: number) =>
    columns === 1 || index % 2 ? tpx(isWeb && columns > 1 ? 7 : 4) : tpx(8)
  const firstCellLayout = isWeb ? undefined : config.addListItems?.[0]?.lowCodeComponentStaticData

  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    if (nativeEvent.contentOffset.y <= 0) onScrollToTop?.()
  }
  // An empty list can't scroll to its top, so it unlocks the surrounding page at once.
  const isEmpty = !list.items.length
  const unlockPage = useEffectEvent(() => onScrollToTop?.())
  useEffect(() => {
    if (isPinned && isEmpty) unlockPage()
  }, [isPinned, isEmpty])

  return (
    <View style={{ height }}>
      <GoodsSearchRow config={config} {...searches} />
      <PagedList
        list={list}
        orderedRows={0}
        columns={columns}
        keyOf={(item, index) => String(item.id || item.itemId || `#${index}`)}
        renderRow={(item, index) => (
          <View style={[styles.cell, { marginLeft: marginOf(index) }]}>
            {index === 0 && firstCellLayout ? (
              <CustomerLayout setPagesStr={firstCellLayout} disabled />
            ) : null}
            <GoodsCell item={item} config={config} />
          </View>
        )}
        header={
          otherElements.length ? (
            <View>
              {otherElements.map((element, index) => (
                <ElementItem key={index} itemData={element} idx={element.orgIdx || -1} />
              ))}
            </View>
          ) : null
        }
        empty={<GoodsEmpty onRefresh={() => void list.refresh()} />}
        scrollEnabled={scrollEnabled || isWeb}
        // Pull-to-refresh belongs to the surrounding page.
        refreshControl={undefined}
        bounces={false}
        showsVerticalScrollIndicator={false}
        onEndReachedThreshold={0.2}
        onScroll={handleScroll}
        onScrollEndDrag={handleScroll}
        style={{ backgroundColor: pageData?.info.backgroundColor }}
        contentContainerStyle={styles.content}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  cell: { alignItems: 'flex-start', overflow: 'hidden', paddingBottom: tpx(8) },
  content: { paddingBottom: tpx(20) },
})
