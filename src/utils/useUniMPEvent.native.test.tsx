/*
 * Checks that two hooks in one component filter events by type independently, and that neither
 * receives events after unmounting.
 */
import { act, renderHook } from '@testing-library/react-native'
import { DeviceEventEmitter } from 'react-native'

import { registerBridge } from '@/platform/bridges'

import { useUniMPEvent } from './useUniMPEvent'

test('receives events of mini programs until it unmounts', async () => {
  const registerEvents = async () => {}
  registerBridge('MiniProgramBridge', { registerEvents, addListener() {}, removeListeners() {} })
  // Created outside the render callback, so that a new render passes the same listeners and
  // doesn't subscribe again.
  const [all, closings] = [jest.fn(), jest.fn()]
  const view = renderHook(() => {
    useUniMPEvent(all)
    useUniMPEvent(closings, { eventType: 'close' })
  })
  // Lets the asynchronous `start` finish before the first event is sent.
  await act(async () => {})
  const send = (type: string, event: object) => DeviceEventEmitter.emit('onMiniProgramEvent', { type, event })

  send('close', { id: 1 })
  send('pay', { id: 2 })
  view.unmount()
  send('close', { id: 3 })
  expect(all.mock.calls).toEqual([[{ id: 1 }], [{ id: 2 }]])
  expect(closings.mock.calls).toEqual([[{ id: 1 }]])
})
