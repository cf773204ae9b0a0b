/*
 * Tests how page designs read bound data: by path, as show and hide conditions, in filter scripts
 * and in CSS text. All cases share one `data` object, whose zero, '0', `false` and `null` separate
 * values that count as empty from those that don't.
 */
import { tpx } from '@/base/scale'

import {
  checkRenderElementShowStatus,
  cssTextToJsObjWithBindData,
  filterConfigByScript,
  getBindDataStringByKey,
} from './pageBind'

const data = {
  zero: 0,
  textZero: '0',
  no: false,
  yes: true,
  nothing: null,
  user: { name: 'Lin', cards: [{ no: 7 }] },
  shop: { color: '#123' },
}

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

// Zero stays a number, but `false` and `null` become empty strings. An inherited property such as
// `constructor` counts as missing.
test.each([
  ['zero', 0],
  ['textZero', '0'],
  ['no', ''],
  ['nothing', ''],
  ['yes', 'true'],
  ['user.cards[0].no', 7],
  ['user.constructor', ''],
  ['', ''],
])('the path "%s" returns %j', (path, value) => expect(getBindDataStringByKey(data, path)).toBe(value))

test('`raw` returns booleans and objects unchanged', () => {
  expect(getBindDataStringByKey(data, 'yes', true)).toBe(true)
  expect(getBindDataStringByKey(data, 'user', true)).toBe(data.user)
})

// 0 hides an element, whereas '0' is a non-empty string and shows it. Reading `at` of `null`
// throws, and an element stays visible after an error, whichever key caused it.
test.each([
  [{}, true],
  [{ bindDataShowKey: 'zero' }, false],
  [{ bindDataShowKey: 'textZero' }, true],
  [{ bindDataShowKey: 'bindData.user.cards[0].no > 6 && !bindData.no' }, true],
  [{ bindDataShowKey: 'bindData.nothing.at' }, true],
  [{ bindDataHideKey: 'user.name' }, false],
  [{ bindDataHideKey: 'bindData["yes"]' }, false],
  [{ bindDataHideKey: 'bindData.nothing.at' }, true],
  [{ bindDataShowKey: 'yes', bindDataHideKey: 'yes' }, true],
])('an element with %j is visible: %s', (config, shown) =>
  expect(checkRenderElementShowStatus(data, config)).toBe(shown),
)

test('a filter script changes the configuration until its first error', () => {
  const config = { text: 'Hello', width: 10 }
  const context = { convertAmount: (amount: number) => amount * 4.5 }
  // `convertAmount(2)` gives 2 * 4.5 = 9. The unknown `nowhere` then throws, so the text is never
  // emptied and the earlier changes remain.
  const script =
    'config.text = config.text + " " + bindData.user.name; config.width = convertAmount(2); nowhere(); config.text = ""'
  expect(filterConfigByScript(script, data, config, context)).toBe(config)
  expect(config).toEqual({ text: 'Hello Lin', width: 9 })
  expect(console.warn).toHaveBeenCalledWith('解析后台filter出错', expect.any(String))
})

test('converts CSS text to a style object', () => {
  // Lengths in rpx are halved before scaling, so 200rpx becomes `tpx(100)`. Both font sizes end up
  // under `fontSize`; the later one wins, and its hyphenated name isn't in the scaled list, so its
  // text stays. A placeholder without data stays as well.
  const text = `width: 200rpx; height: 50%; fontSize:28rpx;
    font-size: 28rpx; left: auto; background-color: \${shop.color}; color: \${shop.none}; top: 10px ; `
  expect(cssTextToJsObjWithBindData(text, data)).toEqual({
    width: tpx(100),
    height: '50%',
    fontSize: '28rpx',
    left: 'auto',
    backgroundColor: '#123',
    color: '${shop.none}',
    top: tpx(10),
  })
  expect(cssTextToJsObjWithBindData('', data)).toEqual({})
})
