import { useEffect, useEffectEvent, useState } from 'react'

import { $emit } from '@/base/events'
import { useLeaveLater } from '@/components/useLeaveLater'
import { $t } from '@/i18n/language'
import { declarationOf as goodsOf, findParcel } from '@/pages/parcels/goodsLines/declaration'
import {
  readEditedParcel,
  removeEditedParcel,
  storeEditedParcel,
  type EditedParcel,
} from '@/pages/parcels/goodsLines/editedParcel'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showToast } from '@/utils/messages'

const declarationOf = (parcel: Partial<MemberPackage>) => ({
  ...goodsOf(parcel),
  itemCustomsCode: parcel.itemCustomsCode ?? '',
})
type Declaration = ReturnType<typeof declarationOf>

/** Tells the other screens while this one goes. */
function announce(parcel: MemberPackage) {
  setTimeout(() => {
    $emit('declarationEditSingleItemSuccess', { id: parcel.id, data: parcel })
    $emit(`declarationEditItemFormSuccess${parcel.id}`, parcel)
  }, 1000)
}

/** The declaration of one parcel while the member edits it. Without an id it is the parcel handed over. */
export function useDeclaration(id: string) {
  const [edited, setEdited] = useState<EditedParcel | undefined>(() => (id ? undefined : readEditedParcel()))
  const [declaration, setDeclaration] = useState(() => edited && declarationOf(edited.data))
  const [loading, setLoading] = useState(Boolean(id))
  const [saving, setSaving] = useState(false)
  const leaveLater = useLeaveLater()

  async function load() {
    try {
      const { success, status, data } = await findParcel(id)
      if (!success || !data) throw new Error(`status ${status}`)
      setEdited({ idx: -1, data })
      setDeclaration(declarationOf(data))
    } catch (error) {
      console.warn('The parcel did not load:', String(error))
    }
    setLoading(false)
  }
  const open = useEffectEvent(() => void load())
  useEffect(() => {
    // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the reply
    if (id) open()
  }, [id])

  const parcel = edited?.data
  const save = async () => {
    if (!edited || !declaration || !parcel?.id) return
    setSaving(true)
    const { lines, itemCustomsCode, remark } = declaration
    try {
      const reply = await mainApi.packageUpdate({
        detailList: lines,
        id: parcel.id,
        itemCustomsCode,
        remark,
      })
      if (!reply.success) return setSaving(false)
      showToast(getTransfersTextByKey(reply.msg) || $t('messages.saveSuccess'))
      const { success, data: fresh } = await findParcel(parcel.id)
      if (success && fresh) {
        storeEditedParcel({ idx: edited.idx, data: fresh })
        announce(fresh)
      } else removeEditedParcel()
      // The form stays busy: a second tap would save again.
      leaveLater()
    } catch (error) {
      console.warn('The declaration was not saved, or the reply was lost:', String(error))
      showToast($t('common.messages.networkError'))
      setSaving(false)
    }
  }

  return {
    parcel,
    declaration,
    loading,
    saving,
    change: (next: Partial<Declaration>) => setDeclaration((latest) => latest && { ...latest, ...next }),
    retry: () => {
      setLoading(true)
      void load()
    },
    save,
  }
}
