import { multiplication, parseAmount } from '@/base/decimal'
import { parseFlag, parseRecord } from '@/base/json'
import type { Amount } from '@/services/mainApi/types'

import type { DeclareDefaultInfo, FormValues } from '../types'

const declarationFields = [
  'declarationName',
  'declarationItemName',
  'declarationItemNameEn',
  'declarationItemQt',
  'declarationItemPrice',
  'declarationItemTotalPrice',
  'declarationMobilePhone',
  'declarationCardNo',
  'declarationTelephone',
  'declarationZipCode',
  'declarationAddress',
] as const
export type DeclarationField = (typeof declarationFields)[number]

/** Fields without an entry are hidden. */
export type VisibleData = Partial<Record<DeclarationField, boolean>>

const allVisible = Object.fromEntries(declarationFields.map((field) => [field, true]))

export const visibleFields = ({ declarationVisibleConfig }: DeclareDefaultInfo): VisibleData => ({
  ...allVisible,
  ...declarationVisibleConfig,
})

/** Back ends also send booleans as 1 and 0. Other values are `undefined`. */
const flags: Record<string, boolean | undefined> = { true: true, 1: true, 0: false }
const flagOf = (value: unknown) => (typeof value === 'boolean' ? value : flags[String(value)])

/** Parses the customs rules of a country: a JSON string that contains another one. */
export function parseDeclarationRules(text?: string): DeclareDefaultInfo {
  const { declarationVisibleConfig, ...rules } = parseRecord<Record<string, any>>(text) ?? {}
  const config = parseRecord<Record<string, unknown>>(declarationVisibleConfig) ?? {}
  return {
    ...rules,
    declarationVisibleConfig: Object.fromEntries(
      Object.entries(config).map(([field, value]) => [field, flagOf(value)]),
    ),
    declarationItemName_ActiveFlag: flagOf(rules.declarationItemName_ActiveFlag),
    declarationItemNameEn_ActiveFlag: flagOf(rules.declarationItemNameEn_ActiveFlag),
    disabledAutoSelectedProduct: parseFlag(rules.disabledAutoSelectedProduct),
  }
}

export const isAllHidden = (visible: VisibleData) =>
  declarationFields.every((field) => visible[field] === false)

/** A validation error: the key of its text, and the values in it. */
export interface Problem {
  text: string
  values?: Record<string, unknown>
}

const problem = (name: string, values?: Record<string, unknown>): Problem => ({
  text: `declaration.validation.${name}`,
  values,
})

function nameProblem(
  field: 'itemName' | 'itemNameEn',
  name = '',
  isRequired: boolean,
  max?: Amount,
  min?: Amount,
) {
  const inputKey = field === 'itemName' ? 'pleaseInputItemName' : 'pleaseInputItemNameEn'
  if (!name) return isRequired ? problem(inputKey) : undefined
  if (Number(max) && name.length > Number(max)) return problem(`${field}MaxLength`, { maxLength: max })
  if (Number(min) && name.length < Number(min)) return problem(`${field}MinLength`, { minLength: min })
}

function rangeProblem(field: string, value: number, max?: Amount, min?: Amount) {
  if (Number(max) && value > Number(max)) return problem(`${field}Max`, { max })
  if (Number(min) && value < Number(min)) return problem(`${field}Min`, { min })
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''
const read = (value: unknown) => parseAmount(isEmpty(value) ? '' : String(value))

/**
 * Returns the validation errors of the declaration, each for an alert of its own. If the unit price is empty, the
 * default of the country is returned as `declarationItemPrice`.
 */
export function checkDeclaration(
  formData: FormValues,
  rules: DeclareDefaultInfo,
): { problems: Problem[]; declarationItemPrice?: Amount } {
  const visible = visibleFields(rules)
  if (isAllHidden(visible)) return { problems: [] }

  const ofNames =
    (visible.declarationItemName &&
      nameProblem(
        'itemName',
        formData.declarationItemName,
        rules.declarationItemName_ActiveFlag !== false,
        rules.declarationItemName_MaxLength,
        rules.declarationItemName_MinLength,
      )) ||
    (visible.declarationItemNameEn &&
      nameProblem(
        'itemNameEn',
        formData.declarationItemNameEn,
        rules.declarationItemNameEn_ActiveFlag === true,
        rules.declarationItemNameEn_MaxLength,
        rules.declarationItemNameEn_MinLength,
      ))
  if (ofNames) return { problems: [ofNames] }

  const quantity = read(formData.declarationItemQt)
  if (visible.declarationItemQt) {
    const { declarationItemQt_MaxLength: max, declarationItemQt_MinLength: min } = rules
    const ofRange = quantity === undefined ? undefined : rangeProblem('quantity', quantity, max, min)
    if (ofRange) return { problems: [ofRange] }
    if (!quantity) return { problems: [problem('pleaseInputQuantity')] }
  }
  return visible.declarationItemPrice ? checkPrice(formData, rules, quantity ?? 0) : { problems: [] }
}

function checkPrice(formData: FormValues, rules: DeclareDefaultInfo, quantity: number) {
  const typed = read(formData.declarationItemPrice)
  const missing = problem('pleaseInputUnitPrice')
  if (typed === undefined && !isEmpty(formData.declarationItemPrice)) return { problems: [missing] }

  const declarationItemPrice = typed
    ? formData.declarationItemPrice
    : (rules.declarationItemDefaultPrice ?? formData.declarationItemPrice)
  const price = read(declarationItemPrice)
  const total = multiplication(quantity, price ?? 0)
  const { declarationItemTotalPrice_Min: min, declarationItemTotalPrice_Max: max } = rules
  const problems = [
    price === undefined
      ? undefined
      : rangeProblem(
          'unitPrice',
          price,
          rules.declarationItemPrice_MaxLength,
          rules.declarationItemPrice_MinLength,
        ),
    Number(min) && total < Number(min) ? problem('totalPriceMin', { min }) : undefined,
    Number(max) && total > Number(max) ? problem('totalPriceMax', { max }) : undefined,
  ].filter((one) => one !== undefined)
  if (!problems.length && !price) problems.push(missing)
  return { problems, declarationItemPrice }
}
