import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list'
import { Fragment, useEffect, useRef, type ReactElement, type RefObject } from 'react'
import { Platform } from 'react-native'

import { invalidateCache } from '@/services/requestCache'
import { loadingErrorText } from '@/utils/errors'

import { Empty } from '../Empty'
import { LoadStatus } from '../LoadStatus'
import { ListCell, ListFrame } from './ListFrame'
import type { ListFrameProps } from './listFrameProps'
import { PullRefresh } from './PullRefresh'
import type { PagedListState } from './usePagedList'

type PassedProps =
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

export interface PagedListProps<Item, Row = Item>
  extends Pick<FlashListProps<Row>, PassedProps>, Pick<ListFrameProps, 'orderedRows'> {
  ref?: RefObject<FlashListRef<Row> | null>
  /** Result of `useList` or `useListAsyncState`. */
  list: PagedListState<Item>
  /** Rows to render, if these differ from `list.items`. */
  rows?: Row[]
  renderRow: (row: Row, index: number) => ReactElement | null
  /** Defaults to the row's `id`. */
  keyOf?: (row: Row, index: number) => string
  /** Masonry layout on native, equal rows on the web. */
  columns?: number
  header?: ReactElement | null
  /** Replaces the list's own footer. */
  footer?: ReactElement | null
  /** Shown if the list has no rows. With `null`, an empty list shows only its header, without a spinner or errors. */
  empty?: ReactElement | null
  /** Height of a floating bar that covers the top of the list. */
  topInset?: number
  /** Reloads the rest of the screen when the member pulls to refresh or retries. */
  onRefresh?: () => void
}

/**
 * Web: browsers keep the first visible element in place. In a low window that may be the footer, which would then stay
 * visible when rows are added above it, so that the list would load page after page.
 */
const neverAnchor = Platform.OS === 'web' ? ({ overflowAnchor: 'none' } as object) : undefined

const keyOfRow = (row: unknown, index: number) => {
  const id = (row as { id?: unknown } | null)?.id
  return id ? String(id) : `#${index}`
}

/**
 * Paged list that fills the available space. It renders only visible rows, so it can have thousands; the next page is
 * loaded shortly before the end.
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
  orderedRows,
  topInset,
  onRefresh,
  style,
  ...listProps
}: PagedListProps<Item, Row>) {
  const refresh = () => {
    invalidateCache()
    onRefresh?.()
    return list.refresh()
  }
  // Also reloads the rest of the screen, which has usually failed to load, too.
  const retry = () => {
    list.retry()
    onRefresh?.()
  }
  const ownRef = useRef<FlashListRef<Row>>(null)
  const view = ref ?? ownRef
  const { loading, isFinish, failed, error, starts, getNextPageList } = list
  useEffect(() => {
    // Some browsers keep the scroll position when the list is replaced.
    if (starts > 1) view.current?.scrollToOffset({ offset: 0, animated: false })
  }, [starts, view])
  const isEmpty = rows.length === 0
  // Outdated rows need their error above them: below the last one, hardly anybody would see it.
  const hasErrorAbove = list.isOutdated && empty !== null && topInset === undefined
  const status =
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
    <ListFrame style={style} orderedRows={orderedRows}>
      {hasErrorAbove ? (
        <LoadStatus strip loading={loading} text={loadingErrorText(error)} error={error} onRetry={retry} />
      ) : null}
      <FlashList
        ref={view}
        data={rows}
        // Makes the list focusable: without buttons in its rows, it could not be scrolled by keyboard.
        tabIndex={0}
        // The list reuses views for other rows. The key resets their state, such as an expanded section.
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
          footer === undefined
            ? isEmpty && (failed || loading)
              ? null
              : list.renderFooter({ hidesError: hasErrorAbove })
            : footer
        }
        ListFooterComponentStyle={neverAnchor}
        ListEmptyComponent={status}
        // An empty list reports its end at once, which must not load the next page.
        onEndReached={!isEmpty ? getNextPageList : undefined}
        onEndReachedThreshold={0.5}
        keyboardShouldPersistTaps="handled"
        refreshControl={<PullRefresh onRefresh={refresh} progressViewOffset={topInset} />}
        {...listProps}
      />
    </ListFrame>
  )
}
