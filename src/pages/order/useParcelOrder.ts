import { useEffect } from 'react'

import { $emit } from '@/base/events'
import { useListRefresh } from '@/components/useListRefresh'
import { noSuchRecord, useLoad } from '@/components/useLoad'
import { payTypes } from '@/pages/payment/payMethods'
import { mainApi } from '@/services/mainApi'
import type { Id } from '@/services/mainApi/types'

/** Providers that charge in their own currency. */
const withSnapshot = [payTypes.jkopay, payTypes.ecpay]

/** A shipping order with what is shown beside it. */
export function useParcelOrder(id?: Id) {
  const {
    data: order,
    loading,
    failed,
    error,
    reload,
  } = useLoad((how) => (id ? mainApi.getParceOrderDetailInfo({ id }, how) : noSuchRecord()), [id])
  const { payType, orderCode = '', country } = order ?? {}
  const lines = order?.details ?? []
  const firstWaybillNos = lines.map(({ firstWaybillNo = '' }) => firstWaybillNo)

  const snapshot = useLoad(() => {
    if (!withSnapshot.includes(String(payType))) return undefined
    return mainApi.querySnapshotByOrderCode({ param: { hideToastTip: true }, payType: payType!, orderCode })
  }, [payType, orderCode])
  const photos = useLoad(() => {
    if (!lines.length) return undefined
    const { companyCode, warehouseCode } = lines[0]
    return mainApi.getPackageImagePaths({ firstWaybillNos, companyCode, warehouseCode })
  }, firstWaybillNos)
  const rules = useLoad(
    () => (order ? mainApi.queryDestCountryConfig({ param: { hideToastTip: 1, country } }) : undefined),
    [Boolean(order), country],
  )

  useEffect(() => {
    if (order) $emit(`orderChange-${id}`, order)
  }, [order, id])
  // The member may have paid in the meantime; a provider's word may come later.
  useListRefresh(() => void reload())

  return {
    order,
    loading,
    problem: failed ? { error, onRetry: () => void reload() } : undefined,
    photos: Array.isArray(photos.data) ? photos.data : [],
    snapshot: snapshot.data,
    showsPackingWeight: rules.data ? Boolean(rules.data.showWarehouseWeightFlag) : true,
    reload,
  }
}
