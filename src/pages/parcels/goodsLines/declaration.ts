import { mainApi } from '@/services/mainApi'
import type { Id, MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

import { parseDeclaredLines } from './declaredLines'

/** A parcel with its goods lines. This call tells by its `status` whether the parcel was found. */
export async function findParcel(id: Id) {
  const reply = await mainApi.getParceDetailInfo({ id })
  return { ...reply, success: reply.status === 'SUCCESS' && Boolean(reply.data) }
}

const cancelled = '990'

/** Takes back the forecast of a parcel that has not arrived yet. */
export const cancelForecast = (id: Id) =>
  sendOrVerify(
    () => mainApi.packageCancel({ id }),
    async () => String((await findParcel(id)).data?.packageStatus) === cancelled,
  )

/** What the member can correct of a parcel: its goods and the note on it. */
export const declarationOf = (parcel: Partial<MemberPackage>) => ({
  lines: parseDeclaredLines(parcel),
  remark: parcel.customerRemark || parcel.remark || '',
})

interface Correction {
  id: Id
  detailList: MemberPackageDetail[]
  remark: string
  itemCustomsCode?: string
}

/** Saves what the member has corrected of a parcel. */
export const saveDeclaration = (correction: Correction) =>
  sendOrVerify(
    () => mainApi.packageUpdate(correction),
    async () => {
      const { id, remark, itemCustomsCode } = correction
      // As typed: a translated name would look like another one.
      const { data } = await mainApi.getParceDetailInfo({ id }, { untranslated: true })
      if (!data || (itemCustomsCode ?? data.itemCustomsCode ?? '') !== (data.itemCustomsCode ?? ''))
        return false
      const wanted = { lines: parseDeclaredLines(correction), remark }
      return JSON.stringify(declarationOf(data)) === JSON.stringify(wanted)
    },
  )
