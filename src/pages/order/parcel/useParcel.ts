import { useEffect, useEffectEvent, useState } from 'react'

import { useLatest } from '@/components/useLatest'
import { useScreenFocus } from '@/components/useScreenFocus'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage, PackageImage } from '@/services/mainApi/types'

/** A parcel with its photos, read anew whenever the member comes to the screen. */
export function useParcel(id: string, memberPackageNo: string) {
  const [parcel, setParcel] = useState<MemberPackage>()
  const [photos, setPhotos] = useState<PackageImage[]>()
  const [loading, setLoading] = useState(true)
  const focused = useScreenFocus()
  const start = useLatest()

  async function photosOf({ firstWaybillNo, companyCode, warehouseCode }: MemberPackage) {
    if (!firstWaybillNo || !companyCode || !warehouseCode) return
    const reply = await mainApi.getStorageOfParcelImg({ firstWaybillNo, companyCode, warehouseCode })
    return reply?.success && Array.isArray(reply.data) ? reply.data : undefined
  }

  async function load() {
    const isLatest = start()
    try {
      const reply = await mainApi.getParceDetailInfo({ memberPackageNo, id })
      if (!isLatest()) return
      setLoading(false)
      if (!reply?.success || !reply.data) return console.warn('The parcel did not load:', reply?.msg)
      setParcel(reply.data)
      const found = await photosOf(reply.data)
      if (isLatest()) setPhotos((shown) => found ?? shown ?? [])
    } catch (error) {
      console.warn('The parcel did not load:', String(error))
      if (!isLatest()) return
      setLoading(false)
      setPhotos((shown) => shown ?? [])
    }
  }

  const open = useEffectEvent(() => void load())
  useEffect(() => {
    // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the replies
    if (focused) open()
  }, [focused])

  const reload = () => {
    setLoading(true)
    return load()
  }
  return { parcel, photos, loading, reload }
}
