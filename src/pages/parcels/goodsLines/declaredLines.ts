import { addition, multiplication } from '@/base/decimal'
import type { MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'

/** What the member declares of one kind of goods, as typed. */
export type DeclaredLine = Required<MemberPackageDetail>

export const emptyLine: DeclaredLine = { itemName: '', itemEnName: '', itemQty: '', itemPrice: '' }

const asText = (value: unknown) => String(value ?? '')

/**
 * The declared goods of a parcel. Its folded texts serve only where the lines themselves are missing: a comma
 * in a name would move all that follows to the wrong line.
 */
export function parseDeclaredLines(parcel: Partial<MemberPackage>): DeclaredLine[] {
  const given = [parcel.memberPackageDetailList, parcel.detailList].find((lines) => lines?.length)
  if (given) {
    return given.map(({ itemName, itemEnName, itemQty, itemPrice }) => ({
      itemName: asText(itemName),
      itemEnName: asText(itemEnName),
      itemQty: asText(itemQty),
      itemPrice: asText(itemPrice),
    }))
  }
  const folded = (text: unknown) => asText(text).split(',')
  const names = folded(parcel.itemName)
  const englishNames = folded(parcel.itemEnName)
  const quantities = folded(parcel.itemQty)
  return folded(parcel.itemPrice).map((itemPrice, index) => ({
    itemName: names[index] ?? '',
    itemEnName: englishNames[index] ?? '',
    itemQty: quantities[index] ?? '',
    itemPrice,
  }))
}

/** Half-typed amounts count as far as they read as a number. */
const leadingNumber = (text: string) => Number(/^\s*-?(\d+\.?\d*|\.\d+)/.exec(text)?.[0] ?? 0)

/** The declared value of all lines, exact. */
export const declaredTotal = (lines: DeclaredLine[]) =>
  lines.reduce(
    (sum, { itemPrice, itemQty }) =>
      addition(sum, multiplication(leadingNumber(itemPrice), leadingNumber(itemQty))),
    0,
  )
