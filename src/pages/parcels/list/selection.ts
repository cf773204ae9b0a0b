import { useEffect, useSyncExternalStore } from 'react'

import { $on } from '@/base/events'
import { createState } from '@/base/listeners'
import type { MemberPackage } from '@/services/mainApi/types'

import { withEdits } from '../goodsLines/editedParcel'
import { selectionKey, storeSelectedParcels, toSelection, type Selection } from '../selectedParcels'

interface Picked {
  parcels: Selection
  /** Whether "select all" is on. Selecting single parcels doesn't change it. */
  all: boolean
}

/**
 * Creates the selection of a parcel list. The selection isn't React state of the screen, so that a tap only re-renders
 * the parcel's card and the totals.
 */
export function createSelection() {
  const { state: picked, patch, get, subscribe } = createState<Picked>({ parcels: {}, all: false })
  const has = ({ id }: MemberPackage) => Object.hasOwn(picked.parcels, String(id))
  const clear = () => patch({ parcels: {}, all: false })
  const add = (parcels: MemberPackage[]) => patch({ parcels: { ...picked.parcels, ...toSelection(parcels) } })

  return {
    get,
    has,
    subscribe,
    add,
    /** Replaces selected parcels by their latest records. Ignores parcels that aren't selected. */
    update(parcels: MemberPackage[]) {
      const selected = parcels.filter(has)
      if (selected.length) add(selected)
    },
    remove(parcels: MemberPackage[]) {
      const remaining = { ...picked.parcels }
      for (const { id } of parcels) delete remaining[String(id)]
      patch({ parcels: remaining, all: picked.all && Object.keys(remaining).length > 0 })
    },
    replace: (parcels: MemberPackage[]) => patch({ parcels: toSelection(parcels), all: parcels.length > 0 }),
    clear,
    turnOffSelectAll: () => patch({ all: false }),

    /** Stores the selection for the consolidation form. Returns the route parameters of the form. */
    storeForForm() {
      storeSelectedParcels(picked.parcels)
      return { picked: selectionKey(picked.parcels) }
    },
  }
}

export type ParcelSelection = ReturnType<typeof createSelection>

export const usePicked = (selection: ParcelSelection) =>
  useSyncExternalStore(selection.subscribe, selection.get, selection.get)

export const useIsPicked = (selection: ParcelSelection, parcel: MemberPackage) =>
  useSyncExternalStore(selection.subscribe, () => selection.has(parcel))

/**
 * Updates selected parcels right after other screens have edited or ordered them, since the list may take longer to
 * reload.
 */
export const useParcelChanges = (selection: ParcelSelection) =>
  useEffect(() => {
    const stopListening = [
      $on('declarationEditSingleItemSuccess', (edited) => {
        const parcel = edited && selection.get().parcels[String(edited.id)]
        if (parcel) selection.update([withEdits(parcel, edited.data)])
      }),
      $on('parcels-deselected', (change) => selection.remove((change?.ids ?? []).map((id) => ({ id })))),
    ]
    return () => stopListening.forEach((stop) => stop())
  }, [selection])
