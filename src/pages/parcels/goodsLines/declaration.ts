import { mainApi } from '@/services/mainApi'
import type { Id, MemberPackage } from '@/services/mainApi/types'

import { readDeclaredLines } from './declaredLines'

/** A parcel with its goods lines. This call tells by its `status` whether the parcel was found. */
export async function findParcel(id: Id) {
  const reply = await mainApi.getParceDetailInfo({ id })
  return { ...reply, success: reply.status === 'SUCCESS' && Boolean(reply.data) }
}

/** What the member can correct of a parcel: its goods and the note on it. */
export const declarationOf = (parcel: Partial<MemberPackage>) => ({
  lines: readDeclaredLines(parcel),
  remark: parcel.customerRemark || parcel.remark || '',
})
