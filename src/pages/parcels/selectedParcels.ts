import { makeBase64CacheKey } from '@/base/cacheKey'
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage } from '@/services/mainApi/types'

import { withEdits } from './goodsLines/editedParcel'

/** Parcel id to parcel: what a member has picked for one shipping order. */
export type Selection = Record<string, MemberPackage>

const key = 'declarationOrderData'

/** Written right before the consolidation form opens; a new selection takes the place of the last one. */
export const storeSelectedParcels = (selection: Selection) =>
  memberStorage.setItem(key, JSON.stringify(selection))

const readSelection = () => (parseRecord(memberStorage.getItem(key)) ?? {}) as Selection

/**
 * Says in the form's address which parcels it was opened with: all tabs of a browser share the hand-over, and a form that
 * is loaded again must not order what was picked in another one.
 */
export const selectionKey = (selection: Selection) => makeBase64CacheKey(Object.keys(selection))

/** The parcels for the form, whole-number ids first and rising. Empty: there is nothing to consolidate. */
export function readSelectedParcels(picked?: string): MemberPackage[] {
  const selection = readSelection()
  return picked && picked !== selectionKey(selection) ? [] : Object.values(selection)
}

/** A parcel was edited while the form is open, which a reload of the page fills from here again. */
export function updateSelectedParcel({ id, data }: { id?: Id; data: MemberPackage }) {
  const selection = readSelection()
  const parcel = selection[String(id)]
  if (parcel) storeSelectedParcels({ ...selection, [String(id)]: withEdits(parcel, data) })
}

/** These parcels are in a shipping order by now. What was picked in another tab since waits for one of its own. */
export function removeSelectedParcels(ordered: MemberPackage[] = []) {
  const selection = readSelection()
  if (ordered.some(({ id }) => String(id) in selection)) memberStorage.removeItem(key)
}
