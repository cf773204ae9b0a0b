import type { FormValues } from '../types'
import { checkDeclaration, isAllHidden, parseDeclarationRules, visibleFields } from './declarationRules'

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

const read = (rules: object) => parseDeclarationRules(JSON.stringify(rules))

const check = (typed: Partial<FormValues>, rules: object = {}) => {
  const { problems, declarationItemPrice } = checkDeclaration(
    {
      declarationItemName: 'hat',
      declarationItemQt: '2',
      declarationItemPrice: '10',
      ...typed,
    } as FormValues,
    read(rules),
  )
  return [...problems.map(({ text }) => text.replace('declaration.validation.', '')), declarationItemPrice]
}

test.each<[string, Partial<FormValues>, object, ...unknown[]]>([
  ['complete', {}, {}, '10'],
  ['no name', { declarationItemName: '' }, {}, 'pleaseInputItemName', undefined],
  ['no name needed', { declarationItemName: '' }, { declarationItemName_ActiveFlag: false }, '10'],
  ['no name needed, as a number', { declarationItemName: '' }, { declarationItemName_ActiveFlag: 0 }, '10'],
  ['long name', {}, { declarationItemName_MaxLength: 2 }, 'itemNameMaxLength', undefined],
  ['English name', {}, { declarationItemNameEn_ActiveFlag: '1' }, 'pleaseInputItemNameEn', undefined],
  ['too many', { declarationItemQt: '10.5' }, { declarationItemQt_MaxLength: '9' }, 'quantityMax', undefined],
  [
    'none, at least one',
    { declarationItemQt: 0 },
    { declarationItemQt_MinLength: 1 },
    'quantityMin',
    undefined,
  ],
  ['typed zero', { declarationItemQt: '0' }, {}, 'pleaseInputQuantity', undefined],
  [
    'no number',
    { declarationItemQt: '12 pcs' },
    { declarationItemQt_MaxLength: 10 },
    'pleaseInputQuantity',
    undefined,
  ],
  [
    'price and total',
    { declarationItemPrice: '120' },
    { declarationItemPrice_MaxLength: 100, declarationItemTotalPrice_Max: 150 },
    'unitPriceMax',
    'totalPriceMax',
    '120',
  ],
  ['default price', { declarationItemPrice: '' }, { declarationItemDefaultPrice: 50 }, 50],
  ['no price', { declarationItemPrice: '' }, {}, 'pleaseInputUnitPrice', ''],
  [
    'no price, total',
    { declarationItemPrice: '' },
    { declarationItemTotalPrice_Min: 5 },
    'totalPriceMin',
    '',
  ],
  [
    'price in words',
    { declarationItemPrice: 'ten' },
    { declarationItemDefaultPrice: 50 },
    'pleaseInputUnitPrice',
    undefined,
  ],
  [
    'hidden quantity',
    { declarationItemQt: '' },
    { declarationVisibleConfig: '{"declarationItemQt": false}' },
    '10',
  ],
])('%s', (_, typed, rules, ...expected) => {
  expect(check(typed, rules)).toEqual(expected)
})

test('a destination says with true or 1 what it wants to know; only eleven plain refusals hide all', () => {
  const all = Object.keys(visibleFields({}))
  const rulesOf = (value: unknown, last = value) => ({
    declarationVisibleConfig: JSON.stringify(
      Object.fromEntries(all.map((name, index) => [name, index === 10 ? last : value])),
    ),
  })
  const shown = (rules: object) => Object.values(visibleFields(read(rules)))
  for (const yes of [true, 1, '1']) expect(shown(rulesOf(yes))).toEqual(Array(11).fill(true))
  for (const no of [false, 0, '0']) {
    expect(isAllHidden(visibleFields(read(rulesOf(no))))).toBe(true)
    expect(check({ declarationItemName: '' }, rulesOf(no))).toEqual([undefined])
  }
  expect(shown(rulesOf(false, 'false'))).toEqual([...Array(10).fill(false), undefined])
  expect(isAllHidden(visibleFields(read(rulesOf(false, 'false'))))).toBe(false)
  expect(shown({ declarationVisibleConfig: '{' })).toEqual(Array(11).fill(true))
})
