import { readRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage } from '@/services/mainApi/types'

import { withEdits } from './goodsLines/editedParcel'

/** Parcel id to parcel: what a member has picked for one shipping order. */
export type Selection = Record<string, MemberPackage>

const key = 'declarationOrderData'

/** Written right before the consolidation form opens; a new selection takes the place of the last one. */
export const storeHandOver = (selection: Selection) => memberStorage.setItem(key, JSON.stringify(selection))

const readSelection = () => (readRecord(memberStorage.getItem(key)) ?? {}) as Selection

/** The parcels for the form, whole-number ids first and rising. Empty: there is nothing to consolidate. */
export const readHandOver = (): MemberPackage[] => Object.values(readSelection())

/** A parcel was edited while the form is open, which a reload of the page fills from here again. */
export function editHandOver({ id, data }: { id?: Id; data: MemberPackage }) {
  const selection = readSelection()
  const parcel = selection[String(id)]
  if (parcel) storeHandOver({ ...selection, [String(id)]: withEdits(parcel, data) })
}

/** Once the shipping order exists. */
export const removeHandOver = () => memberStorage.removeItem(key)
