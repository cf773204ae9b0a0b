import { Platform } from 'react-native'

import { transSafeBottomHeight, transStatusBarHeight } from './scale'

/**
 * Returns `tpx` of an app that was started on a screen of this size: on native, the scale never changes afterwards. The
 * window lacks the navigation bar, as on Android.
 */
function onScreen(width: number, height = 800): (typeof import('./scale'))['tpx'] {
  let scale: typeof import('./scale')
  jest.isolateModules(() => {
    const native: typeof import('react-native') = jest.requireActual('react-native')
    jest.spyOn(native.Dimensions, 'get').mockImplementation((area) => ({
      width,
      height: area === 'window' ? height - 48 : height,
      scale: 2,
      fontScale: 1,
    }))
    scale = jest.requireActual('./scale')
  })
  return scale!.tpx
}
const setPlatform = (os: typeof Platform.OS) => jest.replaceProperty(Platform, 'OS', os)

afterEach(() => jest.restoreAllMocks())

test.each([
  [390, 800, 16, 16],
  [390, 800, -10, -10],
  [390, 800, '30rpx', 15],
  [320, 800, 14, 11],
  [768, 1024, 16, 24],
  // An open foldable, also in landscape.
  [673, 841, 16, 16],
  [841, 673, 16, 16],
  // Thin lines stay visible, but "rpx" lengths can become 0.
  [390, 800, 0.5, 0.5],
  [375, 800, '1rpx', 0],
  [375, 800, '', 0],
  [375, 800, '12px', NaN],
])('on a screen of %d × %d points, tpx(%p) is %d', (width, height, size, expected) => {
  expect(onScreen(width, height)(size)).toBe(expected)
})

test('keeps the fraction of thin borders', () => {
  const tpx = onScreen(390)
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
