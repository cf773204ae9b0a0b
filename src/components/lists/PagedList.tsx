import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list'
import { Fragment, useEffect, useRef, useState, type ReactElement, type RefObject } from 'react'
import { Platform } from 'react-native'

import { invalidateCache } from '@/services/requestCache'
import { loadingErrorText } from '@/utils/errors'

import { Empty } from '../Empty'
import { LoadStatus } from '../LoadStatus'
import { ListCell, ListFrame } from './ListFrame'
import { PullRefresh } from './PullRefresh'
import type { PagedListState } from './usePagedList'

type Passed =
  | 'contentContainerStyle'
  | 'style'
  | 'getItemType'
  | 'overrideItemLayout'
  | 'extraData'
  | 'onScroll'
  | 'onScrollEndDrag'
  | 'scrollEnabled'
  | 'bounces'
  | 'refreshControl'
  | 'onEndReachedThreshold'
  | 'ItemSeparatorComponent'
  | 'stickyHeaderIndices'
  | 'showsVerticalScrollIndicator'
  | 'keyboardShouldPersistTaps'
  | 'keyboardDismissMode'
  | 'automaticallyAdjustKeyboardInsets'

export interface PagedListProps<Item, Row = Item> extends Pick<FlashListProps<Row>, Passed> {
  ref?: RefObject<FlashListRef<Row> | null>
  /** What `useList` or `useListAsyncState` gives. */
  list: PagedListState<Item>
  /** What is drawn of it, where that is not its rows as they came. */
  rows?: Row[]
  renderRow: (row: Row, index: number) => ReactElement | null
  /** Without it a row is known by its `id`. */
  keyOf?: (row: Row, index: number) => string
  /** Staggered on phones, in plain rows in the page. */
  columns?: number
  header?: ReactElement | null
  /** Stands in place of the list's own footer. */
  footer?: ReactElement | null
  /** `null` for a list that only adds to its header: while it has no rows, nothing is said of it. */
  empty?: ReactElement | null
  /** How far a bar that floats above reaches into the list. */
  roomAbove?: number
  /** What a pull reloads beside the list. */
  onRefresh?: () => void
}

const keyOfRow = (row: unknown, index: number) => {
  const id = (row as { id?: unknown } | null)?.id
  return id ? String(id) : `#${index}`
}

/**
 * A paged list that fills the space it is given. Only the rows in sight are in the page, so it scrolls thousands of
 * rows; the next page loads shortly before the end, and a pull loads the first one anew.
 */
export function PagedList<Item, Row = Item>({
  ref,
  list,
  rows = list.items as unknown as Row[],
  renderRow,
  keyOf = keyOfRow,
  columns = 1,
  header,
  footer,
  empty,
  roomAbove,
  onRefresh,
  style,
  ...passed
}: PagedListProps<Item, Row>) {
  const [refreshing, setRefreshing] = useState(false)
  const refresh = () => {
    setRefreshing(true)
    invalidateCache()
    onRefresh?.()
    void list.refresh().finally(() => setRefreshing(false))
  }
  // What else the screen shows has mostly failed with it.
  const retry = () => {
    list.retry()
    onRefresh?.()
  }
  const own = useRef<FlashListRef<Row>>(null)
  const view = ref ?? own
  const { loading, isFinish, failed, error, starts, getNextPageList } = list
  useEffect(() => {
    // Not every browser forgets by itself how far the former list was scrolled.
    if (starts > 1) view.current?.scrollToOffset({ offset: 0, animated: false })
  }, [starts, view])
  const isEmpty = rows.length === 0
  const note =
    empty === null ? null : failed ? (
      <LoadStatus text={loadingErrorText(error)} error={error} onRetry={retry} />
    ) : loading ? (
      <LoadStatus loading />
    ) : !isFinish ? null : empty === undefined ? (
      <Empty />
    ) : (
      empty
    )

  return (
    <ListFrame style={style}>
      <FlashList
        ref={view}
        data={rows}
        // Rows that only tell something give the keyboard no other way to the next ones.
        tabIndex={0}
        // The key gives each row a view of its own: the list reuses views, and with them what a row has unfolded.
        renderItem={({ item, index }) => (
          <Fragment key={keyOf(item, index)}>{renderRow(item, index)}</Fragment>
        )}
        CellRendererComponent={ListCell}
        keyExtractor={keyOf}
        numColumns={columns}
        masonry={columns > 1 && Platform.OS !== 'web'}
        maintainVisibleContentPosition={{ disabled: true }}
        ListHeaderComponent={header}
        ListFooterComponent={
          footer === undefined ? (isEmpty && (failed || loading) ? null : list.renderFooter()) : footer
        }
        ListEmptyComponent={note}
        // An empty list ends at once: that is no wish for more.
        onEndReached={!isEmpty ? getNextPageList : undefined}
        onEndReachedThreshold={0.5}
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <PullRefresh refreshing={refreshing} onRefresh={refresh} progressViewOffset={roomAbove} />
        }
        {...passed}
      />
    </ListFrame>
  )
}
