/*
 * Draws a loaded list of goods for the screens that search or collect them. The caller owns the
 * list and its loading; this component decides on layout, keys and the texts around it. The
 * display mode comes from `useDisplayMode`, so a switch made elsewhere on the screen changes the
 * layout here.
 */
import type { ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { MallGoodsRowItem } from '@/components/goods/MallGoodsRowItem'
import { ProductItem } from '@/components/goods/ProductItem'
import { PagedList } from '@/components/lists/PagedList'
import type { PagedListState } from '@/components/lists/usePagedList'
import { space } from '@/components/style'
import { $t } from '@/i18n/language'

import { useDisplayMode } from './displayMode'

interface GoodsResultListProps {
  list: PagedListState<GoodsItem>
  emptyText?: string
  header?: ReactElement
  /** Whether the first page contains all results. */
  isWhole?: boolean
}

/** Shows goods as cards or as rows, depending on the display mode that the member has selected. */
export function GoodsResultList({
  list,
  emptyText = $t('text.noGoods'),
  header,
  isWhole,
}: GoodsResultListProps) {
  const [mode] = useDisplayMode()
  // Both components take the goods as `itemData`, so the row below is the same for either mode.
  const Goods = mode === 'grid' ? ProductItem : MallGoodsRowItem
  // The mode as `key` mounts a new list when the number of columns changes. The loaded goods
  // survive this, since they belong to the caller. A footer of null removes it once a complete
  // result has loaded without failure; undefined is the same as passing none.
  return (
    <PagedList
      key={mode}
      list={list}
      orderedRows={0}
      columns={mode === 'grid' ? 2 : 1}
      // A search may return an item twice.
      keyOf={(item, index) => `${item.id || item.itemId}+${index}`}
      renderRow={(item) => (
        <View style={styles.cell}>
          <Goods itemData={item} />
        </View>
      )}
      header={header}
      footer={isWhole && !list.failed && !list.loading ? null : undefined}
      empty={<Empty tipText={emptyText} iconType="goods" />}
      onEndReachedThreshold={0.1}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      contentContainerStyle={styles.content}
    />
  )
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center', paddingBottom: space.s },
  content: { paddingTop: space.s },
})
