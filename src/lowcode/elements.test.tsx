/*
 * Renders small designs through `CustomerLayout` and checks the texts, links and redraws that
 * result. `text` and `layout` build a design, `page` adds the providers that elements need, and
 * `words` reads back what is shown. The element table has to be imported for its side effect, or
 * no type would be known. The store and the registered elements are shared by the tests, so each
 * test sets the currency or types that it depends on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useLayoutEffect, type ReactNode } from 'react'
import { Text } from 'react-native'
import { Provider } from 'react-redux'

import { tpx } from '@/base/scale'
import { setCurrencyList, setSelectedCurrencyCode } from '@/store/app'
import { store } from '@/store/store'
import { urlToPage } from '@/utils/linkAction'

import { CustomerLayout } from './CustomerLayout'
import './elementTable'
import { IconItem } from './elements/IconItem'
import { RowCategory } from './elements/RowCategory'
import { TextItem } from './elements/TextItem'
import { WebViewItem } from './elements/WebViewItem'
import { registerElements } from './ElementView'
import { LangJsonProvider } from './langJson'
import type { BindData } from './pageDesign'
import { ScriptToolsProvider } from './scriptTools'

// The fixed language decides which entries of `langJson` apply.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'zh-TW' }))
// Presses are recorded instead of navigating; the rest of the module stays real.
jest.mock('@/utils/linkAction', () => ({
  ...jest.requireActual('@/utils/linkAction'),
  urlToPage: jest.fn(),
}))

/**
 * The entries cover an exact language tag, a related tag (`zh-Hant` for `zh-TW`) and an empty
 * translation, for which the original text is shown.
 */
const langJson = { 你好: { 'zh-TW': '您好' }, 包裹: { 'zh-Hant': '郵包', en: 'Parcel' }, 空: { 'zh-TW': '' } }
/**
 * `none` is 0 to tell a value that is merely falsy from a missing one.
 */
const bindData = { user: { name: 'Lin', hidden: false, picture: '' }, index: { arrived: 5, none: 0 } }

const page = (children: ReactNode) => (
  <Provider store={store}>
    <LangJsonProvider langJson={langJson} setLangJson={() => {}}>
      <ScriptToolsProvider>{children}</ScriptToolsProvider>
    </LangJsonProvider>
  </Provider>
)
const layout = (elements: object[], data: BindData = bindData) =>
  page(<CustomerLayout disabled setPages={[{ elements }]} bindData={data} />)
const text = (config: object) => ({ type: 'textItem', config })
/**
 * Children may be one string or an array of parts, so both are joined to one string per text
 * element.
 */
const words = () => screen.queryAllByText(/.*/).map((one) => [one.props.children].flat().join(''))

beforeEach(() => {
  // Clears the recorded calls, as the tests below compare complete call lists.
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

// A missing path falls back to `text`, but 0 is shown as `0`. Inside a template, a missing path
// becomes an empty string.
test.each([
  [{ text: 'Hi' }, 'Hi'],
  [{ text: 'Hi', bindDataKey: 'user.name' }, 'Lin'],
  [{ text: 'Hi', bindDataKey: 'user.nothing' }, 'Hi'],
  [{ text: 'Hi', bindDataKey: 'index.none' }, '0'],
  [{ text: 'Hi', bindDataKey: 'In ${index.arrived}, out ${index.nope}' }, 'In 5, out '],
  [{ text: '你好' }, '您好'],
  [{ text: '包裹' }, '郵包'],
  [{ text: '空' }, '空'],
])('a text with %j shows "%s"', (config, shown) => {
  render(layout([text(config)]))
  expect(words()).toEqual([shown])
})

test("show and hide keys also apply to the element's box", () => {
  // The margin would leave a gap if only the text were hidden and its box stayed. The second
  // element is hidden because 5 > 4.
  const box = { margin: { top: 20 }, text: 'x' }
  render(
    layout([
      text({ ...box, bindDataShowKey: 'user.nothing' }),
      text({ ...box, bindDataHideKey: 'bindData.index.arrived > 4' }),
    ]),
  )
  expect(screen.toJSON()).toMatchObject({ type: 'View', children: null })
})

test("an element that throws doesn't affect the others", () => {
  // React and the element's error guard log caught errors, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => {})
  render(
    layout([
      text({ text: 'before' }),
      text({ text: 'broken', styles: 5 }),
      { type: 'row', config: { children: 'none' } },
      { type: 'nobodyKnows', config: {} },
      { config: {} },
      text({ text: 'script', filterScript: 'config.text = "seen"; window.alert(1)' }),
    ]),
  )
  // The last script sets the text before its second statement, so `seen` appears whatever becomes
  // of the `alert` call.
  expect(words()).toEqual(['before', 'seen'])
})

test('warns developers once about an element that is not allowed in a layout', () => {
  // `ImageGrid` is registered for pages only. It stands in the layout twice, yet one warning is
  // expected.
  const grid = { type: 'imageGrid', config: {} }
  render(layout([grid, text({ text: 'next' }), grid]))
  expect(words()).toEqual(['next'])
  expect(jest.mocked(console.warn).mock.calls).toEqual([[expect.stringContaining('"ImageGrid"')]])
})

test('native views get numbers for numeric and empty strings, and strings for titles that are numbers', () => {
  const entry = { title: 2024 as never, link: { type: 'appPage', value: '/news' } }
  const style = { opacity: '.5' as never }
  render(
    page(
      <>
        <TextItem config={{ text: 'x', fontSize: '18' as never }} bindData={{}} />
        <RowCategory config={{ designId: 1, categoryConfigs: [entry] }} bindData={{}} />
        <WebViewItem config={{ url: 'https://shop.test/', style }} bindData={{}} />
        <IconItem config={{ iconType: 'right', iconSize: '' }} bindData={{}} />
      </>,
    ),
  )
  // In the serialized tree, numbers and strings differ by their quotes: `"fontSize":18` wouldn't
  // match `"fontSize":"18"`. The empty `iconSize` is expected to fall back to 24.
  const drawn = JSON.stringify(screen.toJSON())
  for (const value of [
    '"fontSize":18',
    '"accessibilityLabel":"2024"',
    '"opacity":0.5',
    `"width":${tpx(24)}`,
  ]) {
    expect(drawn).toContain(value)
  }
})

test('scripts start from the original settings on each run, and use the selected currency', () => {
  store.dispatch(
    setCurrencyList([
      {
        fromCurrencyCode: 'CNY',
        toCurrencyCode: 'TWD',
        exchangeRate: 4.5,
        activeFlag: true,
        deleteFlag: false,
      },
    ]),
  )
  store.dispatch(setSelectedCurrencyCode('CNY'))
  const priced = text({
    text: '100',
    filterScript: 'config.text = getCurrencySymbol() + convertAmount(config.text / bindData.parts)',
  })
  // With 2 parts, the script turns 100 into 50. If it overwrote the design's own `text`, the third
  // render would start from an earlier result and differ from the first.
  const { rerender } = render(layout([priced], { parts: 2 }))
  const first = words()[0]
  rerender(layout([priced], { parts: 4 }))
  rerender(layout([priced], { parts: 2 }))
  expect(words()[0]).toBe(first)
  expect(first).toContain('50')
  act(() => void store.dispatch(setSelectedCurrencyCode('TWD')))
  // 100 / 2 = 50 yuan, times the rate 4.5, is 225.
  expect(words()[0]).toBe('NT$225')
  act(() => void store.dispatch(setCurrencyList([])))
  // Without a rate, the amount becomes `--`, as 50 behind the symbol `NT$` would be a wrong price.
  expect(words()[0]).toBe('NT$--')
})

test('a press opens the innermost link', () => {
  const link = (value: string) => ({ clickAction: { type: 'appPage', value } })
  const items = [text({ text: 'inner', ...link('/inner') }), text({ text: 'plain' })]
  const row = {
    type: 'row',
    config: { ...link(''), children: [{ type: 'col', config: { items, ...link('/col') } }] },
  }
  render(layout([row]))
  fireEvent.press(screen.getByText('inner'))
  fireEvent.press(screen.getByText('plain'))
  // The complete list also proves that pressing `inner` doesn't open the link of its column as
  // well. `plain` has no link, so its press goes to the column.
  expect(jest.mocked(urlToPage).mock.calls).toEqual([
    [{ type: 'appPage', value: '/inner' }],
    [{ type: 'appPage', value: '/col' }],
  ])
})

test('changed data re-renders only the elements that read it', () => {
  const drawn: string[] = []
  const Probe = ({ config }: { config: { name: string } }) => {
    drawn.push(config.name)
    return <Text>{config.name}</Text>
  }
  registerElements({
    Probe: { inside: ['layout'], readsByConfig: true, view: Probe },
    Greedy: { inside: ['layout'], view: Probe },
  })
  const elements = [
    { type: 'probe', config: { name: 'static' } },
    { type: 'probe', config: { name: 'path', bindDataKey: 'a.b' } },
    { type: 'probe', config: { name: 'template', text: 'is ${a.b}' } },
    { type: 'probe', config: { name: 'script', bindDataShowKey: 'bindData.a.b > 0' } },
    { type: 'probe', config: { name: 'other', bindDataKey: 'a.c' } },
    { type: 'greedy', config: { name: 'greedy' } },
    {
      type: 'row',
      config: {
        children: [
          {
            type: 'col',
            config: { items: [{ type: 'probe', config: { name: 'nested', bindDataKey: 'a.b' } }] },
          },
        ],
      },
    },
  ]
  // The design is created once, outside `draw`: elements compare their props by identity, so a new
  // design would redraw all of them.
  const pages = [{ elements }]
  const draw = (data: BindData) => page(<CustomerLayout disabled setPages={pages} bindData={data} />)
  const { rerender } = render(draw({ a: { b: 1, c: 1 } }))
  // Six elements stand at the top level and one is nested in the row.
  expect(drawn).toHaveLength(7)
  drawn.length = 0
  rerender(draw({ a: { b: 2, c: 1 } }))
  // Only `a.b` has changed. `other` reads `a.c`, which is still 1 although the object `a` is new.
  // `greedy` lacks `readsByConfig`, so any new data redraws it. `nested` is reached although
  // neither its row nor its column reads the path.
  expect(drawn).toEqual(['path', 'template', 'script', 'greedy', 'nested'])
})

test('an element is shown if its view loads between its first render and its effects', async () => {
  const Late = () => <Text>late</Text>
  const Arrival = () => {
    // Layout effects run before passive ones, so the view becomes available after `Late` was first
    // rendered without it, but before passive effects could start to wait for it.
    useLayoutEffect(() => registerElements({ Late: { inside: ['layout'], view: Late } }))
    return null
  }
  registerElements({
    Late: { inside: ['layout'], load: async () => Late },
    Arrival: { inside: ['layout'], view: Arrival },
  })
  render(layout(['late', 'arrival'].map((type) => ({ type, config: {} }))))
  // Lets pending promises and the updates that they cause finish.
  await act(async () => {})
  expect(words()).toEqual(['late'])
})

test('an element retries to load its view after a network error', async () => {
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error('lost'))
    .mockResolvedValue(() => <Text>found</Text>)
  registerElements({ Lost: { inside: ['layout'], load } })
  render(layout([{ type: 'lost', config: {} }]))
  // The longer timeout leaves room for a delay before the second attempt; the default is one
  // second.
  await screen.findByText('found', {}, { timeout: 5000 })
})
