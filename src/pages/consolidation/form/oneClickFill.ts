import { addition } from '@/base/decimal'
import type { Amount, MemberPackage } from '@/services/mainApi/types'

import type { DeclareDefaultInfo, FormValues } from '../types'

const sumOf = (texts: (string | undefined)[]) =>
  texts
    .flatMap((text) => String(text ?? '').split(','))
    .reduce((sum, part) => addition(sum, Number(part) || 0), 0)

const namesOf = (texts: (string | undefined)[]) => [...new Set(texts.filter(Boolean))].join(',')

const isSet = (value?: Amount) => Boolean(value) && Number(value) !== 0

/** Compares by value: 10 equals "10.0". */
const isSame = (a: unknown, b: unknown) => a === b || Number(a) === Number(b)

/**
 * Leaves out values that would overwrite the member's input. Only fields that are empty, or unchanged since the last
 * fill (`before`), are filled in again.
 */
export const withoutTyped = (fill: Partial<FormValues>, before: Partial<FormValues>, formData: FormValues) =>
  Object.fromEntries(
    Object.entries(fill).filter(([name]) => {
      const field = name as keyof FormValues
      return !formData[field] || isSame(formData[field], before[field])
    }),
  ) as Partial<FormValues>

/** Fills in the declaration with the defaults of the country. Falls back to the contents of the parcels. */
export function oneClickFill(parcels: MemberPackage[], rules: DeclareDefaultInfo): Partial<FormValues> {
  const { declarationItemQt_Default: quantity, declarationItemDefaultPrice: price } = rules
  return {
    declarationItemName:
      rules.declarationItemName_Default || namesOf(parcels.map(({ itemName }) => itemName)),
    declarationItemNameEn:
      rules.declarationItemCn_Default || namesOf(parcels.map(({ itemEnName }) => itemEnName)),
    declarationItemQt: isSet(quantity) ? quantity : sumOf(parcels.map(({ itemQty }) => itemQty)),
    declarationItemPrice: isSet(price) ? price : sumOf(parcels.map(({ itemPrice }) => itemPrice)),
  }
}
