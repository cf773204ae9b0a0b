import { Platform } from 'react-native'

import { transSafeBottomHeight, transStatusBarHeight } from './scale'

/** The scale of a client that starts on such a window: phones keep it for the whole run. */
function onWindow(width: number): (typeof import('./scale'))['tpx'] {
  let scale: typeof import('./scale')
  jest.isolateModules(() => {
    const native: typeof import('react-native') = jest.requireActual('react-native')
    jest.spyOn(native.Dimensions, 'get').mockReturnValue({ width, height: 800, scale: 2, fontScale: 1 })
    scale = jest.requireActual('./scale')
  })
  return scale!.tpx
}
const on = (os: typeof Platform.OS) => jest.replaceProperty(Platform, 'OS', os)

afterEach(() => jest.restoreAllMocks())

test.each([
  [390, 16, 16],
  [390, -10, -10],
  [390, '30rpx', 15],
  [320, 14, 11],
  [768, 16, 24],
  // A hairline stays; half a design unit of a text may vanish.
  [390, 0.5, 0.5],
  [375, '1rpx', 0],
  [375, '', 0],
  [375, '12px', NaN],
])('a %d-point window scales %p to %d', (width, size, expected) => {
  expect(onWindow(width)(size)).toBe(expected)
})

test('thin borders keep their fraction', () => {
  const tpx = onWindow(390)
  expect(tpx(1.5, false, true)).toBeCloseTo(1.56)
  expect(tpx(18, true)).toBe(18)
})

test('the bars leave the room that each platform needs', () => {
  const room = (os: typeof Platform.OS) => {
    on(os)
    return [transStatusBarHeight(47), transSafeBottomHeight(34, 12), transSafeBottomHeight(0, 12)]
  }
  expect(room('ios')).toEqual([47, 34, 12])
  expect(room('android')).toEqual([47, 34, 12])
  expect(room('web')).toEqual([0, 12, 12])
})
