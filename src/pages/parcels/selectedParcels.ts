import { makeBase64CacheKey } from '@/base/cacheKey'
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage } from '@/services/mainApi/types'

import { withEdits } from './goodsLines/editedParcel'

/** The parcels selected for a shipping order, by id. */
export type Selection = Record<string, MemberPackage>

const key = 'declarationOrderData'

/** Stores the selection for the consolidation form, in place of the former selection. */
export const storeSelectedParcels = (selection: Selection) =>
  memberStorage.setItem(key, JSON.stringify(selection))

const readSelection = () => (parseRecord(memberStorage.getItem(key)) ?? {}) as Selection

/**
 * Returns a hash of the selected ids for the URL of the consolidation form. Browser tabs share the stored selection:
 * the hash prevents a reloaded form from ordering parcels that were selected in another tab.
 */
export const selectionKey = (selection: Selection) => makeBase64CacheKey(Object.keys(selection))

/**
 * Returns the selected parcels for the consolidation form, sorted by id if ids are numbers. Empty array if the
 * selection has been ordered or replaced.
 */
export function readSelectedParcels(picked?: string): MemberPackage[] {
  const selection = readSelection()
  return picked && picked !== selectionKey(selection) ? [] : Object.values(selection)
}

/**
 * Applies an edit to the stored selection, since the consolidation form loads its parcels from there after a reload.
 */
export function updateSelectedParcel({ id, data }: { id?: Id; data: MemberPackage }) {
  const selection = readSelection()
  const parcel = selection[String(id)]
  if (parcel) storeSelectedParcels({ ...selection, [String(id)]: withEdits(parcel, data) })
}

/**
 * Removes the selection after its parcels were ordered. If another browser tab has stored a newer selection, that one
 * stays.
 */
export function removeSelectedParcels(ordered: MemberPackage[] = []) {
  const selection = readSelection()
  if (ordered.some(({ id }) => String(id) in selection)) memberStorage.removeItem(key)
}
