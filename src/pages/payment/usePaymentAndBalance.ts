import { useEffect, useEffectEvent, useState } from 'react'

import { mainApi } from '@/services/mainApi'
import type { ShopPaymentConfig } from '@/services/mainApi/types'

import { mapPayConfigToMethod, readOtherConfig } from './payMethods'
import { useFundInfo } from './useFundInfo'

type OtherConfig = Record<string, any>

/** The member's balance for shipping and the shop's general list of pay methods. */
export function usePaymentAndBalance() {
  const { fundInfo, refreshFund } = useFundInfo()
  const [loading, setLoading] = useState(true)
  const [rows, setRows] = useState<ShopPaymentConfig[]>([])
  const [selectPayment, setSelectPayment] = useState('')
  const paymentMethods = rows.flatMap((row) => mapPayConfigToMethod(row) ?? [])

  const loadMethods = () =>
    mainApi
      .geyShopPayMode({ param: {} })
      .then((reply) => {
        const configs = reply?.data?.dataList ?? []
        const [first] = configs.flatMap((config) => mapPayConfigToMethod(config) ?? [])
        setRows(configs)
        setSelectPayment(first?.value ?? '')
      })
      .catch((error) => console.warn('The pay methods did not load:', String(error)))
      .then(() => setLoading(false))

  const open = useEffectEvent(() => void loadMethods())
  useEffect(() => open(), [])

  const otherConfigOf = (payType: string): OtherConfig | undefined => {
    const row = rows.findLast((one) => String(one.payType) === payType)
    return row && (readOtherConfig<OtherConfig>(row) ?? {})
  }
  return {
    loading,
    paymentMethods,
    selectPayment,
    setSelectPayment,
    fundInfo,
    /** The balance alone; the selection stays. */
    refreshFund,
    /** Loads both again, which also selects the first method again. */
    async refresh() {
      setLoading(true)
      await Promise.all([refreshFund(), loadMethods()])
    },
    wxpayOtherConfig: otherConfigOf('600'),
    alipayOtherConfig: otherConfigOf('700'),
    jkopayOtherConfig: otherConfigOf('900'),
    ecpayOtherConfig: otherConfigOf('1000'),
  }
}
