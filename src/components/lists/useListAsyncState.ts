import type { ListOptions } from './listEngine'
import { usePagedList } from './usePagedList'

/** As `useList`, but reloads and next pages start at once. */
export const useListAsyncState = <Row = any>(options: ListOptions<Row>) => usePagedList(options, true)
