import { makeBase64CacheKey } from '@/base/cacheKey'
import { $emit } from '@/base/events'
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage } from '@/services/mainApi/types'

import { withEdits } from './goodsLines/editedParcel'

/** The parcels selected for a shipping order, by id. */
export type Selection = Record<string, MemberPackage>

export const toSelection = (parcels: MemberPackage[]): Selection =>
  Object.fromEntries(parcels.map((parcel) => [String(parcel.id), parcel]))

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

interface Deselection {
  /** Default: all parcels of the form. */
  ids?: Id[]
  /** Whether the parcels were ordered, not just removed from the form. */
  isOrdered: boolean
}

/**
 * Removes parcels of the consolidation form from all selections. Returns the route parameters of the form for the
 * remaining parcels.
 */
export function deselectParcels(
  formParcels: MemberPackage[],
  { ids = formParcels.map(({ id }) => id), isOrdered }: Deselection,
) {
  const remaining = toSelection(formParcels.filter(({ id }) => !ids.includes(id)))
  // A newer selection of another browser tab stays in storage.
  if (selectionKey(readSelection()) === selectionKey(toSelection(formParcels))) {
    if (Object.keys(remaining).length) storeSelectedParcels(remaining)
    else memberStorage.removeItem(key)
  }
  $emit('parcels-deselected', { ids, isOrdered })
  return { picked: selectionKey(remaining) }
}
