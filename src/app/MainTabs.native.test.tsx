import { NavigationContainer } from '@react-navigation/native'
import { act, render, screen, waitFor } from '@testing-library/react-native'
import { Platform } from 'react-native'
import { Provider } from 'react-redux'

import { localStorage } from '@/base/storage'
import { mainApi } from '@/services/mainApi'
import { setShopInfor } from '@/store/app'
import { store } from '@/store/store'

import { MainTabs } from './MainTabs'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mainApi', () => ({ mainApi: { getActivePage: jest.fn() } }))

const isAndroid = Platform.OS === 'android'

async function open(otherJson: object = {}) {
  act(() => void store.dispatch(setShopInfor({ offiaccountFollowUrl: JSON.stringify({ otherJson }) })))
  render(
    <Provider store={store}>
      <NavigationContainer>
        <MainTabs />
      </NavigationContainer>
    </Provider>,
  )
  await act(async () => {})
}
const tabs = () => screen.queryAllByRole('tab')
const designs = () => jest.mocked(mainApi.getActivePage).mock.calls.map(([query]) => query?.url)

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.mocked(mainApi.getActivePage).mockReset().mockResolvedValue({ success: true })
  localStorage.clear()
})

test('iOS shows two tabs, Android a single screen', async () => {
  await open()
  expect(tabs()).toHaveLength(isAndroid ? 0 : 2)
  expect(designs()).toEqual(isAndroid ? ['deepPage'] : ['home'])
  // The hidden tab loads after the visible one.
  if (!isAndroid) await waitFor(() => expect(designs()).toEqual(['home', 'user']), { timeout: 5000 })
})

test('the shop’s settings or a stored flag can replace the tabs by a single screen', async () => {
  await open({ isDeepPage: true })
  expect(tabs()).toHaveLength(0)
  localStorage.setItem('isDeepPage', '1')
  await open()
  expect(tabs()).toHaveLength(0)
  localStorage.setItem('isDeepPage', '')
  await open()
  expect(tabs()).toHaveLength(isAndroid ? 0 : 2)
  act(() => void store.dispatch(setShopInfor({ offiaccountFollowUrl: '{"otherJson":{"isDeepPage":1}}' })))
  expect(tabs()).toHaveLength(0)
})

test.each([
  [
    'a floating button',
    'homeFixedButtonConfig',
    { imageUri: '', linkAction: {} },
    { backgroundColor: '#f00' },
  ],
  ['a poster', 'unloginGuidePosters', [{ url: '' }], [{ url: 'https://shop.example/1.png' }]],
])('%s without a picture is not shown', async (_, name, empty, visible) => {
  const buttons = async (settings: object) => {
    await open(settings)
    const count = screen.queryAllByRole('button').length
    screen.unmount()
    return count
  }
  const others = await buttons({})
  expect(await buttons({ [name]: empty })).toBe(others)
  expect(await buttons({ [name]: visible })).toBeGreaterThan(others)
})
