import { useEffect, useSyncExternalStore } from 'react'

import { $on } from '@/base/events'
import { createState } from '@/base/listeners'
import type { MemberPackage } from '@/services/mainApi/types'

import { withEdits } from '../goodsLines/editedParcel'
import { selectionKey, readSelectedParcels, storeSelectedParcels, type Selection } from '../selectedParcels'

interface Picked {
  parcels: Selection
  /** The member picked everything at once; single picks do not change it. */
  all: boolean
}

/** What the member has picked. It lives beside the screen, so that a pick redraws its own card and the sums only. */
export function createSelection() {
  const { state: picked, patch, get, subscribe } = createState<Picked>({ parcels: {}, all: false })
  /** The name of what was left for the form. */
  let handedOver = ''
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
    /** The order is to hold picked parcels as they are by now. */
    follow(parcels: MemberPackage[]) {
      const known = parcels.filter(has)
      if (known.length) add(known)
    },
    remove(parcels: MemberPackage[]) {
      const left = { ...picked.parcels }
      for (const { id } of parcels) delete left[String(id)]
      patch({ parcels: left })
    },
    replace(parcels: MemberPackage[]) {
      const next = Object.fromEntries(parcels.map((parcel) => [String(parcel.id), parcel]))
      patch({ parcels: next, all: parcels.length > 0 })
    },
    clear,

    /** Leaves what is picked for the consolidation form, which opens with these parameters. */
    handOver() {
      storeSelectedParcels(picked.parcels)
      handedOver = selectionKey(picked.parcels)
      return { picked: handedOver }
    },
    /** The hand-over is gone once an order has been made of it; its parcels can be picked no more. */
    dropOrdered() {
      if (!handedOver || readSelectedParcels(handedOver).length) return
      clear()
      handedOver = ''
    },
  }
}

export type ParcelSelection = ReturnType<typeof createSelection>

export const usePicked = (selection: ParcelSelection) =>
  useSyncExternalStore(selection.subscribe, selection.get, selection.get)

export const useIsPicked = (selection: ParcelSelection, parcel: MemberPackage) =>
  useSyncExternalStore(selection.subscribe, () => selection.has(parcel))

/** Whoever has just edited a picked parcel may be faster than the list that loads again. */
export const useEdits = (selection: ParcelSelection) =>
  useEffect(
    () =>
      $on('declarationEditSingleItemSuccess', (edited) => {
        const parcel = edited && selection.get().parcels[String(edited.id)]
        if (parcel) selection.follow([withEdits(parcel, edited.data)])
      }),
    [selection],
  )
