/*
 * Checks the pure helpers behind the route screens: price list rows, weight parsing, country
 * extraction and grouping by freight type. The expected texts are English, so the language has to
 * be set before the first test runs.
 */
import { initLanguage } from '@/i18n/language'

import { priceRows } from './priceRules'
import { countryOption, countryRows, groupByFreight, parseWeight } from './quotes'

beforeAll(() => initLanguage('en'))

test('converts a price list to rows', () => {
  const rules = [
    { minWeight: 0, maxWeight: 1, priceType: 1, price: 60 },
    {
      minWeight: 1,
      maxWeight: 5,
      priceType: '0',
      price: 40,
      childRule: [{ minWeight: 1, maxWeight: 2, priceType: 99 }],
    },
    { minWeight: 5, maxWeight: 0, priceType: 0, price: 35 },
    { minWeight: 9, priceType: 7, price: 1 },
    { maxWeight: 1, priceType: 1, price: 2, childRule: '' },
  ]
  // The nested 1-2 kg band comes right after its parent, which shows only an arrow. A maximum of 0
  // and a missing one both give an open interval, and the unknown price type 7 gives an empty
  // price.
  expect(priceRows(JSON.stringify(rules), 'NT$').map((row) => [row.interval, row.price])).toEqual([
    ['[0-1kg)', 'Price 60NT$'],
    ['[1-5kg)', '↓'],
    ['[1-2kg)', 'Original price billing'],
    ['greater than or equal to 5kg', 'per KG35NT$'],
    ['greater than or equal to 9kg', ''],
    ['[0-1kg)', 'Price 2NT$'],
  ])
  expect(priceRows('{', 'NT$')).toEqual([])
})

// Parsing stops at the first character that can't continue the number, so "1.2.3" gives 1.2.
test.each([
  ['1.5kg', 1.5],
  ['.5', 0.5],
  ['', 0],
  ['kg', 0],
  ['1.2.3', 1.2],
])('parses "%s" as %d kg', (text, weight) => expect(parseWeight(text)).toBe(weight))

test('finds destinations at any level of the response, and groups routes by freight type', () => {
  const row = { code: 'TW', aliasName: '台湾' }
  expect([{ data: { dataList: [row] } }, { dataList: [row] }, { data: [row] }].map(countryRows)).toEqual([
    [row],
    [row],
    [row],
  ])
  expect(countryOption(row)).toMatchObject({ label: '臺灣', value: 'TW' })
  const quotes = [{ id: 1, freightType: '海运' }, { id: 2 }, { id: 3, freightType: '海运' }]
  expect(groupByFreight(quotes).map((group) => [group.freightType, group.quotes.length])).toEqual([
    ['海运', 2],
    ['其他', 1],
  ])
})
