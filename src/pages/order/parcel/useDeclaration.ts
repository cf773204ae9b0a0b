import { useState } from 'react'

import { $emit } from '@/base/events'
import { useBusy } from '@/components/useBusy'
import { useDelayedGoBack } from '@/components/useDelayedGoBack'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { declarationOf as goodsOf, findParcel, saveDeclaration } from '@/pages/parcels/goodsLines/declaration'
import {
  notifyGoodsSaved,
  readEditedParcel,
  removeEditedParcel,
  storeEditedParcel,
  type EditedParcel,
} from '@/pages/parcels/goodsLines/editedParcel'
import type { Id, MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

const declarationOf = (parcel: Partial<MemberPackage>) => ({
  ...goodsOf(parcel),
  itemCustomsCode: parcel.itemCustomsCode ?? '',
})
type Declaration = ReturnType<typeof declarationOf>

/** Sends the parcel to the other screens after this one has closed. */
function notifyScreens(parcel: MemberPackage) {
  setTimeout(() => {
    $emit('declarationEditSingleItemSuccess', { id: parcel.id, data: parcel })
    $emit(`declarationEditItemFormSuccess${parcel.id}`, parcel)
  }, 1000)
}

/**
 * The declaration of one parcel while the member edits it. Without an id, uses the parcel that the previous screen has
 * stored.
 */
export function useDeclaration(id: string) {
  const [storedParcel] = useState<EditedParcel | undefined>(() => (id ? undefined : readEditedParcel()))
  const loaded = useLoad(() => (id ? findParcel(id) : undefined), [id])
  const parcel = storedParcel?.data ?? loaded.data
  const [changes, setChanges] = useState<Partial<Declaration>>({})
  const [saving, run] = useBusy()
  const [isSaved, setIsSaved] = useState(false)
  const goBackLater = useDelayedGoBack()
  const declaration = parcel && { ...declarationOf(parcel), ...changes }

  /**
   * Reloads the saved parcel and passes it to the other screens. After an error, those screens load the parcel
   * themselves.
   */
  async function notifySaved(parcelId: Id) {
    const reply = await findParcel(parcelId).catch(() => undefined)
    if (!reply?.success || !reply.data) return removeEditedParcel()
    storeEditedParcel({ idx: storedParcel?.idx ?? -1, data: reply.data })
    notifyScreens(reply.data)
  }

  const save = () =>
    run(async () => {
      if (!declaration || !parcel.id || isSaved) return
      const { lines: detailList, itemCustomsCode, remark } = declaration
      try {
        const reply = await saveDeclaration({ detailList, id: parcel.id, itemCustomsCode, remark })
        if (!reply.success) return showError(reply, 'common.messages.updateFail')
        // The form stays disabled until it closes: a second tap would save again.
        setIsSaved(true)
        showToast(getTransfersTextByKey(reply.msg) || $t('messages.saveSuccess'))
        notifyGoodsSaved({ ...parcel, id: parcel.id }, { detailList, itemCustomsCode })
        await notifySaved(parcel.id)
        goBackLater()
      } catch (error) {
        showError(error)
      }
    })

  return {
    parcel,
    declaration,
    loaded,
    saving: saving || isSaved,
    change: (next: Partial<Declaration>) => setChanges((latest) => ({ ...latest, ...next })),
    save,
  }
}
