/*
 * Checks how `parseGoofishMessage` reads prices: separators, decimals, the limit of 10000 itself,
 * amounts in fen and text without a number.
 */
import { parseGoofishMessage } from './goofishRules'

test.each([
  ['216.00', '216'],
  ['1,280.50', '1280.5'],
  ['12000.00', '12000'],
  [12000, '120'],
  ['10000', '10000'],
  ['面议', '0'],
])('converts the price %p to %s yuan', (soldPrice, price) => {
  const data = { data: { itemDO: { title: '键盘', soldPrice } } }
  expect(parseGoofishMessage({ type: 'goofishProductData', success: true, data })?.fields?.price).toBe(price)
})
