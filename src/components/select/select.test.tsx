/*
 * Checks searching, paging and selecting in the select components, partly by calling the pure
 * functions and `createOptionPicker`, mostly by rendering a component and acting on it through the
 * shared `screen`. The short helpers below find elements by text, placeholder or role, so a test
 * reads as a series of user actions. Time is faked for all tests, so loads and closing sheets
 * finish only when a test awaits `pass`, or answers a request itself as the `FetchOption` tests
 * do.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef, useState, type ComponentProps } from 'react'

import type { PopupHandle } from '../overlays/popupHandle'
import { categories } from './categories'
import { CategoriesPopupSelect } from './CategoriesPopupSelect'
import { CustomerPicker } from './CustomerPicker'
import { FetchOption } from './FetchOption'
import { filterOptions, searchRules } from './filterOptions'
import { pageEntries } from './pageEntries'
import { Pagination } from './Pagination'
import { RadioGroup } from './RadioGroup'
import { SearchableOptionSheet } from './SearchableOptionSheet'
import { SelectPicker, type SelectPickerHandle } from './SelectPicker'
import { createOptionPicker, type OptionReply, type SearchData } from './optionPicker'

// `$t` returns its key, so translated texts are looked up by keys such as `actions.retry`, while
// literals such as `下一页` are texts that the components show as they are.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.useFakeTimers()

const press = (name: string | RegExp) => fireEvent.press(screen.getByText(name))
const type = (placeholder: string, text: string) =>
  fireEvent.changeText(screen.getByPlaceholderText(placeholder), text)
const submit = (placeholder: string) => fireEvent(screen.getByPlaceholderText(placeholder), 'submitEditing')
/**
 * The async `act` also lets pending promises settle, so this finishes mocked requests as well as
 * timers. A test that skips it after closing a sheet would still see the old state.
 */
const pass = (time = 1000) => act(async () => jest.advanceTimersByTime(time))
/**
 * Reads the label from `aria-label` or else from the nested text, and the checked state from
 * whichever of the two accessibility props is set. `queryAllByRole` returns an empty array without
 * matches, so a closed sheet gives `[]` instead of an error.
 */
const rowsOf = (role: 'radio' | 'checkbox') =>
  screen.queryAllByRole(role).map((row) => ({
    label: row.props['aria-label'] ?? textIn(row),
    chosen: row.props.accessibilityState?.checked ?? row.props['aria-checked'],
  }))
/**
 * Joins the strings of all nested elements, since the text of a row may be split over several of
 * them.
 */
const textIn = (node: ReturnType<typeof screen.getByText>): string =>
  node.children.map((child) => (typeof child === 'string' ? child : textIn(child))).join('')
const labels = (role: 'radio' | 'checkbox' = 'radio') => rowsOf(role).map(({ label }) => label)

const countries = [
  { value: 'TW', label: 'Taiwan' },
  { value: 'JP', label: 'Japan' },
  { value: 'TH', label: 'Thailand' },
]

// Only the check for an empty search trims the text; the needle keeps its spaces. With
// `optionSheet`, two spaces are trimmed to nothing and list everything, yet ` an` still needs the
// space and so finds `x any` but not `xAny`. With `picker`, a single space is a search of its own.
test.each<[string, keyof typeof searchRules, string, (string | undefined)[]]>([
  ['ignores upper and lower case', 'optionSheet', 'AN', ['xAny', 'x any']],
  ['finds a single space', 'picker', ' ', ['x any']],
  ['respects upper and lower case', 'picker', 'an', ['x any']],
  ['lists everything for spaces', 'optionSheet', '  ', ['xAny', 'x any', undefined]],
  ['finds a space before a word', 'optionSheet', ' an', ['x any']],
  ['finds an option by its value', 'tabs', 'k7', ['xAny']],
  ['lists everything without a text', 'picker', '', ['xAny', 'x any', undefined]],
])('a search %s', (_, rule, text, found) => {
  // The last option has no label, which `textOf` turns into an empty string: it is listed without
  // a search, but no label search finds it. The numeric values show that values are converted to
  // strings before they are searched.
  const options = [{ label: 'xAny', value: 'K7' }, { label: 'x any', value: 8 }, { value: 9 }]
  expect(filterOptions(options, text, searchRules[rule]).map(({ label }) => label)).toEqual(found)
})

// The width is 7, so half of it is 4. Page 5 of 10 is the last one with two ellipses, as 5 + 2 <=
// 10 - 4 + 1. Page 6 fails that check and gets the end block, which starts at min(6 - 4 + 1, 10 -
// 7 + 1) + 1 = 4. Without pages, page 1 is still shown.
test.each([
  [0, 1, '1'],
  [7, 7, '1 2 3 4 5 6 7'],
  [10, 4, '1 2 3 4 5 6 ... 10'],
  [10, 5, '1 ... 3 4 5 6 7 ... 10'],
  [10, 6, '1 ... 4 5 6 7 8 9 10'],
  [10, 10, '1 ... 5 6 7 8 9 10'],
  [20, 10, '1 ... 8 9 10 11 12 ... 20'],
  [20, 16, '1 ... 14 15 16 17 18 19 20'],
  [20, 17, '1 ... 15 16 17 18 19 20'],
  [8, 5, '1 ... 3 4 5 6 7 8'],
])('with %i pages, the pagination of page %i shows %s', (pages, current, entries) => {
  expect(pageEntries(pages, current, 7).join(' ')).toBe(entries)
})

test('a pagination reacts to its buttons, numbers and ellipses, and cycles through the page sizes', () => {
  const onChange = jest.fn()
  const onPageSizeChange = jest.fn()
  render(
    <Pagination
      total={1000}
      pageSize={50}
      current={12}
      showPageSize
      onChange={onChange}
      onPageSizeChange={onPageSizeChange}
    />,
  )
  // 1000 rows at 50 per page make 20 pages. The left ellipsis leads from 12 to 7, the right one
  // from 7 back to 12, although the `current` prop stays 12: the component follows its own page
  // here.
  fireEvent.press(screen.getAllByText('...')[0])
  fireEvent.press(screen.getAllByText('...')[1])
  press('20')
  press('下一页')
  press('上一页')
  press(/^1$/)
  press('上一页')
  // Seven presses give five calls, because "next" on page 20 and "previous" on page 1 report
  // nothing.
  expect(onChange.mock.calls).toEqual([
    ['current', 7],
    ['current', 12],
    ['current', 20],
    ['prev', 19],
    ['current', 1],
  ])
  // Each press reports the next size, and the button then shows that size. After 500 the cycle
  // starts again at 20.
  press('50 条/页')
  press('100 条/页')
  press('500 条/页')
  expect(onPageSizeChange.mock.calls).toEqual([[100], [500], [20]])
})

describe('SelectPicker', () => {
  test('shows the option with exactly the given value, filters the list and reports a selection', async () => {
    const onChange = jest.fn()
    const numbered = [{ value: 1, label: 'Air' }]
    const props = { options: countries, onChange, placeholder: 'Destination', showSearch: true }
    const { rerender } = render(<SelectPicker {...props} value="JP" />)
    press('Japan')
    expect(rowsOf('radio').filter(({ chosen }) => chosen)).toEqual([{ label: 'Japan', chosen: true }])
    type('search...', 'tai')
    expect(labels()).toEqual(['Taiwan'])
    type('search...', 'zz')
    expect(screen.getByText('no result')).toBeTruthy()
    type('search...', 'LAND')
    press('Thailand')
    expect(onChange).toHaveBeenCalledWith('TH', countries[2])
    await pass()
    // The caller has not passed the new value back, so the field still shows Japan. All three
    // options are listed again, so the search for `LAND` did not survive closing.
    press('Japan')
    expect(labels()).toHaveLength(3)

    // The text `"1"` does not select the number `1` here, so the placeholder appears. This is
    // stricter than `isSameValue` in `selection.ts`, which compares values as strings.
    rerender(<SelectPicker<object, string | number> {...props} options={numbered} value="1" />)
    expect(screen.getByText('Destination')).toBeVisible()
  })

  test('finds options by their translation, and by their source text in either Chinese script', async () => {
    // The keys are the source labels and the values the translations shown. The row is found by
    // either, even when the typed script differs from that of the source label.
    const names: Record<string, string> = { 中國臺灣: 'Taiwan', 日本: 'Japan' }
    const options = Object.keys(names).map((label) => ({ value: label, label }))
    render(
      <SelectPicker
        options={options}
        onChange={jest.fn()}
        showSearch
        textShowFilter={(name) => names[name]}
      />,
    )
    press('請選擇')
    await pass()
    for (const text of ['taiwan', '台湾', '台灣', '臺灣']) {
      type('search...', text)
      expect(labels()).toEqual(['Taiwan'])
    }
  })

  // An empty string counts as a value chosen by the caller and is left alone; only `null` lets
  // `autoSelectFirst` pick Taiwan. `disabled` keeps the sheet from opening, but stops neither this
  // automatic selection nor `handleSelect` on the ref.
  test('loads its list for each value and selects the first option only for null', async () => {
    const ref = createRef<SelectPickerHandle<(typeof countries)[0]>>()
    const onChange = jest.fn()
    const onLoad = jest.fn()
    const show = (value?: string | null) => (
      <SelectPicker
        ref={ref}
        fetchApi={async () => ({ data: countries })}
        responseDataFilter={({ data }) => data}
        onLoadOptionsSuccess={onLoad}
        value={value}
        onChange={onChange}
        autoSelectFirst
        disabled
      />
    )
    const { rerender } = render(show(''))
    await pass()
    expect(onChange).not.toHaveBeenCalled()
    rerender(show(null))
    await pass()
    expect(onChange.mock.calls).toEqual([['TW', countries[0]]])
    expect(onLoad).toHaveBeenCalledTimes(2)

    expect(ref.current!.options).toEqual(countries)
    press('請選擇')
    expect(labels()).toEqual([])
    act(() => ref.current!.handleSelect(countries[1]))
    expect(onChange).toHaveBeenLastCalledWith('JP', countries[1])
  })

  test('offers a retry if the options failed to load', async () => {
    jest.spyOn(console, 'warn').mockImplementation()
    // Only the first call is rejected. Later calls use the default implementation, so the retry
    // succeeds.
    const fetchApi = jest.fn(async () => countries).mockRejectedValueOnce(new Error('no connection'))
    render(<SelectPicker fetchApi={fetchApi} onChange={jest.fn()} />)
    await pass()
    press('請選擇')
    press('actions.retry')
    await pass()
    expect(labels()).toEqual(['Taiwan', 'Japan', 'Thailand'])
  })
})

describe('CustomerPicker', () => {
  const numbered = [1, 2, 3, 4, 5].map((value) => ({ value, label: `Card ${value}` }))

  test('keeps several selected options in their order, also when it is re-rendered with new arrays', () => {
    const onChange = jest.fn()
    // Each call builds new arrays with equal content, as a caller that writes its props inline
    // would. The selection must survive that, so a comparison by identity would fail this test.
    const show = () => (
      <CustomerPicker<{ value: number; label: string }, number | string>
        options={numbered.map((option) => ({ ...option }))}
        value={['3']}
        onChange={onChange}
      />
    )
    const { rerender } = render(show())
    press('Card 3')
    press('Card 1')
    rerender(show())
    expect(screen.getByText('Card 3,Card 1')).toBeTruthy()
    fireEvent.press(screen.getAllByText('Card 3').at(-1)!)
    // The caller's `'3'` matches the number 3 and stays a string when `1` is added behind it.
    // Pressing Card 3 again removes it by the same string comparison, which leaves `[1]`.
    expect(onChange.mock.calls.map(([values]) => values)).toEqual([['3', 1], [1]])
  })

  test('searches on submit, starting at page 1, and closes after a single selection', async () => {
    const onChange = jest.fn()
    render(
      <CustomerPicker
        options={numbered}
        onChange={onChange}
        mutiple={false}
        search
        pagination
        pageSize={2}
        placeholder="Card"
      />,
    )
    press('Card')
    press('下一页')
    press('下一页')
    // Five options at two per page make three pages, the last with a single option.
    expect(labels()).toEqual(['Card 5'])
    type('text.pleaseInput', 'Card')
    // Typing alone changes neither list nor page. Submitting does: all five cards match, so the
    // return to page 1 is what shows.
    expect(screen.getByText('3 / 3')).toBeTruthy()
    submit('text.pleaseInput')
    expect(labels()).toEqual(['Card 1', 'Card 2'])
    press('Card 2')
    await pass()
    expect(onChange.mock.calls).toEqual([[2, numbered[1]]])
    expect(labels()).toEqual([])
  })

  test('stays closed while disabled', () => {
    const ref = createRef<PopupHandle>()
    render(<CustomerPicker ref={ref} disabled placeholder="Coupon" />)
    press('Coupon')
    // Opening through the ref must be blocked as well, not just the press on the field. With no
    // options, an open sheet would show `暂无选项`.
    act(() => ref.current!.open())
    expect(screen.queryByText('暂无选项')).toBeNull()
  })
})

describe('FetchOption', () => {
  interface Outlet {
    value: string
    label: string
  }
  type Props = Partial<ComponentProps<typeof FetchOption<Outlet>>>
  const outlet = (name: string | number) => ({ value: `TP${name}`, label: `Outlet ${name}` })

  /** Mock back end whose responses are sent by the test. */
  function open(props: Props = {}) {
    // Requests stay in the order they were sent and remain pending until `respond` is called, so a
    // test can answer them late or out of order.
    const requests: {
      query: SearchData
      respond: (names: (string | number)[], total?: number) => Promise<void>
    }[] = []
    const fetchApi = (query: SearchData) =>
      new Promise<OptionReply<Outlet>>((resolve) =>
        requests.push({
          query,
          // A negative total stands for a failed response, as it sets `success` to false. The
          // default of 95 leaves further pages to turn to at ten per page.
          respond: (names, totalRecord = 95) =>
            act(async () =>
              resolve({ success: totalRecord >= 0, data: { dataList: names.map(outlet), totalRecord } }),
            ),
        }),
      )
    // Replaced on each render by the functions that the component passes to its search form, so
    // `search` uses the current ones.
    let form = { submit: () => {}, set: (_: SearchData) => {} }
    // `initFetchDataFilter` returns `false` so that only page requests are recorded. `props` comes
    // last and can override this.
    render(
      <FetchOption<Outlet>
        fetchApi={fetchApi}
        initFetchDataFilter={() => false}
        renderSearchForm={(_, send, set) => {
          form = { submit: send, set }
          return null
        }}
        pagination
        pageSize={10}
        placeholder="Outlet"
        {...(props as object)}
      />,
    )
    // Data is set and submitted within one `act`, before a new render, so the submit has to read
    // the newest data rather than what was last rendered.
    const search = (data: SearchData) =>
      act(() => {
        form.set(data)
        form.submit()
      })
    return { requests, search, last: () => requests.at(-1)! }
  }

  test('shows page 1 of a new search and drops stale responses', async () => {
    const { requests, search, last } = open({ initSearchData: { key: 'siteName' } })
    fireEvent.press(screen.getAllByText('Outlet')[0])
    await last().respond([1])
    press('text.nextPage')
    press('text.nextPage')
    expect(last().query).toEqual({ key: 'siteName', pageNo: 3, pageSize: 10 })
    // Unchanged search data reloads the current page 3; the changed data below starts again at
    // page 1.
    search({ key: 'siteName' })
    expect(last().query.pageNo).toBe(3)
    search({ key: 'siteName', value: 'Song' })
    expect(last().query).toEqual({ key: 'siteName', value: 'Song', pageNo: 1, pageSize: 10 })

    await last().respond(['Songshan'], 1)
    // `requests[2]` is the earlier request for page 3. Its answer arrives after that of the newest
    // request and must not replace the list.
    await requests[2].respond([21])
    expect(labels('checkbox')).toEqual(['Outlet Songshan'])
    expect(screen.getByText('共 1 条')).toBeTruthy()
  })

  test('selects its initial option, unless the member has already selected another one', async () => {
    const onChange = jest.fn()
    const props: Props = { mutiple: false, initFetchDataFilter: () => ({ siteCode: 'TP42' }), onChange }
    const first = open(props)
    expect(first.requests.map(({ query }) => query)).toEqual([
      { pageNo: 1, pageSize: 10 },
      { siteCode: 'TP42' },
    ])
    await first.requests[1].respond([42])
    expect(screen.getByText('Outlet 42')).toBeTruthy()
    expect(onChange.mock.calls).toEqual([['TP42', outlet(42)]])
    screen.unmount()

    const second = open(props)
    fireEvent.press(screen.getAllByText('messages.loading')[0])
    await second.requests[0].respond([7])
    press('Outlet 7')
    // The initial option arrives after the member has picked Outlet 7, so it must be neither shown
    // nor reported.
    await second.requests[1].respond([42])
    await pass()
    expect(screen.getByText('Outlet 7')).toBeTruthy()
    expect(onChange).toHaveBeenLastCalledWith('TP7', outlet(7))
  })

  test('offers a retry for a failed page, and returns to page 1 after closing', async () => {
    const { last } = open({ mutiple: false })
    fireEvent.press(screen.getAllByText('Outlet')[0])
    await last().respond([1])
    press('text.nextPage')
    await last().respond([], -1)
    expect(screen.getByText('feedback.loadFailed')).toBeVisible()
    press('actions.retry')
    expect(last().query.pageNo).toBe(2)
    await last().respond([11])
    press('Outlet 11')
    await pass()
    // Selecting closes the sheet, and the reset after closing requests page 1 again because the
    // picker was on page 2.
    expect(last().query.pageNo).toBe(1)
  })

  test('pages through a fixed list', () => {
    const options = Array.from({ length: 45 }, (_, index) => outlet(index + 1))
    render(<FetchOption options={options} value={['TP2']} pagination pageSize={20} />)
    press('Outlet 2')
    press('text.nextPage')
    press('text.nextPage')
    expect(labels('checkbox')).toEqual([41, 42, 43, 44, 45].map((number) => `Outlet ${number}`))
  })

  test("shows the label of its value once a fixed list is loaded, and then keeps the member's selection", () => {
    const report = jest.fn()
    const keys = { labelKey: 'label', valueKey: 'value', pagination: false, isMultiple: true }
    const settings = (value: string[], options: Outlet[]) => ({ ...keys, value, options, report })
    const picker = createOptionPicker(settings(['JP'], []), 10)
    // Does what a component does after a render: the settings go first, because `preselect` reads
    // the options and the value from them.
    const follow = (...next: Parameters<typeof settings>) => {
      picker.setSettings(settings(...next))
      picker.preselect()
      return picker.get().choices.map(({ label }) => label)
    }
    expect(follow(['JP'], countries)).toEqual(['Japan'])
    picker.choose(countries[0])
    expect(report).toHaveBeenCalledWith(['JP', 'TW'], countries[0])
    // The caller's value is now empty, but after `choose` the member's selection wins, and only
    // its labels are looked up again in the new options.
    expect(follow([], countries.slice(0, 2))).toEqual(['Japan', 'Taiwan'])
  })
})

test('SearchableOptionSheet opens without the last search and reports the option', async () => {
  const ref = createRef<PopupHandle>()
  const onSelect = jest.fn()
  render(
    <SearchableOptionSheet ref={ref} options={countries} selectedValue="JP" onSelect={onSelect} searchable />,
  )
  act(() => ref.current!.open())
  type('搜索...', 'zz')
  expect(screen.getByText('未找到匹配项')).toBeVisible()
  act(() => ref.current!.close())
  await pass()
  act(() => ref.current!.open())
  press('Japan')
  expect(onSelect).toHaveBeenCalledWith(countries[1])
})

test('RadioGroup reports each press, except on a disabled option', () => {
  const onChange = jest.fn()
  const options = [
    { text: 'Yes', value: 1 },
    { text: 'No', value: 0, disabled: true },
  ]
  render(<RadioGroup options={options} value={1} onChange={onChange} />)
  press('Yes')
  press('No')
  // Pressing the option that is already selected still reports it.
  expect(onChange.mock.calls).toEqual([[1]])
})

test('CategoriesPopupSelect selects a category in its group, and reopens unchanged if it was only closed', async () => {
  expect(categories.flatMap(({ subcategories }) => subcategories)).toHaveLength(92)
  // Holds the value in state, so that a selected category comes back to the component as its new
  // `value`.
  function Line() {
    const [name, setName] = useState('旧名称')
    return <CategoriesPopupSelect value={name} onValueChange={setName} />
  }
  render(<Line />)
  press('旧名称')
  press('成人用品')
  fireEvent.press(screen.getByLabelText('actions.close'))
  await pass()
  press('旧名称')
  // The subcategory is pressed without opening its group again, so the group chosen before closing
  // must still be shown.
  press('计生用品')
  await pass()
  press('计生用品')
  press('成人用品')
  expect(rowsOf('radio').filter(({ chosen }) => chosen)).toEqual([{ label: '计生用品', chosen: true }])
})
