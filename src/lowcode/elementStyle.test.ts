/*
 * Checks how settings and CSS of a design become native styles, with lengths scaled as on a
 * tablet. Positions on a page and in a custom layout are tested apart, because only the latter are
 * scaled and treat 0 as no offset.
 */
import { cssTextToJsObjWithBindData } from '@/utils/pageBind'

import { getElementItemStyle, getPagePositionStyle, getPositionStyle, safeStyle } from './elementStyle'

// Tablets scale lengths by the maximum factor, 1.5.
jest.mock('@/base/scale', () => {
  // Jest hoists this call above the imports, so the factory has to require what it needs itself.
  const { Platform }: typeof import('react-native') = jest.requireActual('react-native')
  jest.spyOn(Platform as { isPad: boolean }, 'isPad', 'get').mockReturnValue(true)
  return jest.requireActual('@/base/scale')
})

const safe = { top: 40, bottom: 30 }

test('a box has scaled lengths, 0 for invalid ones, and its own styles take precedence', () => {
  // 10 becomes 15 and 4 becomes 6. The invalid `top` and the sides left out become 0, while
  // `height` is dropped because `auto` isn't a number.
  const config = {
    padding: { left: 10, top: 'x' as never },
    radius: { leftTop: 4 },
    width: 100,
    height: 'auto',
    backgroundColor: 'red',
  }
  expect(getElementItemStyle(config, { backgroundColor: 'blue' })).toEqual({
    ...{ paddingLeft: 15, paddingTop: 0, paddingRight: 0, paddingBottom: 0 },
    ...{
      borderTopLeftRadius: 6,
      borderTopRightRadius: 0,
      borderBottomLeftRadius: 0,
      borderBottomRightRadius: 0,
    },
    ...{ width: 150, backgroundColor: 'blue' },
  })
})

test.each([
  ['opacity: 50%; z-index: 10 !important; flex-grow: .5', { opacity: 0.5, zIndex: 10, flexGrow: 0.5 }],
  ['border-top-width: 1rpx; border-width: thin; elevation: auto', { borderTopWidth: 0.75 }],
  ['pointer-events: all; mix-blend-mode: none; transform-origin: left left', {}],
  [
    'transform-origin: center left !important; color: red !important',
    { transformOrigin: 'left center', color: 'red' },
  ],
  ['box-shadow: 0; overflow: 0; margin-top: 5px', { boxShadow: '0', overflow: '0', marginTop: 5 }],
])('"%s" is converted to valid native styles', (text, style) =>
  expect(safeStyle(cssTextToJsObjWithBindData(text, {}))).toEqual(style),
)

// Offsets stay unscaled, so 10 remains 10. With `isFixedSafe`, the insets are added: 0 + 40 at the
// top, 5 + 30 at the bottom.
test.each([
  [
    { position: 'absolute', positionVal: { left: 10, top: 'auto' } },
    { position: 'absolute', left: 10 },
  ],
  [
    { position: 'fixed', positionVal: { top: 0, bottom: 5 }, isFixedSafe: true },
    { position: 'absolute', top: 40, bottom: 35 },
  ],
])('an element of a page is positioned in points: %j', (config, style) =>
  expect(getPagePositionStyle(config, safe)).toEqual(style),
)

// The index 4 gives `zIndex` 4 + 2 = 6, but fixed elements get 1000. The string `4` counts as a
// number and scales to 6.
test.each([
  [
    { position: 'absolute', positionVal: { left: 10, top: 0 } },
    { position: 'absolute', left: 15, zIndex: 6 },
  ],
  [
    { position: 'fixed', positionVal: { right: '4', bottom: 'auto' } },
    { position: 'absolute', right: 6, zIndex: 1000 },
  ],
])('an element of a custom layout is positioned in scaled lengths: %j', (config, style) =>
  expect(getPositionStyle(config, 4)).toEqual(style),
)
