import { Platform } from 'react-native'

import { transSafeBottomHeight, transStatusBarHeight } from './scale'

/**
 * Returns `tpx` of an app that was started in a window of this width: on native, the scale never changes afterwards.
 */
function onWindow(width: number): (typeof import('./scale'))['tpx'] {
  let scale: typeof import('./scale')
  jest.isolateModules(() => {
    const native: typeof import('react-native') = jest.requireActual('react-native')
    jest.spyOn(native.Dimensions, 'get').mockReturnValue({ width, height: 800, scale: 2, fontScale: 1 })
    scale = jest.requireActual('./scale')
  })
  return scale!.tpx
}
const setPlatform = (os: typeof Platform.OS) => jest.replaceProperty(Platform, 'OS', os)

afterEach(() => jest.restoreAllMocks())

test.each([
  [390, 16, 16],
  [390, -10, -10],
  [390, '30rpx', 15],
  [320, 14, 11],
  [768, 16, 24],
  // Thin lines stay visible, but "rpx" lengths can become 0.
  [390, 0.5, 0.5],
  [375, '1rpx', 0],
  [375, '', 0],
  [375, '12px', NaN],
])('in a %d-point window, tpx(%p) is %d', (width, size, expected) => {
  expect(onWindow(width)(size)).toBe(expected)
})

test('keeps the fraction of thin borders', () => {
  const tpx = onWindow(390)
  expect(tpx(1.5, false, true)).toBeCloseTo(1.56)
  expect(tpx(18, true)).toBe(18)
})

test('leaves space for the safe areas on native, and the fallback on the web', () => {
  const spaceOn = (os: typeof Platform.OS) => {
    setPlatform(os)
    return [transStatusBarHeight(47), transSafeBottomHeight(34, 12), transSafeBottomHeight(0, 12)]
  }
  expect(spaceOn('ios')).toEqual([47, 34, 12])
  expect(spaceOn('android')).toEqual([47, 34, 12])
  expect(spaceOn('web')).toEqual([0, 12, 12])
})
