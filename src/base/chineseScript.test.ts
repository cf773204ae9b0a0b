/*
 * Checks the conversion between simplified and traditional characters with sample words, JSON and
 * the whole table.
 */
import { charPYStr, ftPYStr, simplified, traditionalized } from './chineseScript'

test.each([
  ['关闭', '關閉'],
  ['观点', '觀點'],
  ['购车', '購車'],
  ['余额不足', '餘額不足'],
  ['快递已签收', '快遞已簽收'],
  ['运费价格与体积重量', '運費價格與體積重量'],
  ['中国台湾', '中國臺灣'],
  ['正在支付中 abc-123 😀', '正在支付中 abc-123 😀'],
])('converts %s to traditional characters and back', (simple, traditional) => {
  expect(traditionalized(simple)).toBe(traditional)
  expect(simplified(traditional)).toBe(simple)
})

// "冲" is paired with both "沖" and "衝". The first pair of the table wins, so a round trip turns "衝"
// into "沖".
test('converts several traditional characters to the same simplified one', () => {
  expect(traditionalized('冲')).toBe('沖')
  expect(simplified('沖衝')).toBe('冲冲')
})

test('keeps JSON valid, and returns an empty string for missing texts', () => {
  const reply = JSON.stringify({ msg: '订单"已\n关闭"', list: ['后\\台'] })
  expect(JSON.parse(traditionalized(reply))).toEqual({ msg: '訂單"已\n關閉"', list: ['后\\臺'] })
  expect([traditionalized(''), traditionalized(undefined), simplified(null)]).toEqual(['', '', ''])
})

// Characters such as "后", "里" and "面" are also correct in traditional texts, so the table must not
// convert them.
test('leaves traditional texts unchanged', () => {
  const text = '皇后區里長伯的乾麵店面，若干平方公里'
  expect(traditionalized(text)).toBe(text)
})

test('has no pair of equal characters, and converts every character of the table', () => {
  const from = charPYStr()
  const to = ftPYStr()
  // The columns are read alternately from one text: a single missing character would shift all
  // later pairs and make the lengths differ.
  expect([from.length, to.length, from[0], to[0]]).toEqual([2357, 2357, '锕', '錒'])
  expect([...from].filter((character, index) => character === to[index])).toEqual([])
  expect([...from].filter((character) => traditionalized(character) === character)).toEqual([])
  expect([...to].filter((character) => simplified(character) === character)).toEqual([])
})
