import type { ListOptions } from './listEngine'
import { usePagedList } from './usePagedList'

/** Pages through a list of a back end; loads start once the screen has drawn what changed with them. */
export const useList = <Row = any>(options: ListOptions<Row>) => usePagedList(options, false)
