/*
 * Tests push messages from both ends: events emitted as the native side would send them must open
 * the right screen, and `setCid` must save this device for the member. The bridge, the API and
 * `navigate` are replaced, so the tests observe only the calls that reach them.
 */
import { DeviceEventEmitter, Platform } from 'react-native'

import { $on } from '@/base/events'
import { registerBridge } from '@/platform/bridges'
import { mainApi } from '@/services/mainApi'

import { navigationService } from './navigationService'
import { appNotifyInit, setCid } from './push'

jest.mock('@/services/mainApi', () => ({
  mainApi: { getUserDeviceList: jest.fn(), modifyUserDevice: jest.fn() },
}))
jest.mock('@/platform/device', () => ({ getMobileModel: () => 'Phone 1' }))

const api = jest.mocked(mainApi)
const navigate = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
const bridge = { getClientId: jest.fn(async () => 'cid1'), addListener: () => {}, removeListeners: () => {} }
/**
 * The ids sent with each save, in order; `undefined` stands for a save that creates a record.
 */
const savedIds = () => api.modifyUserDevice.mock.calls.map(([body]) => body?.param?.id)

beforeEach(() => {
  // This clears recorded calls but keeps implementations, so the `navigate` stub made once above
  // still works.
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.spyOn(console, 'info').mockImplementation(() => {})
  registerBridge('GetuiBridge', bridge)
  api.getUserDeviceList.mockResolvedValue({ success: true, data: [{ id: 'd1' }] })
  api.modifyUserDevice.mockResolvedValue({ success: true })
})
// The last test switches the platform to web, where push is off.
afterEach(() => jest.replaceProperty(Platform, 'OS', 'ios'))

test('tapped messages open their screen until the listener is removed', () => {
  // Screens open 1000 ms after the event, so the test has to control the clock.
  jest.useFakeTimers()
  const openChat = jest.fn()
  const unsubscribe = $on('openDzClientChat', openChat)
  const reloadList = jest.fn()
  const stopReloading = $on('create-collection-order-success', reloadList)
  const subscription = appNotifyInit()
  const receive = (record: object | null) => DeviceEventEmitter.emit('onNotificationMessageClicked', record)

  receive({ payload: '{"path":"https://shop.example/a"}' })
  expect(navigate).not.toHaveBeenCalled()
  // The payload can't be parsed, so the category comes from `content`. It is text there, and "3"
  // is converted to a number before it is compared.
  receive({ payload: 'no JSON', title: 'Hello', content: '{"msgCategory":"3"}' })
  receive({ title: 'Hello', content: 'Plain text' })
  // An event without data is handled as an empty record and opens nothing.
  receive(null)
  // Category 2 is only logged, so it adds no call to the expected list.
  receive({ payload: '{"msgCategory":2}' })
  receive({ payload: '{"msgCategory":1}' })
  jest.runAllTimers()
  expect(navigate.mock.calls).toEqual([['WebView', { url: 'https://shop.example/a' }], ['PackageManage']])
  expect(openChat).toHaveBeenCalledTimes(1)
  // The list of parcels may be open already.
  expect(reloadList).toHaveBeenCalledTimes(1)

  subscription?.remove()
  receive({ payload: '{"msgCategory":3}' })
  expect(openChat).toHaveBeenCalledTimes(1)
  unsubscribe()
  stopReloading()
  jest.useRealTimers()
})

test('updates the record of a known device, and retries only updates', async () => {
  await setCid('m1')
  expect(api.getUserDeviceList).toHaveBeenCalledWith({
    param: { userId: 'm1', cid: 'cid1', mobileModel: 'Phone 1' },
  })
  expect(api.modifyUserDevice).toHaveBeenCalledWith({
    param: {
      id: 'd1',
      cid: 'cid1',
      mobileModel: 'Phone 1',
      lastLoginTime: expect.stringMatching(/^[\d-]{10} \d\d:\d\d:00$/),
    },
  })
  // The first save fails and is repeated with the same id. With the save from the first `setCid`,
  // that makes three.
  api.modifyUserDevice.mockRejectedValueOnce(new Error('lost'))
  await setCid('m1')
  expect(savedIds()).toEqual(['d1', 'd1', 'd1'])

  api.modifyUserDevice.mockClear()
  // With the lookup lost, the id is unknown and the save would create a record. It fails too, and
  // a second try could leave a duplicate, so exactly one call is expected.
  api.getUserDeviceList.mockRejectedValueOnce(new Error('lost'))
  api.modifyUserDevice.mockRejectedValueOnce(new Error('lost'))
  await setCid('m1')
  expect(savedIds()).toEqual([undefined])
})

test('sends nothing without a member, client id or bridge, nor on the web', async () => {
  await setCid('')
  // A blank client id counts as none.
  bridge.getClientId.mockResolvedValueOnce(' ')
  await setCid('m1')
  registerBridge('GetuiBridge')
  await setCid('m1')
  expect(appNotifyInit()).toBeUndefined()
  // The bridge is back, so only the platform can stop the calls that follow.
  registerBridge('GetuiBridge', bridge)
  jest.replaceProperty(Platform, 'OS', 'web')
  await setCid('m1')
  expect(appNotifyInit()).toBeUndefined()
  expect(api.modifyUserDevice).not.toHaveBeenCalled()
})
