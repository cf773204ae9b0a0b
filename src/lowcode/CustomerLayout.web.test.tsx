/*
 * Renders `CustomerLayout` with React DOM and checks which design it shows: the static one, the
 * loaded one or one posted by the page designer. The back end is a mock, while the store and the
 * layout cache are real. That cache outlives a single layout, which the first test relies on when
 * it mounts another card later.
 */
import { act, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { Provider } from 'react-redux'

import { mainApi } from '@/services/mainApi'
import { store } from '@/store/store'

import { CustomerLayout } from './CustomerLayout'
import './elementTable'
import { LangJsonProvider } from './langJson'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
// Only the designer's origin is replaced, since other modules may need the remaining settings.
jest.mock('@/config/site', () => ({
  ...jest.requireActual('@/config/site'),
  designerOrigin: 'https://designer.test',
}))
jest.mock('@/services/mainApi', () => ({ mainApi: { getActivePage: jest.fn() } }))

const design = (words: string) => [{ info: {}, elements: [{ type: 'textItem', config: { text: words } }] }]
// Tells React that this environment supports `act`. Without it, React warns about updates in
// tests.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

function show(children: ReactNode) {
  const place = document.createElement('div')
  const root = createRoot(place)
  act(() =>
    root.render(
      <Provider store={store}>
        <LangJsonProvider setLangJson={() => {}}>{children}</LangJsonProvider>
      </Provider>,
    ),
  )
  // A function, so that each call reads the text as it is after the latest update.
  return { words: () => place.textContent }
}

test('layouts show their static design first, then the current one, which is loaded once for all of them', async () => {
  jest.mocked(mainApi.getActivePage).mockResolvedValue({
    success: true,
    data: { dataList: [{ areaData: JSON.stringify(design('current')) }] },
  })
  const Card = () => <CustomerLayout id={7} disabled setPagesStr={JSON.stringify(design('static'))} />
  const pair = show([<Card key="one" />, <Card key="two" />])
  expect(pair.words()).toBe('staticstatic')
  // Lets the mocked reply settle and React render the result.
  await act(async () => {})
  expect(pair.words()).toBe('currentcurrent')
  // The cache has the design by now, so a new card starts with it and never shows the static one.
  expect(show(<Card />).words()).toBe('current')
  // Three cards, one request: the first two share it, and the third finds the design in the cache.
  expect(mainApi.getActivePage).toHaveBeenCalledTimes(1)
})

test("the preview only accepts designs from the page designer's origin", () => {
  const post = (origin: string, data: unknown) =>
    act(() => void window.dispatchEvent(new MessageEvent('message', { origin, data })))
  const pages = (words: string) => `setPagesData-*-*-${JSON.stringify(design(words))}`
  // `disabled` is missing, so the layout listens to the designer. It has neither `id` nor `url`,
  // so it sends no request that could replace the design.
  const preview = show(<CustomerLayout setPages={design('first')} />)
  // The foreign message has to come first: after the accepted one, `first` would be gone anyway.
  post('https://elsewhere.test', pages('foreign'))
  expect(preview.words()).toBe('first')
  post('https://designer.test', pages('posted'))
  expect(preview.words()).toBe('posted')
})
