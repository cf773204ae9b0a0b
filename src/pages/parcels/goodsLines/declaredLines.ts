import { addition, multiplication } from '@/base/decimal'
import type { MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'

/** Declared goods of one type. All values are strings, as typed by the member. */
export type DeclaredLine = Required<MemberPackageDetail>

export const emptyLine: DeclaredLine = { itemName: '', itemEnName: '', itemQty: '', itemPrice: '' }

const asText = (value: unknown) => String(value ?? '')

/**
 * Returns the declared goods of a parcel. The comma-separated fields are only used if the parcel has no list of goods:
 * a comma in a name would shift all values after it.
 */
export function parseDeclaredLines(parcel: Partial<MemberPackage>): DeclaredLine[] {
  const detailLines = [parcel.memberPackageDetailList, parcel.detailList].find((lines) => lines?.length)
  if (detailLines) {
    return detailLines.map(({ itemName, itemEnName, itemQty, itemPrice }) => ({
      itemName: asText(itemName),
      itemEnName: asText(itemEnName),
      itemQty: asText(itemQty),
      itemPrice: asText(itemPrice),
    }))
  }
  const splitField = (text: unknown) => asText(text).split(',')
  const names = splitField(parcel.itemName)
  const englishNames = splitField(parcel.itemEnName)
  const quantities = splitField(parcel.itemQty)
  return splitField(parcel.itemPrice).map((itemPrice, index) => ({
    itemName: names[index] ?? '',
    itemEnName: englishNames[index] ?? '',
    itemQty: quantities[index] ?? '',
    itemPrice,
  }))
}

/** Parses the number at the start of an input. The member may still be typing: "2." counts as 2. */
const leadingNumber = (text: string) => Number(/^\s*-?(\d+\.?\d*|\.\d+)/.exec(text)?.[0] ?? 0)

/** Returns the declared value of all goods, without rounding errors. */
export const declaredTotal = (lines: DeclaredLine[]) =>
  lines.reduce(
    (sum, { itemPrice, itemQty }) =>
      addition(sum, multiplication(leadingNumber(itemPrice), leadingNumber(itemQty))),
    0,
  )
