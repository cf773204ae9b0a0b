import type { DeclareDefaultInfo, FormValues } from '../types'
import { checkDeclaration, isAllHidden, visibleFields } from './declarationRules'

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

const check = (typed: Partial<FormValues>, rules: DeclareDefaultInfo = {}) => {
  const { problems, declarationItemPrice } = checkDeclaration(
    {
      declarationItemName: 'hat',
      declarationItemQt: '2',
      declarationItemPrice: '10',
      ...typed,
    } as FormValues,
    rules,
  )
  return [...problems.map(({ text }) => text.replace('declaration.validation.', '')), declarationItemPrice]
}

test.each<[string, Partial<FormValues>, DeclareDefaultInfo, ...unknown[]]>([
  ['complete', {}, {}, '10'],
  ['no name', { declarationItemName: '' }, {}, 'pleaseInputItemName', undefined],
  ['no name needed', { declarationItemName: '' }, { declarationItemName_ActiveFlag: false }, '10'],
  ['long name', {}, { declarationItemName_MaxLength: 2 }, 'itemNameMaxLength', undefined],
  ['English name', {}, { declarationItemNameEn_ActiveFlag: true }, 'pleaseInputItemNameEn', undefined],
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

test('only eleven plain refusals hide the whole declaration', () => {
  const all = Object.keys(visibleFields({}))
  const hidden = (last: unknown) =>
    JSON.stringify(Object.fromEntries(all.map((name, index) => [name, index === 10 ? last : false])))
  expect(isAllHidden(visibleFields({ declarationVisibleConfig: hidden(false) }))).toBe(true)
  expect(check({ declarationItemName: '' }, { declarationVisibleConfig: hidden(false) })).toEqual([undefined])
  expect(isAllHidden(visibleFields({ declarationVisibleConfig: hidden('false') }))).toBe(false)
  expect(Object.values(visibleFields({ declarationVisibleConfig: '{' }))).toEqual(Array(11).fill(true))
})
