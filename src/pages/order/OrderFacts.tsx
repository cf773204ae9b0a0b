import dayjs from 'dayjs'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { ParcelOrder, PaySnapshot } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

import { serviceChargeLabel } from './model'
import { openTracking } from './openTracking'

interface OrderFactsProps {
  order: Partial<ParcelOrder>
  /** Payment details, set if the provider charges in its own currency. */
  snapshot?: PaySnapshot
}

export function OrderFacts({ order, snapshot }: OrderFactsProps) {
  const { deliveryOrderCode, createTime } = order
  const { nowCurrencySymbol = '' } = useCurrency()
  const waybills = order.tailWaybillNoList ?? []
  const paidLabel = $t('parcelOrderDetail.actualPayment')

  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Picture source={loadImage('orderIcon')} fit="contain" style={styles.icon} />
        <Txt style={styles.label}>{$t('parcelOrderDetail.deliveryOrderNumber')}</Txt>
        <Txt selectable numberOfLines={1} style={styles.code}>
          {deliveryOrderCode}
        </Txt>
        {deliveryOrderCode ? <CopyButton text={deliveryOrderCode} /> : null}
      </View>
      <LabelRow label={$t('parcelOrderDetail.recipient')}>{order.name}</LabelRow>
      <LabelRow label={$t('parcelOrderDetail.paymentMethod')}>
        {getTransfersTextByKey(order.payTypeName) || '--'}
      </LabelRow>
      <LabelRow label={$t('parcelOrderDetail.carrier')}>
        {getTransfersTextByKey(order.logisticsName) || '--'}
      </LabelRow>
      <LabelRow label={$t('parcelOrderDetail.tailWaybillNumber')}>
        <Press small onPress={() => openTracking(order)} style={styles.waybills}>
          <Txt numberOfLines={2} style={styles.waybillText}>
            {/* Lines only break between two waybill numbers. */}
            {waybills.join(',\u200b') || '-'}
          </Txt>
          {waybills.length ? <Txt style={styles.link}>{$t('actions.view')}</Txt> : null}
        </Press>
      </LabelRow>
      <LabelRow label={$t('parcelOrderDetail.orderTime')}>
        {createTime ? dayjs(createTime).format('YYYY-MM-DD HH:mm:ss') : ''}
      </LabelRow>
      <LabelRow
        label={paidLabel}
      >{`${order.currencySymbol || nowCurrencySymbol}${order.gotAmount ?? '--'}`}</LabelRow>
      {snapshot ? (
        <LabelRow label={`${paidLabel} ${$t('common.exchangeRate')}:(1:${snapshot.exchangeRate ?? ''})`}>
          {`${snapshot.currency || 'TWD'}${snapshot.snapshotTotalAmount ?? '--'}`}
        </LabelRow>
      ) : null}
      {Number(snapshot?.serviceChargeFee) ? (
        <LabelRow label={serviceChargeLabel(snapshot!)}>{`CNY${snapshot!.serviceChargeFee}`}</LabelRow>
      ) : null}
    </Card>
  )
}

const styles = StyleSheet.create({
  // Aligned with the card of the parcel.
  card: { paddingHorizontal: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.s },
  icon: { width: tpx(18), height: tpx(18) },
  label: { ...type.body, flexShrink: 1 },
  code: { ...type.strong, flexShrink: 0, maxWidth: '70%', marginLeft: 'auto' },
  waybills: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  waybillText: { ...type.body, flexShrink: 1, minWidth: 0, textAlign: 'right' },
  link: { ...type.body, flexShrink: 0, color: colors.accent },
})
