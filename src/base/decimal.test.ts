/*
 * Pins down the decimal arithmetic, the rounding and the parsing of typed numbers. Most tests are
 * tables of input and exact result, compared with `toBe`, which also tells -0 from 0. The parsing
 * table runs each input through both the lenient `limitDecimal` and the strict `parseAmount`, so
 * that a change to their shared normalisation shows up in both.
 */
import {
  addition,
  division,
  formatDecimal,
  formatDecimalToNumber,
  formatKg,
  limitDecimal,
  multiplication,
  parseAmount,
  normalizeNumberInput,
  removeTrailingZeros,
  subtraction,
} from './decimal'

// `null × -5` is -0 in decimal and must come out as 0. A divisor of 0 or "" is falsy and gives a
// space, while the string "0" is truthy and is really divided.
test.each([
  ['0.1 + 0.2', addition(0.1, 0.2), 0.3],
  ['"" + 5', addition('', 5), 5],
  ['a 25-digit string + 0', addition('1234567890123456789012345', 0), 1.2345678901234568e24],
  ['0.3 - 0.1', subtraction(0.3, 0.1), 0.2],
  ['1.1 × 3', multiplication(1.1, 3), 3.3],
  ['null × -5', multiplication(null, -5), 0],
  ['1 ÷ 3', division(1, 3), 0.3333333333333333],
  ['"" ÷ 4', division('', 4), 0],
  ['5 ÷ 0', division(5, 0), ' '],
  ['5 ÷ ""', division(5, ''), ' '],
  ['5 ÷ "0"', division(5, '0'), Infinity],
])('calculates %s', (_sum, result, expected) => expect(result).toBe(expected))

test('throws for an invalid number instead of returning a wrong amount', () => {
  expect(() => addition('1,000', 1)).toThrow('1,000')
})

// 1.005 is taken by its decimal digits, so it is a true half and rounds to 1.01, although the
// binary number is slightly smaller.
test.each([
  [1.005, '1.01'],
  [-1.005, '-1.01'],
  [1.5, '1.5'],
  [0.004, '0'],
  [-0.004, '0'],
  [1e21, '1e+21'],
  [null, '0'],
])('rounds %p to %s', (value, text) => {
  expect(formatDecimal(value)).toBe(text)
  expect(formatDecimalToNumber(value)).toBe(Number(text))
})

test('removes trailing zeros only after the decimal point', () => {
  expect(['12.50', '12.00', '100', ''].map(removeTrailingZeros)).toEqual(['12.5', '12', '100', '0'])
})

// For '1,000元' the comma goes first, then `limitDecimal` strips the suffix and keeps 1000, while
// `parseAmount` refuses it. In '0,125' the comma is a decimal point, since a thousands group can't
// follow a leading 0.
test.each([
  // input, value of a number field, amount
  ['12.5', 12.5, 12.5],
  [' 7 ', 7, 7],
  ['.5', 0.5, 0.5],
  ['1.', 1, 1],
  ['-12.5', 12.5, undefined],
  ['12元', 12, undefined],
  ['1,000', 1000, 1000],
  ['1,234,000.50', 1234000.5, 1234000.5],
  ['1,000元', 1000, undefined],
  ['１２，５', 12.5, 12.5],
  ['１０、０００', 10000, 10000],
  ['1 000 000,5', 1000000.5, 1000000.5],
  ["10'000", 10000, 10000],
  ['10 00', undefined, undefined],
  ['1万', undefined, undefined],
  ['0,125', 0.125, 0.125],
  ['1.234,567', undefined, undefined],
  ['1e3', undefined, undefined],
  ['3-4', undefined, undefined],
  ['1.2.3', undefined, undefined],
  ['.', undefined, undefined],
  ['abc', undefined, undefined],
  ['', undefined, undefined],
])('parses the input %p', (typed, kept, amount) => {
  expect(limitDecimal(typed)).toBe(kept)
  expect(parseAmount(typed)).toBe(amount)
})

test('reads commas as decimal points, and points as thousands separators, for devices with a decimal comma', () => {
  const read = (typed: string) => normalizeNumberInput(typed, true)
  // '1.250,5' loses its point, because three digits and later a comma follow it. In '12.5' no
  // comma follows, so the point stays decimal.
  expect(['1,250', '12,', '1.250,5', '1 250,5', '12.5'].map(read)).toEqual([
    '1.250',
    '12.',
    '1250.5',
    '1250.5',
    '12.5',
  ])
})

test('formats grams as kilograms', () => {
  expect([1234, '1000', 1005].map((grams) => formatKg(grams, '-'))).toEqual(['1.23', '1.00', '1.01'])
  // Without a third argument, 0 is shown like a missing weight.
  expect([null, '', 'abc', 0].map((grams) => formatKg(grams, '--.--'))).toEqual(Array(4).fill('--.--'))
  expect([null, 0].map((grams) => formatKg(grams, '', '0.00'))).toEqual(['', '0.00'])
})
