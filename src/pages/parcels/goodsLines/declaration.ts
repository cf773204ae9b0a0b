import { requireData } from '@/components/useLoad'
import { mainApi } from '@/services/mainApi'
import type { Id, MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

import { parseDeclaredLines } from './declaredLines'

/** Loads a parcel with its goods. The back end's response has a `status` instead of `success`. */
export async function findParcel(id: Id) {
  const reply = await mainApi.getParceDetailInfo({ id })
  return reply.status === 'SUCCESS' ? requireData(reply) : { ...reply, success: false }
}

const cancelled = '990'

/** Cancels the forecast of a parcel that has not arrived yet. */
export const cancelForecast = (id: Id) =>
  sendOrVerify(
    () => mainApi.packageCancel({ id }),
    async () => String((await findParcel(id)).data?.packageStatus) === cancelled,
  )

/** Returns the fields of a parcel that members can edit. */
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

export const saveDeclaration = (correction: Correction) =>
  sendOrVerify(
    () => mainApi.packageUpdate(correction),
    async () => {
      const { id, remark, itemCustomsCode } = correction
      // Loads the goods untranslated, since translated names would differ from the names that were sent.
      const { data } = await mainApi.getParceDetailInfo({ id }, { untranslated: true })
      if (!data || (itemCustomsCode ?? data.itemCustomsCode ?? '') !== (data.itemCustomsCode ?? ''))
        return false
      const wanted = { lines: parseDeclaredLines(correction), remark }
      return JSON.stringify(declarationOf(data)) === JSON.stringify(wanted)
    },
  )
