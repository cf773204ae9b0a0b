import { useRef, useState, type ReactNode, type Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, space } from '@/components/style'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { useTranslations } from '@/components/useTranslations'
import {
  FreightFeeDetailItem,
  MemberPackageDetailItem,
  OverAmountDetailItem,
  OverAmountPackageDetailItem,
} from './FeeCards'
import {
  parseFreightFees,
  parseOverAmounts,
  type FreightFeeDetail,
  type FreightFeePackage,
  type OverAmountDetail,
  type OverAmountPackage,
} from './feeDetails'

const showNoData = () => showAlert('', $t('text.noData'))

/**
 * Sheets with the breakdown of a fee, and with the parcels of each entry. The screen renders `sheets`; `onNoSurcharges`
 * replaces the message for a surcharge without entries.
 */
export function useFeeSheets({ onNoSurcharges = showNoData }: { onNoSurcharges?: () => void } = {}) {
  const [fees, setFees] = useState<FreightFeeDetail[]>([])
  const [parcels, setParcels] = useState<FreightFeePackage[]>([])
  const [overAmounts, setOverAmounts] = useState<OverAmountDetail[]>([])
  const [overParcels, setOverParcels] = useState<OverAmountPackage[]>([])
  const translate = useTranslations(
    fees.flatMap((fee) => [fee.productName, fee.feeCalModeName, fee.feeCalStrategyName]),
  )
  const feeSheet = useRef<PopupHandle>(null)
  const parcelSheet = useRef<PopupHandle>(null)
  const overSheet = useRef<PopupHandle>(null)
  const overParcelSheet = useRef<PopupHandle>(null)

  const openDetailList = (freightFeeDetail?: string | null) => {
    const list = parseFreightFees(freightFeeDetail)
    setFees(list)
    if (list.length) feeSheet.current?.open()
    else showNoData()
  }
  const viewMemberPackageDetail = (list?: FreightFeePackage[]) => {
    if (!list?.length) return
    setParcels(list)
    feeSheet.current?.close()
    parcelSheet.current?.open()
  }
  const openOverAmountDetail = (detail?: string | null) => {
    const list = parseOverAmounts(detail)
    setOverAmounts(list)
    if (list.length) overSheet.current?.open()
    else onNoSurcharges()
  }
  const viewOverAmountPackageDetail = (list?: OverAmountPackage[]) => {
    if (!list?.length) return
    setOverParcels(list)
    overSheet.current?.close()
    overParcelSheet.current?.open()
  }

  const sheets = (
    <>
      <FeeSheet ref={feeSheet} title={$t('orderDetail.shippingFee')}>
        {fees.map((fee, index) => (
          <FreightFeeDetailItem
            key={index}
            item={fee}
            translate={translate}
            onViewPackageDetail={viewMemberPackageDetail}
          />
        ))}
      </FeeSheet>
      <FeeSheet ref={parcelSheet} title={$t('text.packageInformation')}>
        {parcels.map((parcel, index) => (
          <MemberPackageDetailItem key={index} item={parcel} />
        ))}
      </FeeSheet>
      <FeeSheet ref={overSheet} title={$t('text.fee')}>
        {overAmounts.map((fee, index) => (
          <OverAmountDetailItem key={index} item={fee} onViewPackageDetail={viewOverAmountPackageDetail} />
        ))}
      </FeeSheet>
      <FeeSheet ref={overParcelSheet} title={$t('text.packageInformation')}>
        {overParcels.map((parcel, index) => (
          <OverAmountPackageDetailItem key={index} item={parcel} />
        ))}
      </FeeSheet>
    </>
  )

  return { openDetailList, openOverAmountDetail, sheets }
}

function FeeSheet({ ref, title, children }: { ref: Ref<PopupHandle>; title: string; children: ReactNode }) {
  return (
    <TitledSheet ref={ref} height="70%" backgroundColor={colors.page} title={title}>
      <ScrollView contentContainerStyle={styles.list}>{children}</ScrollView>
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  list: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.xl },
})
