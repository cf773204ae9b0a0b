import { useEffect, useEffectEvent } from 'react'

import { $emit } from '@/base/events'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { noSuchRecord, requireData, useLoad } from '@/components/useLoad'
import { payTypes } from '@/pages/payment/payMethods'
import { mainApi } from '@/services/mainApi'
import type { Id } from '@/services/mainApi/types'

/** Providers that charge in their own currency. */
const typesWithSnapshot: string[] = [payTypes.jkopay, payTypes.ecpay]

/** Loads a shipping order, with its payment details, its photos and the rules of its country. */
export function useParcelOrder(id?: Id) {
  const {
    data: order,
    loading,
    failed,
    error,
    isOutdated,
    reload,
    reloadChanged,
    markOutdated,
  } = useLoad(
    (options) => (id ? mainApi.getParceOrderDetailInfo({ id }, options).then(requireData) : noSuchRecord()),
    [id],
  )
  const { payType, orderCode = '', country } = order ?? {}
  const hasSnapshot = typesWithSnapshot.includes(String(payType))
  const lines = order?.details ?? []

  const snapshot = useLoad(() => {
    if (!hasSnapshot) return undefined
    return mainApi.querySnapshotByOrderCode({ param: { hideToastTip: true }, payType: payType!, orderCode })
  })
  const photos = useLoad((options) => {
    if (!lines.length) return undefined
    const { companyCode, warehouseCode } = lines[0]
    const firstWaybillNos = lines.map(({ firstWaybillNo = '' }) => firstWaybillNo)
    return mainApi.getPackageImagePaths(
      { firstWaybillNos, companyCode, warehouseCode },
      { ...options, quiet: true },
    )
  })
  const rules = useLoad(() =>
    order ? mainApi.queryDestCountryConfig({ param: { hideToastTip: 1, country } }) : undefined,
  )

  // Payment details, photos and rules reload with the order: a payment or the warehouse may have changed them.
  const loadOthers = useEffectEvent(() => [snapshot, photos, rules].forEach((part) => void part.reload()))
  useEffect(() => {
    if (!order) return
    $emit(`orderChange-${id}`, order)
    loadOthers()
  }, [order, id])
  // Reloads the order, since some providers confirm a payment late.
  useOnListsChanged(() => void reload())

  return {
    order,
    loading,
    problem: failed ? { error, onRetry: () => void reload() } : undefined,
    photos: Array.isArray(photos.data) ? photos.data : [],
    snapshot: hasSnapshot ? snapshot.data : undefined,
    showsPackingWeight: rules.data ? Boolean(rules.data.showWarehouseWeightFlag) : true,
    isOutdated,
    reload,
    reloadChanged,
    markOutdated,
  }
}
