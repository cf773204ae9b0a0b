import { createState } from '@/base/listeners'
import type { ApiResponse, PageListResult } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import type { RequestOptions } from '@/services/operation'

import { filterOptions, searchRules, textOf } from './filterOptions'
import { pageOf } from './localPages'
import { choicesOf, toggleChoice, type Choice } from './selection'

export type SearchData = Record<string, any>
export type OptionReply<Option> = ApiResponse<PageListResult<Option>>

export interface OptionSource<Option> {
  fetchApi?: (query: SearchData, how?: RequestOptions) => Promise<OptionReply<Option>>
  /** Turns a page query (`pageNo` from 1, `pageSize`, the search data) into what `fetchApi` takes. */
  fetchDataFilter?: (query: SearchData) => SearchData
  /** Turns every reply before it is read. */
  responseDataFilter?: (reply: OptionReply<Option>) => OptionReply<Option>
  /** Turns an empty record into the query for the option that the form opens with; false skips it. */
  initFetchDataFilter?: (query: SearchData) => SearchData | false | null | undefined
  initSearchData?: SearchData
}

export interface PickerSettings<Option> extends OptionSource<Option> {
  /** A fixed list, used without `fetchApi`. */
  options: Option[]
  labelKey: string
  valueKey: string
  pagination: boolean
  value: unknown
  isMultiple: boolean
  /** Hears the value, or all values where there may be several, and the option behind the change. */
  report: (value: unknown, option: Option) => void
}

export interface PickerState<Option> {
  choices: Choice[]
  page: number
  /** The page of a list that a back end holds. */
  loaded: { options: Option[]; total: number; failed?: boolean }
  loading: boolean
  /** The option that the form opens with is on its way. */
  isFindingFirst?: boolean
  searchData: SearchData
  /** What is typed into the search field of a fixed list, and what the list is searched for. */
  typed: string
  applied: string
}

const sameData = (one: SearchData, other: SearchData) => JSON.stringify(one) === JSON.stringify(other)

/** The options that show now, and how many there are on all pages. */
export function optionsShown<Option extends object>(
  { page, loaded, applied }: PickerState<Option>,
  { fetchApi, options, labelKey, pagination }: PickerSettings<Option>,
  pageSize: number,
) {
  if (fetchApi) return { options: loaded.options, total: loaded.total }
  const found = filterOptions(options, applied, searchRules.picker, { labelKey })
  return { options: pagination ? pageOf(found, page, pageSize) : found, total: found.length }
}

/** The rules of a field whose sheet loads its options page by page, or pages through a fixed list. */
export function createOptionPicker<Option extends object>(given: PickerSettings<Option>, pageSize: number) {
  let settings = given
  const chosenOf = (values: unknown) =>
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
    choices: given.fetchApi ? [] : chosenOf(given.value),
    page: 1,
    loaded: { options: [], total: 0 },
    loading: Boolean(given.fetchApi),
    searchData: JSON.parse(JSON.stringify(given.initSearchData ?? {})),
    typed: '',
    applied: '',
  })

  /** The search that was submitted last, not one that is still being typed. */
  let submitted = state.searchData
  let lastLoad = 0
  let isChosenByMember = false

  const read = (reply: OptionReply<Option>) => settings.responseDataFilter?.(reply) ?? reply

  async function fetchPage(query: SearchData): Promise<PickerState<Option>['loaded']> {
    try {
      const { fetchApi, fetchDataFilter = (asked) => asked } = settings
      const { success, data } = read(await fetchApi!(fetchDataFilter(query)))
      // Where nothing is found there may be no list at all.
      if (success) return { options: data?.dataList ?? [], total: Number(data?.totalRecord ?? 0) }
    } catch (error) {
      console.warn('Failed to fetch options:', String(error))
    }
    return { options: [], total: 0, failed: true }
  }

  async function turnTo(page: number) {
    if (!settings.fetchApi) return set({ page })
    const load = ++lastLoad
    set({ page, loading: true })
    const loaded = await fetchPage({ ...submitted, pageNo: page, pageSize })
    // What was asked last counts, not what comes last.
    if (load === lastLoad) set({ loaded, loading: false })
  }

  /** The option of an earlier choice, found by a query of its own beside the pages. */
  async function showFirst(query: SearchData) {
    const { data } = read(await retryOnce((how) => settings.fetchApi!(query, how)))
    if (!data) throw new Error('The reply holds no data')
    const option = data.dataList?.[0]
    // A slow reply must not undo what the member has chosen meanwhile.
    if (!option || isChosenByMember) return
    const choice = choiceOf(option)
    set({ choices: [choice] })
    settings.report(choice.value, option)
  }
  const showValue = () =>
    set({ choices: chosenOf(isChosenByMember ? state.choices.map(({ value }) => value) : settings.value) })

  return {
    get,
    subscribe,
    /** The caller's properties of the moment. */
    follow: (latest: PickerSettings<Option>) => void (settings = latest),
    turnTo,

    /** Shows what the form opens with, and follows a fixed list that has come later. */
    preselect() {
      if (!settings.fetchApi) return showValue()
      const { initFetchDataFilter = (query) => query } = settings
      const query = initFetchDataFilter({})
      if (!query) return
      set({ isFindingFirst: true })
      showFirst(query)
        .catch((error) => {
          console.warn('Failed to init select item:', String(error))
          showValue()
        })
        .finally(() => set({ isFindingFirst: false }))
    },

    choose(option: Option) {
      isChosenByMember = true
      const choice = choiceOf(option)
      const choices = settings.isMultiple ? toggleChoice(state.choices, choice) : [choice]
      set({ choices })
      settings.report(settings.isMultiple ? choices.map(({ value }) => value) : choice.value || '', option)
    },

    setSearchData: (searchData: SearchData) => set({ searchData }),
    /** The same search again stays on its page. */
    submit() {
      if (!settings.fetchApi) return
      const isSame = sameData(state.searchData, submitted)
      submitted = state.searchData
      void turnTo(isSame ? state.page : 1)
    },

    type: (typed: string) => set({ typed }),
    applySearch() {
      if (state.typed === state.applied) return
      set({ applied: state.typed })
      void turnTo(1)
    },

    /** For a sheet that has closed. What is chosen stays. */
    startOver() {
      set({ typed: '', applied: '' })
      if (state.page !== 1) void turnTo(1)
    },
  }
}
