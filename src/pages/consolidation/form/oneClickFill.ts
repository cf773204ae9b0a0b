import { addition } from '@/base/decimal'
import type { Amount, MemberPackage } from '@/services/mainApi/types'

import type { DeclareDefaultInfo, FormValues } from '../types'
import type { FormContext } from './context'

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

/** Fills in the declaration, and keeps it up to date from then on. */
export function createDeclarationFill({ get, edit }: Pick<FormContext, 'get' | 'edit'>) {
  /** `undefined` until the declaration has been filled. */
  let lastFill: Partial<FormValues> | undefined
  const currentFill = () => oneClickFill(get().parcels, get().declareDefaultInfo)

  /** Call after each change of the parcels or of the country's defaults. Keeps the member's input. */
  function updateDeclaration() {
    const [fill, before] = [currentFill(), lastFill]
    // Fields that the member has emptied stay empty until the goods change.
    if (!before || JSON.stringify(fill) === JSON.stringify(before)) return
    lastFill = fill
    edit(withoutTyped(fill, before, get().formData))
  }

  return {
    updateDeclaration,
    /** Replaces the member's input. */
    fillDeclaration() {
      lastFill = currentFill()
      edit(lastFill)
    },
    autoFillDeclaration() {
      lastFill ??= {}
      updateDeclaration()
    },
  }
}
