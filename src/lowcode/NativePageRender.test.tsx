/*
 * Runs `NativePageRender` with a mocked back end and real storage code, and reads the words on the
 * screen to tell which design is shown. `open` returns the words of the first render and then
 * waits for the reply, so that a test can compare both moments. The tests cover the cached design,
 * failures with a retry, tabs that throw, and footers. The last one calls `splitElementData`
 * directly, without rendering.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { Provider } from 'react-redux'

import { localStorage } from '@/base/storage'
import { mainApi } from '@/services/mainApi'
import { store } from '@/store/store'

import { registerElements } from './ElementView'
import { NativePageRender, type NativePageRenderProps } from './NativePageRender'
import { splitElementData } from './splitElementData'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mainApi', () => ({ mainApi: { getActivePage: jest.fn() } }))

const text = (words: string, config = {}) => ({ type: 'textItem', config: { text: words, ...config } })
const design = (...elements: unknown[]) => [{ info: {}, elements }]
/**
 * Without `areaData`, the request still succeeds, but its list has no record.
 */
const mockDesign = (areaData?: string) =>
  jest
    .mocked(mainApi.getActivePage)
    .mockResolvedValue({ success: true, data: { dataList: areaData ? [{ areaData }] : [] } })

const open = async (props: Partial<NativePageRenderProps>) => {
  render(
    <Provider store={store}>
      <NativePageRender bindData={{}} {...props} />
    </Provider>,
  )
  // Read before the mocked reply can settle, so these words come from the cache or the initial
  // state.
  const atOnce = words()
  await act(async () => {})
  return atOnce
}
/**
 * `screen` refers to the latest `render`, so pages opened earlier in the same test don't count.
 */
const words = () => screen.queryAllByText(/.+/).map((one) => one.props.children)

beforeEach(() => {
  // This forgets the calls but keeps the mocked replies, so each test that loads a design sets its
  // own.
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  localStorage.clear()
})

test('a page shows its cached design at once, and keeps it until there is a valid new one', async () => {
  const key = 'renderPageDataCache--home'
  localStorage.setItem(key, JSON.stringify(design(text('old'))))
  // Rejects one request only. The replies after it come from `mockDesign`.
  jest.mocked(mainApi.getActivePage).mockRejectedValueOnce(new Error('offline'))
  expect(await open({ url: 'home', isSaveCache: true })).toEqual(['old'])
  expect(words()).toEqual(['old'])
  expect(jest.mocked(mainApi.getActivePage).mock.calls[0][0]).toEqual({ url: 'home', pageNo: 1, pageSize: 1 })

  // In turn: no record, broken JSON, a design without pages, and a page without elements. None may
  // replace the cached design.
  for (const useless of [undefined, '{', '[]', '[{"info":{}}]']) {
    mockDesign(useless)
    await open({ url: 'home', isSaveCache: true })
    expect(words()).toEqual(['old'])
  }

  // The `null` is a second element of the page, not part of the text's configuration. The page has
  // to skip it and still show `new`.
  const fresh = JSON.stringify(design(text('new'), null))
  mockDesign(fresh)
  await open({ url: 'home', isSaveCache: true })
  expect(words()).toEqual(['new'])
  // The cache holds the reply's string unchanged, including the `null` element.
  expect(localStorage.getItem(key)).toBe(fresh)
})

test('a page offers a retry if its design failed to load, or if it has no id', async () => {
  jest.mocked(mainApi.getActivePage).mockRejectedValue(new Error('offline'))
  await open({ url: 'home', renderFailure: (retry) => <Text onPress={retry}>again</Text> })
  // The new reply has to be in place before the press, which sends the next request.
  mockDesign(JSON.stringify(design(text('here'))))
  fireEvent.press(screen.getByText('again'))
  await act(async () => {})
  expect(words()).toEqual(['here'])

  await open({ renderFailure: (retry) => <Text onPress={retry}>again</Text> })
  fireEvent.press(screen.getByText('again'))
  // The mock would still answer with `here`, but a page without `id` and `url` keeps offering the
  // retry.
  expect(words()).toEqual(['again'])
})

test("tabs that throw don't affect the rest of the page, and return with a corrected design", async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {})
  const Tabs = ({ config }: { config: { titles: string[] } }) => <Text>{config.titles.join()}</Text>
  // `inside` can be empty because the page renders its tabs through `ElementView`, which doesn't
  // check it. The registry is shared, so this view stays for the rest of the module.
  registerElements({ ListCategory: { inside: [], view: Tabs } })
  const page = (titles: unknown) =>
    JSON.stringify(design(text('body'), { type: 'listCategory', config: { titles } }))
  // The string `'none'` has no `join`, so the tabs of the cached design throw. The loaded titles
  // are an array and give `new,hot`.
  localStorage.setItem('renderPageDataCache--home', page('none'))
  mockDesign(page(['new', 'hot']))
  expect(await open({ url: 'home', isSaveCache: true })).toEqual(['body'])
  // The loaded design brings a new `config` object, which makes the error boundary render the tabs
  // again.
  expect(words()).toEqual(['body', 'new,hot'])
})

test('footers are shown below the page, unless the app has its own tab bar', async () => {
  // The footer comes first in the design, so the expected order shows that it is moved below the
  // body.
  mockDesign(JSON.stringify(design(text('foot', { isFooter: true }), text('body'))))
  await open({ id: '5' })
  expect(words()).toEqual(['body', 'foot'])
  await open({ id: '5', hideRenderTabBar: true })
  expect(words()).toEqual(['body'])
  jest.mocked(mainApi.getActivePage).mockClear()
  // Empty strings count as a missing id and URL, so no request is sent.
  await open({ id: '', url: '' })
  expect(mainApi.getActivePage).not.toHaveBeenCalled()
})

test('elements are sorted by where they are rendered', () => {
  const elements = [
    'listCategory',
    'designHeader',
    'searchBar',
    'designHeader',
    'bottomTabBar',
    'listCategory',
  ].map((type, orgIdx) => ({ type, config: {}, orgIdx }))
  // Replaces each element by its `orgIdx`, its position in the input. `[one].flat()` treats a
  // single element and a list alike.
  const places = (list = elements) =>
    Object.entries(splitElementData(list)).map(([name, one]) => [
      name,
      [one].flat().map((element) => element?.orgIdx),
    ])
  // Of two headers or two tab elements, the last wins: 3 and 5. The earlier tabs stay in the body
  // as 0, while the earlier header, 1, is dropped.
  expect(Object.fromEntries(places())).toEqual({
    boxEles: [0],
    footers: [4],
    designHeader: [3],
    header: [2],
    lastTabs: [5],
  })
  const feeder = { type: 'goodsList', config: { selectCategory: 1, categoryType: 'a' }, orgIdx: 0 }
  // A goods list that follows a category choice appears nowhere if the page has no tabs. The other
  // keys have to be absent: one set to `undefined` would show up here as `[undefined]`.
  expect(Object.fromEntries(places([feeder]))).toEqual({ boxEles: [], footers: [] })
})
