import { Platform } from 'react-native'

import { transSafeBottomHeight, transStatusBarHeight } from './scale'

type Device = 'iPhone' | 'iPad' | 'Android'

/**
 * Returns `tpx` of an app that was started on a screen of this size: on native, the scale never changes afterwards. The
 * window lacks the navigation bar, as on Android.
 */
function onScreen(device: Device, width: number, height = 800): (typeof import('./scale'))['tpx'] {
  let scale: typeof import('./scale')
  jest.isolateModules(() => {
    const native: typeof import('react-native') = jest.requireActual('react-native')
    jest.replaceProperty(native.Platform, 'OS', device === 'Android' ? 'android' : 'ios')
    jest.spyOn(native.Platform as { isPad: boolean }, 'isPad', 'get').mockReturnValue(device === 'iPad')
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
  ['iPhone', 390, 800, 16, 16],
  ['iPhone', 390, 800, -10, -10],
  ['iPhone', 390, 800, '30rpx', 15],
  ['iPhone', 320, 800, 14, 11],
  ['iPad', 768, 1024, 16, 24],
  ['Android', 768, 1024, 16, 24],
  // Open foldables, also in landscape.
  ['iPhone', 669, 951, 16, 16],
  ['Android', 673, 841, 16, 16],
  ['Android', 841, 673, 16, 16],
  // Thin lines stay visible, but "rpx" lengths can become 0.
  ['iPhone', 390, 800, 0.5, 0.5],
  ['iPhone', 375, 800, '1rpx', 0],
  ['iPhone', 375, 800, '', 0],
  ['iPhone', 375, 800, '12px', NaN],
] as const)('on an %s of %d × %d points, tpx(%p) is %d', (device, width, height, size, expected) => {
  expect(onScreen(device, width, height)(size)).toBe(expected)
})

test('keeps the fraction of thin borders', () => {
  const tpx = onScreen('iPhone', 390)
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
