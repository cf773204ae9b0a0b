import { useEffect, useLayoutEffect, useState, type ReactElement } from 'react'

import { invalidateCache } from '@/services/requestCache'

import { useOnRefocus } from '../useOnRefocus'
import { createListEngine, type ListEngine, type ListOptions, type ListState } from './listEngine'
import { ListFooter } from './ListFooter'

type Operations<Row> = Pick<
  ListEngine<Row>,
  | 'getList'
  | 'getListFn'
  | 'getNextPageList'
  | 'getNextPageListFn'
  | 'setParamsData'
  | 'resetList'
  | 'refresh'
  | 'clearCache'
>

export interface PagedListState<Row> extends Omit<ListState<Row>, 'changes'>, Operations<Row> {
  /** Renders the footer, without the error if the list shows it elsewhere. */
  renderFooter: (options?: { hidesError?: boolean }) => ReactElement
  /** Retries the failed load and bypasses the cache. */
  retry: () => void
}

/** Binds a list engine to its screen. Screens use `useList` or `useListAsyncState`. */
export function usePagedList<Row>(options: ListOptions<Row>, atOnce: boolean): PagedListState<Row> {
  const [engine] = useState(() => createListEngine(options, atOnce))
  const [{ changes, ...state }, setState] = useState(engine.get)

  useLayoutEffect(() => engine.setOptions(options))
  useLayoutEffect(() => {
    const update = () => setState(engine.get())
    update()
    return engine.subscribe(update)
  }, [engine])
  useEffect(() => {
    // The screen's own effects run after this one. If they request a reload, that reload replaces this load.
    queueMicrotask(() => engine.onRender(changes))
  }, [engine, changes])

  const { items, loading, isFinish, failed, error, isOutdated } = state
  // Retries a failed load when the member returns, as they may have signed in meanwhile.
  useOnRefocus(() => {
    if (failed || isOutdated) engine.retry()
  })

  const retry = () => {
    invalidateCache()
    engine.retry()
  }
  return {
    ...state,
    getList: engine.getList,
    getListFn: engine.getListFn,
    getNextPageList: engine.getNextPageList,
    getNextPageListFn: engine.getNextPageListFn,
    setParamsData: engine.setParamsData,
    resetList: engine.resetList,
    refresh: engine.refresh,
    clearCache: engine.clearCache,
    retry,
    renderFooter: ({ hidesError = false } = {}) => (
      <ListFooter
        loading={loading}
        finished={isFinish && items.length > 0}
        error={error}
        onRetry={failed && !hidesError ? retry : undefined}
      />
    ),
  }
}
