/*
 * Renders the native pictures against a mocked connection module and checks two behaviours. The
 * first test compares the addresses that reach the rendered tree, and the second plays a failed
 * load followed by changes of the connection.
 */
import NetInfo from '@react-native-community/netinfo'
import { act, render, screen } from '@testing-library/react-native'
import { Image as SystemImage } from 'expo-image'
import { Image, Platform } from 'react-native'

import { HtmlBlock } from './html/HtmlBlock'
import { Picture } from './Picture'

jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual('@react-native-community/netinfo/jest/netinfo-mock.js'),
)

const development = __DEV__
// `__DEV__` is a global that the first test sets to false, so it is put back before another test
// reads it.
afterEach(() => Object.assign(globalThis, { __DEV__: development }))

test('loads images over https on iOS, which blocks http', () => {
  jest.spyOn(Image, 'getSize').mockImplementation()
  Object.assign(globalThis, { __DEV__: false })
  const view = render(
    <>
      <Picture source="http://shop.example/row.png" />
      <Picture source="http://shop.example/poster.png" captured />
      <HtmlBlock html='<img src="http://shop.example/text.png" width="10" height="10">' />
    </>,
  )
  // Searching the serialized tree finds an address in whichever prop holds it. The set drops
  // repeats but keeps the order of first appearance: row, poster, text.
  const rendered = JSON.stringify(view.toJSON())
  const scheme = Platform.OS === 'ios' ? 'https' : 'http'
  expect([...new Set(rendered.match(/https?:[^"]+png/g))]).toEqual(
    ['row', 'poster', 'text'].map((name) => `${scheme}://shop.example/${name}.png`),
  )
})

test('reloads an image that failed while offline once there is a connection', async () => {
  const reload = jest.spyOn(SystemImage.prototype, 'reloadAsync').mockResolvedValue()
  const listen = jest.mocked(NetInfo.addEventListener).mockReturnValue(jest.fn())
  render(<Picture source="https://shop.example/row.png" />)
  // The async `act` lets the mocked `fetch` promise settle before the expectations run.
  const fail = async (isConnected: boolean) => {
    jest.mocked(NetInfo.fetch).mockResolvedValue({ isConnected } as never)
    await act(async () => screen.UNSAFE_getByType(SystemImage).props.onError!({ error: '' }))
  }
  await fail(true)
  expect(listen).not.toHaveBeenCalled()
  await fail(false)
  // Calls the listener that was registered last, as a connection change would.
  const setConnected = (isConnected: boolean) => listen.mock.lastCall![0]({ isConnected } as never)
  setConnected(false)
  expect(reload).not.toHaveBeenCalled()
  setConnected(true)
  expect(reload).toHaveBeenCalledTimes(1)
})
