import { memberStorage } from '@/base/memberStorage'
import type { Id, MemberPackage } from '@/services/mainApi/types'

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
  try {
    const stored: Partial<EditedParcel> | null = JSON.parse(memberStorage.getItem(key) ?? 'null')
    return { idx: stored?.idx ?? -1, data: stored?.data ?? {} }
  } catch (error) {
    console.warn('The stored parcel cannot be read:', String(error))
    return { idx: -1, data: {} }
  }
}

export const removeEditedParcel = () => memberStorage.removeItem(key)
