import { requireData, useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { mainApi } from '@/services/mainApi'

/** Loads a parcel with its photos, again whenever the screen gets focus. */
export function useParcel(id: string, memberPackageNo: string) {
  const parcel = useLoad(
    (options) => mainApi.getParceDetailInfo({ memberPackageNo, id }, options).then(requireData),
    [id, memberPackageNo],
  )
  const { firstWaybillNo, companyCode, warehouseCode } = parcel.data ?? {}
  const photos = useLoad(() => {
    if (!firstWaybillNo || !companyCode || !warehouseCode) return undefined
    return mainApi.getStorageOfParcelImg({ firstWaybillNo, companyCode, warehouseCode })
  }, [firstWaybillNo, companyCode, warehouseCode])

  const reload = () => {
    void photos.reload()
    return parcel.reload()
  }
  useOnRefocus(reload)
  return { parcel, photos, reload }
}
