import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'

/** The parcel whose declaration is being edited. */
export interface EditedParcel {
  /** Its place in the list that it came from; -1 without one. */
  idx: number
  data: Partial<MemberPackage>
}

declare module '@/base/events' {
  interface Events {
    /** The back end's record of a parcel after its declaration was changed. */
    declarationEditSingleItemSuccess: { id?: Id; data: MemberPackage }
  }
}

const key = 'editDeclarationItemData'

export const storeEditedParcel = ({ idx, data }: EditedParcel) =>
  memberStorage.setItem(key, JSON.stringify({ idx, data }))

export function readEditedParcel(): EditedParcel {
  const { idx = -1, data = {} } = parseRecord<EditedParcel>(memberStorage.getItem(key)) ?? {}
  return { idx, data }
}

export const removeEditedParcel = () => memberStorage.removeItem(key)

/** The goods texts of a parcel, one value for each of its goods lines. */
function goodsTexts(lines: MemberPackageDetail[] = []) {
  const join = (field: keyof MemberPackageDetail) =>
    lines
      .map((line) => line[field])
      .filter(Boolean)
      .join(',')
  if (!lines.length) return {}
  return {
    itemName: join('itemName'),
    itemEnName: join('itemEnName'),
    itemQty: join('itemQty'),
    itemPrice: join('itemPrice'),
  }
}

/** A parcel of a list or an order after its declaration was changed. */
export const withEdits = (parcel: MemberPackage, data: Partial<MemberPackage>): MemberPackage => {
  const { grossWeight, imagePaths } = parcel
  return { ...parcel, ...data, ...goodsTexts(data.detailList), grossWeight, imagePaths }
}
