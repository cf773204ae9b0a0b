/*
 * Asks the server for a parcel's warehouse photos and shows them in the preview, or a toast if
 * there are none. `run` wraps the request, and the screen is checked again after the wait.
 */
import { previewImages } from '@/components/preview/previewImages'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

/**
 * Returns a function that opens the warehouse's photos of a parcel: `const [busy, open] = useStoragePhotos(parcel)`.
 */
export function useStoragePhotos({ companyCode, firstWaybillNo, warehouseCode }: MemberPackage) {
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  const open = () =>
    run(async () => {
      try {
        const reply = await mainApi.getStorageOfParcelImg({ companyCode, firstWaybillNo, warehouseCode })
        // The user may have left the screen during the request, so neither the preview nor an
        // error appears then.
        if (!isScreenActive() || reply.success === false) return
        // An entry without either address becomes `[]`, which `flatMap` drops: three entries, one
        // of them empty, give two photos.
        const photos = (reply.data ?? []).flatMap(({ url, resizeUrl }) => url || resizeUrl || [])
        if (photos.length) previewImages(photos)
        else showToast($t('text.noImages'))
      } catch (error) {
        if (isScreenActive()) showError(error)
      }
    })
  return [busy, open] as const
}
