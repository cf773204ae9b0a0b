import { previewImages } from '@/components/preview/previewImages'
import { useBusy } from '@/components/useBusy'
import { useIsHere } from '@/components/useIsHere'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

/** Shows the photos that the warehouse took of a parcel: `const [busy, open] = useStoragePhotos(parcel)`. */
export function useStoragePhotos({ companyCode, firstWaybillNo, warehouseCode }: MemberPackage) {
  const [busy, run] = useBusy()
  const isHere = useIsHere()
  const open = () =>
    run(async () => {
      try {
        const reply = await mainApi.getStorageOfParcelImg({ companyCode, firstWaybillNo, warehouseCode })
        if (!isHere() || reply.success === false) return
        const photos = (reply.data ?? []).flatMap(({ url, resizeUrl }) => url || resizeUrl || [])
        if (photos.length) previewImages(photos)
        else showToast($t('text.noImages'))
      } catch (error) {
        if (isHere()) tellFailure(error)
      }
    })
  return [busy, open] as const
}
