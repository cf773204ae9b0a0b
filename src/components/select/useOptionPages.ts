import { useRef, useState } from 'react'

import type { ApiResponse, PageListResult } from '@/services/envelope'

export type SearchData = Record<string, any>
export type OptionReply<Option> = ApiResponse<PageListResult<Option>>

export interface OptionSource<Option> {
  fetchApi?: (query: SearchData) => Promise<OptionReply<Option>>
  /** Turns a page query (`pageNo` from 1, `pageSize`, the search data) into what `fetchApi` takes. */
  fetchDataFilter?: (query: SearchData) => SearchData
  /** Turns every reply before it is read. */
  responseDataFilter?: (reply: OptionReply<Option>) => OptionReply<Option>
  initSearchData?: SearchData
}

interface LoadedPage<Option> {
  options: Option[]
  total: number
  failed?: boolean
}

const sameData = (one: SearchData, other: SearchData) => JSON.stringify(one) === JSON.stringify(other)

/** The pages of a list that a back end holds, with the search form above it. */
export function useOptionPages<Option>(
  {
    fetchApi,
    fetchDataFilter = (query) => query,
    responseDataFilter = (reply) => reply,
    initSearchData = {},
  }: OptionSource<Option>,
  pageSize: number,
) {
  const [searchData, showSearchData] = useState<SearchData>(() => JSON.parse(JSON.stringify(initSearchData)))
  const [page, showPage] = useState(1)
  const [loaded, setLoaded] = useState<LoadedPage<Option>>({ options: [], total: 0 })
  const [loading, setLoading] = useState(Boolean(fetchApi))
  // Search forms submit from timers and right after a change: what counts is the newest, not the last drawn.
  const now = useRef({ load: 0, page: 1, form: searchData, asked: searchData })

  const fetchPage = async (query: SearchData): Promise<LoadedPage<Option>> => {
    try {
      const { success, data } = responseDataFilter(await fetchApi!(fetchDataFilter(query)))
      if (success && data?.dataList) return { options: data.dataList, total: data.totalRecord ?? 0 }
    } catch (error) {
      console.warn('Failed to fetch options:', String(error))
    }
    return { options: [], total: 0, failed: true }
  }

  /** Turns the pages of the search that was submitted last, not of one that is still being typed. */
  const turnTo = async (next: number) => {
    now.current.page = next
    showPage(next)
    if (!fetchApi) return
    const load = ++now.current.load
    setLoading(true)
    const found = await fetchPage({ ...now.current.asked, pageNo: next, pageSize })
    if (load !== now.current.load) return
    setLoaded(found)
    setLoading(false)
  }

  const submit = () => {
    if (!fetchApi) return
    const { form, asked, page: current } = now.current
    now.current.asked = form
    void turnTo(sameData(form, asked) ? current : 1)
  }

  const setSearchData = (data: SearchData) => {
    now.current.form = data
    showSearchData(data)
  }

  /** The first option that a query of its own finds, beside the pages. */
  const findFirst = async (query: SearchData): Promise<Option | undefined> => {
    const { data } = responseDataFilter(await fetchApi!(query))
    if (!data) throw new Error('The reply holds no data')
    return data.dataList?.[0]
  }

  return { ...loaded, page, loading, searchData, turnTo, submit, setSearchData, findFirst }
}
