import { cssTextToJsObjWithBindData } from '@/utils/pageBind'

import { getElementItemStyle, getPagePositionStyle, getPositionStyle, safeStyle } from './elementStyle'

// The window of the tests is 750 points wide, so lengths grow to the largest factor, 1.5.
const safe = { top: 40, bottom: 30 }

test('a box takes its lengths scaled, wrong ones as none, and its style text above all', () => {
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
])('of "%s" native views get what they take', (text, style) =>
  expect(safeStyle(cssTextToJsObjWithBindData(text, {}))).toEqual(style),
)

test.each([
  [
    { position: 'absolute', positionVal: { left: 10, top: 'auto' } },
    { position: 'absolute', left: 10 },
  ],
  [
    { position: 'fixed', positionVal: { top: 0, bottom: 5 }, isFixedSafe: true },
    { position: 'absolute', top: 40, bottom: 35 },
  ],
])('on a page %j is placed in points', (config, style) =>
  expect(getPagePositionStyle(config, safe)).toEqual(style),
)

test.each([
  [
    { position: 'absolute', positionVal: { left: 10, top: 0 } },
    { position: 'absolute', left: 15, zIndex: 6 },
  ],
  [
    { position: 'fixed', positionVal: { right: '4', bottom: 'auto' } },
    { position: 'absolute', right: 6, zIndex: 1000 },
  ],
])('in a layout %j is placed in scaled lengths', (config, style) =>
  expect(getPositionStyle(config, 4)).toEqual(style),
)
