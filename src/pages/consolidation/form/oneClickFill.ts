import { addition } from '@/base/decimal'
import type { Amount, MemberPackage } from '@/services/mainApi/types'

import type { DeclareDefaultInfo, FormValues } from '../types'

const sumOf = (texts: (string | undefined)[]) =>
  texts
    .flatMap((text) => String(text ?? '').split(','))
    .reduce((sum, part) => addition(sum, Number(part) || 0), 0)

const namesOf = (texts: (string | undefined)[]) => [...new Set(texts.filter(Boolean))].join(',')

const isSet = (value?: Amount) => Boolean(value) && Number(value) !== 0

/** Saved rules and fields write one number in several ways. */
const isSame = (a: unknown, b: unknown) => a === b || Number(a) === Number(b)

/** Of a later fill what replaces nothing that the member has typed: empty fields, and what the fill before has written. */
export const withoutTyped = (fill: Partial<FormValues>, before: Partial<FormValues>, formData: FormValues) =>
  Object.fromEntries(
    Object.entries(fill).filter(([name]) => {
      const field = name as keyof FormValues
      return !formData[field] || isSame(formData[field], before[field])
    }),
  ) as Partial<FormValues>

/** Declares what the parcels hold, as far as the destination has no defaults of its own. */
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
