/*
 * Tests the built-in views against mocked services and the real store. Each test sets the replies
 * first, then draws the view and lets the pending promises settle before it checks the screen.
 * Fake timers move the carousels on, and the store is shared, so a test that needs a member signs
 * one in itself.
 */
import { NavigationContext } from '@react-navigation/native'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { Provider } from 'react-redux'

import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import { store } from '@/store/store'
import { clearUser, getInfo } from '@/store/user'

import '../../elementTable'
import { ArticleScroller } from '../notices/ArticleScroller'
import { FadeCarousel } from './FadeCarousel'
import { FavoritedCard } from './FavoritedCard'
import { PackageStateCard } from './PackageStateCard'
import { OriginalComponentsItem } from './OriginalComponentsItem'
import { countryOptions, ProductTabs } from './ProductTabs'

// `$t` returns its key, which is why the tests look for keys instead of translated texts.
jest.mock('@/i18n/language', () => ({
  $t: (key: string) => key,
  currentLanguage: () => 'en',
  checkIsLargeLanguage: () => true,
}))
jest.mock('@/services/mainApi', () => ({
  mainApi: {
    getPackageList: jest.fn(),
    getPackageImagePaths: jest.fn(),
    dealerShopServiceProductQueryCountryList: jest.fn(),
    queryProducts: jest.fn(),
  },
}))
jest.mock('@/services/mallApi', () => ({
  mallApi: { newCollectList: jest.fn(), globalTbGoodsItemList: jest.fn() },
}))
/**
 * The spread copies references to the same mock functions, so a reply set through `api` is also
 * what the views receive.
 */
const api = { ...mainApi, ...mallApi } as unknown as Record<string, jest.Mock>

const draw = (view: React.ReactElement) => render(<Provider store={store}>{view}</Provider>)
/**
 * Dispatches the fulfilled action directly, which puts a member into the store without a request.
 */
const signIn = (data: object) =>
  act(() => void store.dispatch(getInfo.fulfilled({ response: { data }, token: 't' } as never, '')))
const reply = (data: object) => ({ success: true, data })

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('the most common destinations are listed first', () => {
  const names = (...countries: string[]) =>
    countryOptions(countries.map((country) => ({ country }))).map(({ label }) => label)
  // 日本, 香港 and 台湾 are moved to the front in this order, so the last one moved leads.
  expect(names('泰国', '日本', '台湾', '香港')).toEqual(['台湾', '香港', '日本', '泰国'])
  // Both names belong to one group, but only the first match moves.
  expect(names('泰国', '台湾', '臺灣')).toEqual(['台湾', '泰国', '臺灣'])
  // The alias becomes the label, and the country stays the value for the query.
  expect(countryOptions([{ aliasName: '台湾岛', country: '台湾' }])).toEqual([
    { label: '台湾岛', value: '台湾' },
  ])
})

test('the favourites card shows three goods in turn, favourites first, with prices in yuan', async () => {
  signIn({ id: '1', memberCode: 'HT1' })
  const favourite = (itemId: number) => ({ itemId, itemTitle: `Liked ${itemId}`, itemPrice: 1999 })
  api.newCollectList.mockResolvedValue(reply({ data: [favourite(1), favourite(2)] }))
  // Two favourites leave room for one of these, so goods 4 and 5 don't get a turn.
  const found = [3, 4, 5].map((itemId) => ({ itemId, title: `Found ${itemId}`, couponPrice: '5' }))
  api.globalTbGoodsItemList.mockResolvedValue(reply({ dataList: found }))

  const pressed = jest.fn()
  draw(<FavoritedCard onItemPress={pressed} />)
  // An empty async `act` lets the mocked replies arrive and the view render them.
  await act(async () => {})
  fireEvent.press(screen.getByRole('button', { name: 'Liked 1' }))
  // The price of 1999 arrives as 19.99, so favourites are divided by 100.
  expect(pressed).toHaveBeenLastCalledWith(expect.objectContaining({ itemId: 1, price: 19.99 }))
  for (const next of ['Liked 2', 'Found 3', 'Liked 1']) {
    // Long enough for one change of card to finish, so that exactly one button is left. The third
    // step returns to the first card.
    act(() => jest.advanceTimersByTime(5700))
    expect(screen.getAllByRole('button')).toHaveLength(1)
    expect(screen.getByRole('button', { name: next })).toBeTruthy()
  }
})

test('a carousel also shows cards that are added later', () => {
  const carousel = (...entries: string[]) => (
    <FadeCarousel
      entries={entries}
      loading={false}
      loadingText=""
      renderEntry={(entry) => <Text>{entry}</Text>}
    />
  )
  const { rerender } = render(carousel('none'))
  // Rerendering keeps the mounted carousel and its state, so this checks that it follows a list
  // that grows from one entry to two.
  rerender(carousel('first', 'second'))
  expect(screen.getByText('first')).toBeTruthy()
  act(() => jest.advanceTimersByTime(5700))
  expect(screen.queryByText('first')).toBeNull()
  expect(screen.getByText('second')).toBeTruthy()
})

test('the favourites card reloads when the member returns to the screen', async () => {
  signIn({ id: '1', memberCode: 'HT1' })
  const starred = (...ids: number[]) =>
    reply({ data: ids.map((itemId) => ({ itemId, itemTitle: `Liked ${itemId}` })) })
  api.newCollectList.mockResolvedValue(starred(1))
  api.globalTbGoodsItemList.mockResolvedValue(reply({ dataList: [] }))
  let focused = true
  const listeners = new Set<() => void>()
  const navigation = {
    isFocused: () => focused,
    // The event name is ignored, so each listener runs on every change of focus.
    addListener: (_: string, listener: () => void) => {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  } as unknown as React.ContextType<typeof NavigationContext>
  const setFocused = (next: boolean) =>
    act(async () => {
      // Changed before the listeners run, so that one that calls `isFocused` gets the new state.
      focused = next
      listeners.forEach((listener) => listener())
    })
  draw(
    <NavigationContext.Provider value={navigation}>
      <FavoritedCard />
    </NavigationContext.Provider>,
  )
  await act(async () => {})
  // Set after the first load, so "Liked 2" can only come from another request.
  api.newCollectList.mockResolvedValue(starred(2, 1))
  await setFocused(false)
  await setFocused(true)
  expect(screen.getByRole('button', { name: 'Liked 2' })).toBeTruthy()
})

test('the parcels card shows names and weights, and is cleared when the member signs out', async () => {
  signIn({ id: '7' })
  // The name is shown if there is one, otherwise the waybill number. A `grossWeight` of 850
  // becomes 0.85kg, while the `weight` of 1.2 is shown unchanged.
  const named = { firstWaybillNo: 'SF2', itemName: '耳机', grossWeight: 850 }
  api.getPackageList.mockResolvedValue(reply({ list: [{ firstWaybillNo: 'SF1', weight: '1.2' }, named] }))
  // Parcels must appear even if their photos can't be loaded.
  api.getPackageImagePaths.mockRejectedValue(new Error('no photos today'))
  draw(<PackageStateCard />)
  await act(async () => {})
  expect(screen.getByText('SF1')).toBeTruthy()
  expect(screen.getByText('1.2kg')).toBeTruthy()
  // The second parcel is already rendered but hidden from accessibility, so the query has to
  // include hidden elements.
  expect(screen.getByText('耳机', { hidden: true })).toBeTruthy()
  expect(screen.getByText('0.85kg', { hidden: true })).toBeTruthy()
  act(() => void store.dispatch(clearUser()))
  // `queryByText` returns null for a missing text, where `getByText` would throw.
  expect(screen.queryByText('SF1')).toBeNull()
  expect(screen.getByText('packageList.packageStateCard.noNewPackages')).toBeTruthy()
})

test("built-in views don't use `flexGrow`: in a centred column on native they would fill the whole page", async () => {
  api.dealerShopServiceProductQueryCountryList.mockResolvedValue(reply([{ country: '日本' }]))
  api.queryProducts.mockResolvedValue(reply([]))
  draw(
    <>
      <OriginalComponentsItem config={{ name: 'PackageStateCard' }} />
      <ProductTabs />
      <ArticleScroller config={{}} bindData={{}} />
    </>,
  )
  await act(async () => {})
  // Proves that the tabs were drawn. Otherwise the check below could pass on a view that is still
  // empty.
  expect(screen.getByText('日本')).toBeTruthy()
  expect(JSON.stringify(screen.toJSON())).not.toContain('flexGrow')
})
