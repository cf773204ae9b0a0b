import { addition } from '@/base/decimal'
import type { Amount, MemberPackage } from '@/services/mainApi/types'

import type { DeclareDefaultInfo, FormValues } from '../types'

const sumOf = (texts: (string | undefined)[]) =>
  texts
    .flatMap((text) => String(text ?? '').split(','))
    .reduce((sum, part) => addition(sum, Number(part) || 0), 0)

const namesOf = (texts: (string | undefined)[]) => [...new Set(texts.filter(Boolean))].join(',')

const isSet = (value?: Amount) => Boolean(value) && Number(value) !== 0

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
