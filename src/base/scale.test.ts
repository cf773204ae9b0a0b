import { Dimensions, Platform, StatusBar } from 'react-native'

import { tpx, transSafeBottomHeight, transStatusBarHeight } from './scale'

const onWindow = (width: number) =>
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 800, scale: 2, fontScale: 1 })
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
  onWindow(width)
  expect(tpx(size)).toBe(expected)
})

test('thin borders keep their fraction, and line heights are CSS lengths in the page only', () => {
  onWindow(390)
  expect(tpx(1.5, false, true)).toBeCloseTo(1.56)
  expect(tpx(18, true)).toBe(18)
  on('web')
  expect(tpx(18, true)).toBe('18.72px')
})

test('the bars leave the room that each platform needs', () => {
  jest.replaceProperty(StatusBar, 'currentHeight', 24)
  const room = (os: typeof Platform.OS) => {
    on(os)
    return [transStatusBarHeight(47), transSafeBottomHeight(34, 12), transSafeBottomHeight(0, 12)]
  }
  expect(room('ios')).toEqual([47, 34, 12])
  expect(room('android')).toEqual([24, 34, 12])
  expect(room('web')).toEqual([24, 12, 12])
})
