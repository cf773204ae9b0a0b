import { useEffect, useSyncExternalStore } from 'react'

import { $on } from '@/base/events'
import { createState } from '@/base/listeners'
import type { MemberPackage } from '@/services/mainApi/types'

import { withEdits } from '../goodsLines/editedParcel'
import { selectionKey, readSelectedParcels, storeSelectedParcels, type Selection } from '../selectedParcels'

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
  /** Key of the selection that was stored for the consolidation form. */
  let storedKey = ''
  const has = ({ id }: MemberPackage) => Object.hasOwn(picked.parcels, String(id))
  const clear = () => patch({ parcels: {}, all: false })
  const add = (parcels: MemberPackage[]) => {
    const added = Object.fromEntries(parcels.map((parcel) => [String(parcel.id), parcel]))
    patch({ parcels: { ...picked.parcels, ...added } })
  }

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
      patch({ parcels: remaining })
    },
    replace(parcels: MemberPackage[]) {
      const next = Object.fromEntries(parcels.map((parcel) => [String(parcel.id), parcel]))
      patch({ parcels: next, all: parcels.length > 0 })
    },
    clear,

    /** Stores the selection for the consolidation form. Returns the route parameters of the form. */
    storeForForm() {
      storeSelectedParcels(picked.parcels)
      storedKey = selectionKey(picked.parcels)
      return { picked: storedKey }
    },
    /** Clears the selection if its parcels have been ordered. The order has then removed the selection from storage. */
    clearIfOrdered() {
      if (!storedKey || readSelectedParcels(storedKey).length) return
      clear()
      storedKey = ''
    },
  }
}

export type ParcelSelection = ReturnType<typeof createSelection>

export const usePicked = (selection: ParcelSelection) =>
  useSyncExternalStore(selection.subscribe, selection.get, selection.get)

export const useIsPicked = (selection: ParcelSelection, parcel: MemberPackage) =>
  useSyncExternalStore(selection.subscribe, () => selection.has(parcel))

/** Updates a selected parcel right after the member has edited it, since the list may take longer to reload. */
export const useEdits = (selection: ParcelSelection) =>
  useEffect(
    () =>
      $on('declarationEditSingleItemSuccess', (edited) => {
        const parcel = edited && selection.get().parcels[String(edited.id)]
        if (parcel) selection.update([withEdits(parcel, edited.data)])
      }),
    [selection],
  )
