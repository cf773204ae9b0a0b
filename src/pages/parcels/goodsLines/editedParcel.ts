import { $emit } from '@/base/events'
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'

import { emptyLine } from './declaredLines'

export interface EditedParcel {
  /** Index in the list from which the parcel was opened, or -1. */
  idx: number
  data: Partial<MemberPackage>
}

declare module '@/base/events' {
  interface Events {
    /** Emitted after a parcel's declaration was changed. The payload contains the parcel with the change. */
    declarationEditSingleItemSuccess: { id?: Id; data: MemberPackage }
  }
}

type SavedGoods = Required<Pick<MemberPackage, 'detailList'>> & Pick<MemberPackage, 'itemCustomsCode'>

/** Sends saved goods to the screens that keep a copy of the parcel, without waiting for its new record. */
export const notifyGoodsSaved = (parcel: MemberPackage, goods: SavedGoods) =>
  $emit('declarationEditSingleItemSuccess', { id: parcel.id, data: { ...parcel, ...emptyLine, ...goods } })

const key = 'editDeclarationItemData'

export const storeEditedParcel = ({ idx, data }: EditedParcel) =>
  memberStorage.setItem(key, JSON.stringify({ idx, data }))

export function readEditedParcel(): EditedParcel {
  const { idx = -1, data = {} } = parseRecord<EditedParcel>(memberStorage.getItem(key)) ?? {}
  return { idx, data }
}

export const removeEditedParcel = () => memberStorage.removeItem(key)

/** Returns the comma-separated goods fields of a parcel, with one value per type of goods. */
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

/** Returns a parcel of a list or an order with its changed declaration. `data` is the parcel's new record. */
export const withEdits = (parcel: MemberPackage, data: Partial<MemberPackage>): MemberPackage => {
  const { grossWeight, imagePaths } = parcel
  return { ...parcel, ...data, ...goodsTexts(data.detailList), grossWeight, imagePaths }
}
