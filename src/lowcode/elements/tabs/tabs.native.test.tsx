/*
 * Renders the tab elements with the native pager, the collapsible container and the goods search
 * replaced by mocks, and checks which pages and tabs appear. Tests read the calls that components
 * make through refs, and report a swipe or a finished jump through callbacks that the mocks
 * captured on render. Page designs go through the real normalization and splitting before the
 * components receive them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { Provider } from 'react-redux'

import { store } from '@/store/store'
import { setUserLikes } from '@/store/userLike'

import { LangJsonProvider } from '../../langJson'
import { normalizePageDesign } from '../../pageDesign'
import { splitElementData } from '../../splitElementData'
import { TabViewsSearch } from '../TabViewsSearch'
import { BottomListTabViews } from './BottomListTabViews'
import { ListCategory } from './ListCategory'
import { TabPages } from './TabPages'

/**
 * Jest moves `jest.mock` above the imports and lets its factories use outer variables only if
 * their names start with `mock`. `select` is a placeholder until the pager renders and puts its
 * own callback there.
 */
const mockPager = { setPage: jest.fn(), select: (_position: number) => {} }
jest.mock('react-native-pager-view', () => {
  const { useImperativeHandle } = jest.requireActual('react')
  return function PagerView({ ref, children, onPageSelected }: any) {
    mockPager.select = (position) => onPageSelected({ nativeEvent: { position } })
    useImperativeHandle(ref, () => ({ setPage: mockPager.setPage }))
    return children
  }
})

const mockTabs = { jumpToTab: jest.fn(), show: (_position: number) => {} }
jest.mock('react-native-collapsible-tab-view', () => {
  const { Fragment, createElement, useImperativeHandle } = jest.requireActual('react')
  const { FlatList } = jest.requireActual('react-native')
  const Container = ({ ref, children, renderHeader, renderTabBar, onIndexChange }: any) => {
    // `show` reports that the container has settled on a page. `jumpToTab` only records its call,
    // so a test must call `show` itself to complete a jump.
    mockTabs.show = onIndexChange
    useImperativeHandle(ref, () => ({ jumpToTab: mockTabs.jumpToTab }))
    return createElement(Fragment, null, renderHeader(), renderTabBar(), children)
  }
  const Tab = ({ children }: any) => children
  return { Tabs: { Container, Tab, FlatList } }
})

/**
 * Answers with one item named after the keyword, so that a title such as "Fine cups" on the screen
 * proves which search was made.
 */
const mockSearch = jest.fn(async ({ keyword }: { keyword: string }) => ({
  success: true,
  data: { dataList: [{ id: keyword, title: `Fine ${keyword}`, price: '9' }], totalRecord: 1 },
}))
jest.mock('@/services/mallApi', () => ({
  mallApi: { globalTbGoodsItemList: (query: { keyword: string }) => mockSearch(query) },
}))
jest.mock('@/platform/pictures', () => ({}))
jest.mock('@/i18n/language', () => ({
  $t: (key: string) => key,
  currentLanguage: () => 'en',
  checkIsLargeLanguage: () => true,
}))

beforeEach(() => {
  // Forgets the calls but keeps the implementations, so `mockSearch` still answers. `show` is a
  // plain function and needs its own reset.
  jest.clearAllMocks()
  mockTabs.show = () => {}
})

test('visited tabs and the neighbours of the current one are rendered', () => {
  const pages = (current: number) => (
    <TabPages
      count={6}
      current={current}
      onChange={onChange}
      height={300}
      scrollEnabled
      renderPage={(index) => <Text>{`page ${index}`}</Text>}
    />
  )
  const onChange = jest.fn()
  const rendered = () => screen.getAllByText(/page/).map((page) => page.props.children)
  const view = render(pages(0))
  expect(rendered()).toEqual(['page 0', 'page 1'])

  view.rerender(pages(3))
  expect(mockPager.setPage).toHaveBeenCalledWith(3)
  // Page 0 stays because it was visited. Page 1 was only a neighbour of 0 and goes, while 2 and 4
  // come in as neighbours of 3.
  expect(rendered()).toEqual(['page 0', 'page 2', 'page 3', 'page 4'])

  // The member selects the first tab again before the pager has reached the other one.
  view.rerender(pages(0))
  expect(mockPager.setPage).toHaveBeenLastCalledWith(0)

  // After a swipe the pager is already at the selected tab.
  mockPager.setPage.mockClear()
  act(() => mockPager.select(4))
  expect(onChange).toHaveBeenCalledWith(4)
  view.rerender(pages(4))
  expect(mockPager.setPage).not.toHaveBeenCalled()
})

test.each(['collapsible', 'sticky'])(
  '%s tabs adapt if the shop adds or removes tabs, or changes their goods or columns',
  async (kind) => {
    const draw = (titles: string[], showStyle?: string) => {
      // Page 0 holds the tabs, so the goods of the tab at `index` are on page `index + 1`.
      const categoryConfigs = titles.map((title, index) => ({ title, link: index + 1 }))
      const goods = (keyword: string) => ({
        type: 'goodsList',
        config: {
          platformType: 'tbGlobal',
          categoryType: 'any',
          showStyle,
          mergeListData: JSON.stringify({ keyword }),
        },
      })
      const pages = normalizePageDesign([
        { elements: [{ type: 'listCategory', config: { categoryConfigs } }] },
        ...titles.map((title) => ({ elements: [goods(title)] })),
      ])!
      const renderData = splitElementData(pages[0].elements)
      return (
        <Provider store={store}>
          <LangJsonProvider setLangJson={() => {}}>
            {kind === 'sticky' ? (
              <ListCategory config={renderData.lastTabs!.config} pages={pages} />
            ) : (
              <BottomListTabViews {...{ renderData, pages }} currenPage={pages[0]} bindData={{}} />
            )}
          </LangJsonProvider>
        </Provider>
      )
    }
    const { rerender } = render(draw([]))
    rerender(draw(['cups', 'hats', 'bags']))
    await screen.findByText('Fine cups')
    expect(screen.getByRole('tab', { name: 'cups', selected: true })).toBeTruthy()
    fireEvent.press(screen.getByRole('tab', { name: 'bags' }))
    // Completes the jump to the third tab. If no collapsible container has rendered, `show` is
    // still the empty function from `beforeEach`.
    act(() => mockTabs.show(2))

    // The selected index 2 no longer exists among two tabs, so the selection must fall back to the
    // last one, index 1.
    rerender(draw(['shoes', 'lamps'], 'col'))
    await screen.findByText('Fine lamps')
    expect(screen.queryByText('Fine cups')).toBeNull()
    expect(screen.getByRole('tab', { name: 'lamps', selected: true })).toBeTruthy()
  },
)

test('collapsible tabs skip categories without goods, and distinguish tabs with equal titles', async () => {
  const goods = (keyword: string) => ({
    elements: [
      { type: 'goodsList', config: { platformType: 'tbGlobal', mergeListData: JSON.stringify({ keyword }) } },
    ],
  })
  const categoryConfigs = [
    { title: 'Same', link: 1 },
    { title: 'Nothing', link: 2 },
    // Page designs may contain `null` entries.
    null,
    { title: 'Same', link: 3 },
  ]
  const pages = normalizePageDesign([
    { elements: [{ type: 'listCategory', config: { categoryConfigs } }] },
    goods('cups'),
    { elements: [] },
    goods('hats'),
  ])!
  render(
    <Provider store={store}>
      <LangJsonProvider setLangJson={() => {}}>
        <BottomListTabViews
          renderData={splitElementData(pages[0].elements)}
          currenPage={pages[0]}
          pages={pages}
          bindData={{}}
        />
      </LangJsonProvider>
    </Provider>,
  )
  expect(await screen.findByText('Fine cups')).toBeTruthy()
  expect(await screen.findByText('Fine hats')).toBeTruthy()
  // One search for each category that has a goods list: `Nothing` must not cause a third one.
  expect(mockSearch).toHaveBeenCalledTimes(2)

  const selected = () => screen.getAllByRole('tab').map((tab) => tab.props.accessibilityState?.selected)
  expect(selected()).toEqual([true, false, false])
  fireEvent.press(screen.getAllByRole('tab')[2])
  // The name of a collapsible tab is the index of its category as a string, which keeps both
  // `Same` tabs apart. Normalization has removed `null`, so the second `Same` is category 2, not
  // 3.
  expect(mockTabs.jumpToTab).toHaveBeenCalledWith('2')
  // The container counts only the pages with goods: its position 1 is the page of hats, which
  // belongs to category 2.
  act(() => mockTabs.show(1))
  expect(selected()).toEqual([false, false, true])
})

test("the search bar suggests the member's interests in their language", async () => {
  const results = [{ sourceText: '杯子', translatedText: 'Cups' }]
  jest.spyOn(global, 'fetch').mockResolvedValue(Response.json({ data: { results } }))
  store.dispatch(setUserLikes({ likeTypes: '杯子' }))
  render(<TabViewsSearch />)
  await screen.findByText('Cups')
})
