import { useEffect, useEffectEvent } from 'react'

import { $on } from '@/base/events'
import { requireData, useLoad } from '@/components/useLoad'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { useScreenFocus } from '@/components/useScreenFocus'
import { mainApi } from '@/services/mainApi'

/** Loads a parcel with its photos, again whenever the member returns to the screen or the app. */
export function useParcel(id: string, memberPackageNo: string) {
  const parcel = useLoad(
    (options) => mainApi.getParceDetailInfo({ memberPackageNo, id }, options).then(requireData),
    [id, memberPackageNo],
  )
  const { firstWaybillNo, companyCode, warehouseCode } = parcel.data ?? {}
  const photos = useLoad(
    (options) => {
      if (!firstWaybillNo || !companyCode || !warehouseCode) return undefined
      return mainApi.getStorageOfParcelImg(
        { firstWaybillNo, companyCode, warehouseCode },
        { ...options, quiet: true },
      )
    },
    [firstWaybillNo, companyCode, warehouseCode],
  )

  const reload = () => {
    void photos.reload()
    return parcel.reload()
  }
  useOnRefocus(reload)
  useOnForeground(reload)

  // Members may return to this screen before their changes to the goods have been saved.
  const focused = useScreenFocus()
  const reloadIfEdited = useEffectEvent((editedId: unknown) => {
    if (String(editedId) === id) void parcel.reload()
  })
  useEffect(
    () =>
      focused ? $on('declarationEditSingleItemSuccess', (edited) => reloadIfEdited(edited?.id)) : undefined,
    [focused],
  )
  return { parcel, photos, reload }
}
