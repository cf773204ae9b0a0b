/*
 * Shows the goods of one tab in a list that takes part in the collapsing of the surrounding
 * `Tabs.Container`, outside of which `Tabs.FlatList` can't work. The outer component looks up the
 * goods list of the page and mounts the inner one anew when its settings change. The inner one
 * gets its items from `useGoodsFeed` and puts the search row and the other elements of the page
 * into the list's header, so they scroll with the goods.
 */
import { StyleSheet, View } from 'react-native'
import { Tabs } from 'react-native-collapsible-tab-view'

import { tpx } from '@/base/scale'

import { CustomerLayout } from '../../CustomerLayout'
import { ElementItem } from '../../ElementItem'
import type { BindData, DesignElement, DesignPage } from '../../pageDesign'
import { GoodsCell } from '../goods/GoodsCell'
import { GoodsEmpty } from '../goods/GoodsEmpty'
import type { GoodsListConfig } from '../goods/goodsFeed'
import { GoodsSearchRow } from '../goods/GoodsSearchRow'
import { useGoodsFeed } from '../goods/useGoodsFeed'
import type { CategoryEntry } from './listCategoryConfig'
import { splitGoodsPage } from './splitGoodsPage'

export interface TabDataLoaderProps {
  categoryConfig: CategoryEntry
  page: DesignPage
  bindData: BindData
  otherElements: DesignElement[]
}

/** The goods of a tab. Scrolling them collapses the header above the tabs. */
export function TabDataLoader(props: TabDataLoaderProps) {
  const { goodsList } = splitGoodsPage(props.page)
  // `key`: changed settings need a new list, since a `FlatList` can't change its number of columns.
  return goodsList ? (
    <Goods key={JSON.stringify(goodsList.config)} config={goodsList.config} {...props} />
  ) : null
}

function Goods({
  config,
  categoryConfig,
  page,
  bindData,
  otherElements,
}: TabDataLoaderProps & { config: GoodsListConfig }) {
  // `list` holds the items and their loading state. Whatever else the hook returns goes to
  // `GoodsSearchRow` as it is.
  const { list, ...searches } = useGoodsFeed(config, bindData, categoryConfig.value)
  // Any style but `col`, even a missing one, gives two columns, with cells 50% wide.
  const columns = config.showStyle === 'col' ? 1 : 2
  // Drawn inside the first cell, above its goods. It is thus as wide as one column, and absent
  // while the list has no goods.
  const firstCellLayout = config.addListItems?.[0]?.lowCodeComponentStaticData
  const backgroundColor = page.info.backgroundColor || 'transparent'
  // Search entries are removed first, so index 0 is the first real cell. Items without `id` and
  // `itemId` get their position as key, such as `#3`. The empty view waits until loading has ended
  // without failure, and further pages are requested only once there are items.
  return (
    <Tabs.FlatList
      data={list.items.filter(({ type }) => type !== 'search')}
      keyExtractor={(item, index) => String(item.id || item.itemId || `#${index}`)}
      numColumns={columns}
      renderItem={({ item, index }) => (
        <View style={[styles.cell, { width: `${100 / columns}%` }]}>
          {index === 0 && firstCellLayout ? <CustomerLayout setPagesStr={firstCellLayout} disabled /> : null}
          <GoodsCell item={item} config={config} />
        </View>
      )}
      ListHeaderComponent={
        <View style={styles.header}>
          {config.platformType === '1688SearchGoods' ? (
            <GoodsSearchRow config={config} {...searches} />
          ) : null}
          {otherElements.map((element, index) => (
            <ElementItem key={index} itemData={element} idx={element.orgIdx || -1} />
          ))}
        </View>
      }
      ListFooterComponent={list.renderFooter()}
      ListEmptyComponent={
        list.loading || list.failed ? undefined : <GoodsEmpty onRefresh={() => void list.refresh()} />
      }
      onEndReached={list.items.length ? list.getNextPageList : undefined}
      onEndReachedThreshold={0.2}
      style={{ backgroundColor }}
      contentContainerStyle={styles.content}
      bounces={false}
      showsVerticalScrollIndicator={false}
    />
  )
}

/**
 * The negative margin of the header cancels the list's padding of 4, so the elements above the
 * goods use the full width.
 */
const styles = StyleSheet.create({
  cell: { alignItems: 'center', paddingBottom: tpx(8) },
  // `Tabs.FlatList` adds the padding for the header above the tabs itself.
  content: { paddingHorizontal: tpx(4) },
  header: { marginHorizontal: tpx(-4) },
})
