import { useEffect, useEffectEvent, useState } from 'react'

import { $emit } from '@/base/events'
import { useLatest } from '@/components/useLatest'
import { useReturn } from '@/components/useReturn'
import type { ApiResponse } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import type { Id, PackageImage, ParcelOrder, PaySnapshot } from '@/services/mainApi/types'

/** Providers that charge in their own currency. */
const withSnapshot = ['900', '1000']

/** The data of a call, if it has any; refusals have been told to the member already. */
async function dataOf<Data>(what: string, call: Promise<ApiResponse<Data>>): Promise<Data | undefined> {
  try {
    const reply = await call
    return reply?.success ? reply.data : undefined
  } catch (error) {
    console.warn(`Order, ${what}:`, String(error))
  }
}

/** A shipping order with what is shown beside it. */
export function useParcelOrder(id?: Id) {
  const [order, setOrder] = useState<ParcelOrder>()
  const [photos, setPhotos] = useState<PackageImage[]>([])
  const [snapshot, setSnapshot] = useState<PaySnapshot>()
  const [showsPackingWeight, showPackingWeight] = useState(true)
  const [refreshing, setRefreshing] = useState(Boolean(id))
  const [hasFailed, setHasFailed] = useState(false)
  const start = useLatest()

  async function loadRest(loaded: ParcelOrder, isLatest: () => boolean) {
    const { payType, orderCode = '', details = [], country } = loaded
    const take = async <Data>(call: Promise<Data | undefined>, show: (data: Data | undefined) => void) => {
      const data = await call
      if (isLatest()) show(data)
    }
    if (withSnapshot.includes(String(payType))) {
      const query = { param: { hideToastTip: true }, payType, orderCode }
      take(dataOf('payment', mainApi.querySnapshotByOrderCode(query)), setSnapshot)
    } else setSnapshot(undefined)
    if (details?.length) {
      const { companyCode, warehouseCode } = details[0]
      const firstWaybillNos = details.map(({ firstWaybillNo = '' }) => firstWaybillNo)
      const call = mainApi.getPackageImagePaths({ firstWaybillNos, companyCode, warehouseCode })
      take(dataOf('photos', call), (found) => Array.isArray(found) && setPhotos(found))
    }
    const rules = mainApi.queryDestCountryConfig({ param: { hideToastTip: 1, country } })
    take(
      dataOf('country', rules),
      (found) => found && showPackingWeight(Boolean(found.showWarehouseWeightFlag)),
    )
  }

  async function load() {
    if (!id) return
    const isLatest = start()
    const loaded = await dataOf('order', mainApi.getParceOrderDetailInfo({ id }))
    if (!isLatest()) return
    setRefreshing(false)
    setHasFailed(!loaded)
    if (!loaded) return
    $emit(`orderChange-${id}`, loaded)
    setOrder(loaded)
    loadRest(loaded, isLatest)
  }

  const open = useEffectEvent(() => void load())
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the replies
  useEffect(() => open(), [])

  const reload = async () => {
    setRefreshing(Boolean(id))
    await load()
  }
  // The member may have paid in the meantime.
  useReturn(reload)

  return { order, photos, snapshot, showsPackingWeight, refreshing, hasFailed, reload }
}
