import { multiplication, parseAmount } from '@/base/decimal'
import { parseFlag, parseRecord, withoutNulls } from '@/base/json'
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

/** Maps the fields of the declaration to whether they are visible. `undefined` hides a field. */
export type VisibleData = Partial<Record<DeclarationField, boolean>>

const allVisible = Object.fromEntries(declarationFields.map((field) => [field, true]))

export const visibleFields = ({ declarationVisibleConfig }: DeclareDefaultInfo): VisibleData => ({
  ...allVisible,
  ...declarationVisibleConfig,
})

const flags: Record<string, boolean | undefined> = { true: true, 1: true, 0: false }
/** Parses booleans, which some back ends send as 1 and 0. Other values become `undefined`. */
const flagOf = (value: unknown) => (typeof value === 'boolean' ? value : flags[String(value)])

/** Parses the customs rules of a country: JSON whose `declarationVisibleConfig` is a JSON string, too. */
export function parseDeclarationRules(text?: string): DeclareDefaultInfo {
  const { declarationVisibleConfig, ...rules } = parseRecord<Record<string, any>>(text, withoutNulls) ?? {}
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

/** A validation error: the translation key of its message, and the values to insert. */
export interface ValidationError {
  text: string
  values?: Record<string, unknown>
}

const toError = (name: string, values?: Record<string, unknown>): ValidationError => ({
  text: `declaration.validation.${name}`,
  values,
})

function validateName(
  field: 'itemName' | 'itemNameEn',
  name = '',
  isRequired: boolean,
  max?: Amount,
  min?: Amount,
) {
  const inputKey = field === 'itemName' ? 'pleaseInputItemName' : 'pleaseInputItemNameEn'
  if (!name) return isRequired ? toError(inputKey) : undefined
  if (Number(max) && name.length > Number(max)) return toError(`${field}MaxLength`, { maxLength: max })
  if (Number(min) && name.length < Number(min)) return toError(`${field}MinLength`, { minLength: min })
}

function validateRange(field: string, value: number, max?: Amount, min?: Amount) {
  if (Number(max) && value > Number(max)) return toError(`${field}Max`, { max })
  if (Number(min) && value < Number(min)) return toError(`${field}Min`, { min })
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''
const parse = (value: unknown) => parseAmount(isEmpty(value) ? '' : String(value))

/**
 * Returns the validation errors of the declaration, each for a separate alert. If the unit price is visible, also
 * returns it: the country's default price replaces an empty price and 0.
 */
export function checkDeclaration(
  formData: FormValues,
  rules: DeclareDefaultInfo,
): { errors: ValidationError[]; declarationItemPrice?: Amount } {
  const visible = visibleFields(rules)
  if (isAllHidden(visible)) return { errors: [] }

  const nameError =
    (visible.declarationItemName &&
      validateName(
        'itemName',
        formData.declarationItemName,
        rules.declarationItemName_ActiveFlag !== false,
        rules.declarationItemName_MaxLength,
        rules.declarationItemName_MinLength,
      )) ||
    (visible.declarationItemNameEn &&
      validateName(
        'itemNameEn',
        formData.declarationItemNameEn,
        rules.declarationItemNameEn_ActiveFlag === true,
        rules.declarationItemNameEn_MaxLength,
        rules.declarationItemNameEn_MinLength,
      ))
  if (nameError) return { errors: [nameError] }

  const quantity = parse(formData.declarationItemQt)
  if (visible.declarationItemQt) {
    const { declarationItemQt_MaxLength: max, declarationItemQt_MinLength: min } = rules
    const rangeError = quantity === undefined ? undefined : validateRange('quantity', quantity, max, min)
    if (rangeError) return { errors: [rangeError] }
    if (!quantity) return { errors: [toError('pleaseInputQuantity')] }
  }
  return visible.declarationItemPrice ? checkPrice(formData, rules, quantity ?? 0) : { errors: [] }
}

function checkPrice(formData: FormValues, rules: DeclareDefaultInfo, quantity: number) {
  const typed = parse(formData.declarationItemPrice)
  const missingError = toError('pleaseInputUnitPrice')
  if (typed === undefined && !isEmpty(formData.declarationItemPrice)) return { errors: [missingError] }

  const declarationItemPrice = typed
    ? formData.declarationItemPrice
    : (rules.declarationItemDefaultPrice ?? formData.declarationItemPrice)
  const price = parse(declarationItemPrice)
  const total = multiplication(quantity, price ?? 0)
  const { declarationItemTotalPrice_Min: min, declarationItemTotalPrice_Max: max } = rules
  const errors = [
    price === undefined
      ? undefined
      : validateRange(
          'unitPrice',
          price,
          rules.declarationItemPrice_MaxLength,
          rules.declarationItemPrice_MinLength,
        ),
    Number(min) && total < Number(min) ? toError('totalPriceMin', { min }) : undefined,
    Number(max) && total > Number(max) ? toError('totalPriceMax', { max }) : undefined,
  ].filter((error) => error !== undefined)
  if (!errors.length && !price) errors.push(missingError)
  return { errors, declarationItemPrice }
}
