import type { ScreenProps } from '@/components/screenMap'
import { UnpaidOrderPage } from '@/pages/payment/UnpaidOrderPage'

import { useFeeSheets } from './fees/useFeeSheets'

/** The payment screen of a shipping order, with the sheets that explain its freight. */
export default function ConsolidationStep3({ route }: ScreenProps<'ConsolidationStep3'>) {
  const { openDetailList, sheets } = useFeeSheets()
  const { orderId, directPayments } = route.params ?? {}
  return (
    <>
      <UnpaidOrderPage orderId={orderId} directPayments={directPayments} onShowFreight={openDetailList} />
      {sheets}
    </>
  )
}
