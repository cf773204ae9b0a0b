import type { ListOptions } from './listEngine'
import { usePagedList } from './usePagedList'

/** Pages through a list of a back end. Loads start after the next render, with its options. */
export const useList = <Row = any>(options: ListOptions<Row>) => usePagedList(options, false)
