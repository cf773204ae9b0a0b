import { readRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { MemberPackage } from '@/services/mainApi/types'

/** Parcel id to parcel: what a member has picked for one shipping order. */
export type Selection = Record<string, MemberPackage>

const key = 'declarationOrderData'

/** Written right before the consolidation form opens; a new selection takes the place of the last one. */
export const storeHandOver = (selection: Selection) => memberStorage.setItem(key, JSON.stringify(selection))

/** The parcels for the form, whole-number ids first and rising. Empty: there is nothing to consolidate. */
export const readHandOver = (): MemberPackage[] =>
  Object.values((readRecord(memberStorage.getItem(key)) ?? {}) as Selection)

/** Once the shipping order exists. */
export const removeHandOver = () => memberStorage.removeItem(key)
