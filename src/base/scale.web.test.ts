/*
 * Checks that on the web the scale is computed anew at each call, so a resized window takes effect
 * at once.
 */
import { Dimensions } from 'react-native'

import { tpx } from './scale'

test('follows the size of the browser window, and returns line heights as CSS lengths', () => {
  const window = jest.spyOn(Dimensions, 'get')
  window.mockReturnValue({ width: 390, height: 800, scale: 2, fontScale: 1 })
  expect(tpx(18, true)).toBe('18.72px')
  window.mockReturnValue({ width: 320, height: 800, scale: 2, fontScale: 1 })
  // 14 × 320 / 375 is about 11.95, which is truncated to 11.
  expect(tpx(14)).toBe(11)
})
