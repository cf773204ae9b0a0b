import type { ListOptions } from './listEngine'
import { usePagedList } from './usePagedList'

/** Like `useList`, but reloads and next pages start at once, without waiting for a render. */
export const useListAsyncState = <Row = any>(options: ListOptions<Row>) => usePagedList(options, true)
