import type { FormValues } from '../types'
import { checkDeclaration, isAllHidden, parseDeclarationRules, visibleFields } from './declarationRules'

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

const read = (rules: object) => parseDeclarationRules(JSON.stringify(rules))

const check = (typed: Partial<FormValues>, rules: object = {}) => {
  const { errors, declarationItemPrice } = checkDeclaration(
    {
      declarationItemName: 'hat',
      declarationItemQt: '2',
      declarationItemPrice: '10',
      ...typed,
    } as FormValues,
    read(rules),
  )
  return [...errors.map(({ text }) => text.replace('declaration.validation.', '')), declarationItemPrice]
}

test.each<[string, Partial<FormValues>, object, ...unknown[]]>([
  ['accepts a complete declaration', {}, {}, '10'],
  ['requires a name', { declarationItemName: '' }, {}, 'pleaseInputItemName', undefined],
  [
    'accepts an empty name if the country needs none',
    { declarationItemName: '' },
    { declarationItemName_ActiveFlag: false },
    '10',
  ],
  [
    'accepts an empty name if the country sends 0 for "not required"',
    { declarationItemName: '' },
    { declarationItemName_ActiveFlag: 0 },
    '10',
  ],
  ['rejects a long name', {}, { declarationItemName_MaxLength: 2 }, 'itemNameMaxLength', undefined],
  [
    'requires an English name if the country needs one',
    {},
    { declarationItemNameEn_ActiveFlag: '1' },
    'pleaseInputItemNameEn',
    undefined,
  ],
  [
    'rejects a quantity above the maximum',
    { declarationItemQt: '10.5' },
    { declarationItemQt_MaxLength: '9' },
    'quantityMax',
    undefined,
  ],
  [
    'rejects a quantity below the minimum',
    { declarationItemQt: 0 },
    { declarationItemQt_MinLength: 1 },
    'quantityMin',
    undefined,
  ],
  ['rejects a quantity of 0', { declarationItemQt: '0' }, {}, 'pleaseInputQuantity', undefined],
  [
    'rejects a quantity that is not a number',
    { declarationItemQt: '12 pcs' },
    { declarationItemQt_MaxLength: 10 },
    'pleaseInputQuantity',
    undefined,
  ],
  [
    'rejects a unit price and a total above the maximum',
    { declarationItemPrice: '120' },
    { declarationItemPrice_MaxLength: 100, declarationItemTotalPrice_Max: 150 },
    'unitPriceMax',
    'totalPriceMax',
    '120',
  ],
  [
    'fills in the default price of the country',
    { declarationItemPrice: '' },
    { declarationItemDefaultPrice: 50 },
    50,
  ],
  ['requires a price', { declarationItemPrice: '' }, {}, 'pleaseInputUnitPrice', ''],
  [
    'shows only the minimum of the total if the price is missing',
    { declarationItemPrice: '' },
    { declarationItemTotalPrice_Min: 5 },
    'totalPriceMin',
    '',
  ],
  [
    'rejects a price that is not a number, even if there is a default',
    { declarationItemPrice: 'ten' },
    { declarationItemDefaultPrice: 50 },
    'pleaseInputUnitPrice',
    undefined,
  ],
  [
    'ignores a hidden quantity',
    { declarationItemQt: '' },
    { declarationVisibleConfig: '{"declarationItemQt": false}' },
    '10',
  ],
])('%s', (_, typed, rules, ...expected) => {
  expect(check(typed, rules)).toEqual(expected)
})

test('shows fields with true or 1, and hides the declaration only if all eleven fields are false', () => {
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
