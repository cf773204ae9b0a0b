import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import type { ApiResponse, PageListResult } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import type { RequestOptions } from '@/services/operation'

import { filterOptions, searchRules, textOf } from './filterOptions'
import { pageOf } from './localPages'
import { choicesOf, toggleChoice, type Choice } from './selection'

export type SearchData = Record<string, any>
export type OptionReply<Option> = ApiResponse<PageListResult<Option>>

export interface OptionSource<Option> {
  fetchApi?: (query: SearchData, options?: RequestOptions) => Promise<OptionReply<Option>>
  /** Converts a page query (`pageNo` from 1, `pageSize`, search data) to the argument of `fetchApi`. */
  fetchDataFilter?: (query: SearchData) => SearchData
  /** Converts each response of `fetchApi`. */
  responseDataFilter?: (reply: OptionReply<Option>) => OptionReply<Option>
  /** Returns the query for the initially selected option. If it returns `false`, no option is loaded. */
  initFetchDataFilter?: (query: SearchData) => SearchData | false | null | undefined
  initSearchData?: SearchData
}

export interface PickerSettings<Option> extends OptionSource<Option> {
  /** Fixed list, used without `fetchApi`. */
  options: Option[]
  labelKey: string
  valueKey: string
  pagination: boolean
  value: unknown
  isMultiple: boolean
  /** Called with the selected value (an array if several can be selected) and the option that was pressed. */
  report: (value: unknown, option: Option) => void
}

export interface PickerState<Option> {
  choices: Choice[]
  page: number
  /** Current page of a list that is loaded by `fetchApi`. */
  loaded: { options: Option[]; total: number; failed?: boolean }
  loading: boolean
  /** Whether the initially selected option is loading. */
  isLoadingInitial?: boolean
  searchData: SearchData
  /** Text in the search field of a fixed list. */
  typed: string
  /** Text by which the fixed list is filtered. */
  applied: string
}

const isSameData = (one: SearchData, other: SearchData) => JSON.stringify(one) === JSON.stringify(other)

/** Returns the options of the current page, and the number of options on all pages. */
export function optionsShown<Option extends object>(
  { page, loaded, applied }: PickerState<Option>,
  { fetchApi, options, labelKey, pagination }: PickerSettings<Option>,
  pageSize: number,
) {
  if (fetchApi) return { options: loaded.options, total: loaded.total }
  const found = filterOptions(options, applied, searchRules.picker, { labelKey })
  return { options: pagination ? pageOf(found, page, pageSize) : found, total: found.length }
}

/** State and rules of a field whose options are loaded page by page, or come from a fixed list. */
export function createOptionPicker<Option extends object>(
  initialSettings: PickerSettings<Option>,
  pageSize: number,
) {
  let settings = initialSettings
  const choicesFor = (values: unknown) =>
    choicesOf(values, settings.options, settings.labelKey, settings.valueKey)
  const choiceOf = (option: Option): Choice => ({
    value: (option as Record<string, unknown>)[settings.valueKey],
    label: textOf(option, settings.labelKey),
  })

  const {
    state,
    patch: set,
    get,
    subscribe,
  } = createState<PickerState<Option>>({
    choices: initialSettings.fetchApi ? [] : choicesFor(initialSettings.value),
    page: 1,
    loaded: { options: [], total: 0 },
    loading: Boolean(initialSettings.fetchApi),
    searchData: JSON.parse(JSON.stringify(initialSettings.initSearchData ?? {})),
    typed: '',
    applied: '',
  })

  /** Search data of the last submit; `state.searchData` may have been edited since. */
  let submitted = state.searchData
  const startRequest = createRaceGuard()
  let isChosenByMember = false

  const convertResponse = (reply: OptionReply<Option>) => settings.responseDataFilter?.(reply) ?? reply

  async function fetchPage(query: SearchData): Promise<PickerState<Option>['loaded']> {
    try {
      const { fetchApi, fetchDataFilter = (original) => original } = settings
      const { success, data } = convertResponse(await fetchApi!(fetchDataFilter(query)))
      // The list may be missing if nothing was found.
      if (success) return { options: data?.dataList ?? [], total: Number(data?.totalRecord ?? 0) }
    } catch (error) {
      console.warn('Failed to fetch options:', String(error))
    }
    return { options: [], total: 0, failed: true }
  }

  async function loadPage(page: number) {
    if (!settings.fetchApi) return set({ page })
    const isLatest = startRequest()
    set({ page, loading: true })
    const loaded = await fetchPage({ ...submitted, pageNo: page, pageSize })
    if (isLatest()) set({ loaded, loading: false })
  }

  /** Loads and selects the initial option. It may not be on the first page, so it has its own query. */
  async function loadInitial(query: SearchData) {
    const { data } = convertResponse(await retryOnce((options) => settings.fetchApi!(query, options)))
    if (!data) throw new Error('The response has no data')
    const option = data.dataList?.[0]
    // A slow response must not replace what the member has selected meanwhile.
    if (!option || isChosenByMember) return
    const choice = choiceOf(option)
    set({ choices: [choice] })
    settings.report(choice.value, option)
  }
  const showValue = () =>
    set({ choices: choicesFor(isChosenByMember ? state.choices.map(({ value }) => value) : settings.value) })

  return {
    get,
    subscribe,
    /** Updates the settings. Call it with the latest props after each render. */
    setSettings: (latest: PickerSettings<Option>) => void (settings = latest),
    loadPage,

    /** Selects the initial option, or updates the labels once a fixed list has been loaded. */
    preselect() {
      if (!settings.fetchApi) return showValue()
      const { initFetchDataFilter = (query) => query } = settings
      const query = initFetchDataFilter({})
      if (!query) return
      set({ isLoadingInitial: true })
      loadInitial(query)
        .catch((error) => {
          console.warn('Failed to init select item:', String(error))
          showValue()
        })
        .finally(() => set({ isLoadingInitial: false }))
    },

    choose(option: Option) {
      isChosenByMember = true
      const choice = choiceOf(option)
      const choices = settings.isMultiple ? toggleChoice(state.choices, choice) : [choice]
      set({ choices })
      settings.report(settings.isMultiple ? choices.map(({ value }) => value) : choice.value || '', option)
    },

    setSearchData: (searchData: SearchData) => set({ searchData }),
    /** Loads the options for the current search data. Stays on the current page if the search data is unchanged. */
    submit() {
      if (!settings.fetchApi) return
      const isSame = isSameData(state.searchData, submitted)
      submitted = state.searchData
      void loadPage(isSame ? state.page : 1)
    },

    type: (typed: string) => set({ typed }),
    applySearch() {
      if (state.typed === state.applied) return
      set({ applied: state.typed })
      void loadPage(1)
    },

    /** Resets search and page after the sheet has closed. The selection stays. */
    reset() {
      set({ typed: '', applied: '' })
      if (state.page !== 1) void loadPage(1)
    },
  }
}
