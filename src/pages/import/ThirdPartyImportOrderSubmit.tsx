import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit } from '@/base/events'
import { Chevron } from '@/components/Chevron'
import { Empty } from '@/components/Empty'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { Warehouse } from '@/components/warehouse/warehouse'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { StackActions } from '@/utils/stackActions'

import { FieldRow, ForecastForm, FormCard, FormRow } from '../parcels/forecast/ForecastForm'
import { ForecastResultSheet, type ForecastResultHandle } from '../parcels/forecast/ForecastResultSheet'
import { useSendForecasts } from '../parcels/forecast/useSendForecasts'
import { CargoTypeField } from './CargoTypeField'
import {
  importForecasts,
  unsavedLines,
  validateImportLine,
  readImportLines,
  removeImportLines,
  type ImportLine,
} from './importLines'
import { jdDetailPage } from './scripts/jdOrders'

const jd = 2

/** Form in which members complete imported orders and submit them as parcel forecasts. */
export default function ThirdPartyImportOrderSubmit({
  navigation,
  route,
}: ScreenProps<'ThirdPartyImportOrderSubmit'>) {
  const platform = Number(route.params?.orderPlatform) || 1
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const resultSheet = useRef<ForecastResultHandle>(null)
  const [lines, setLines] = useState(readImportLines)
  const [warehouse, setWarehouse] = useState<Warehouse>()
  useEffect(removeImportLines, [])

  const { busy, send } = useSendForecasts((results) => resultSheet.current?.open(results))
  const submit = () => {
    const missingField = lines.map(validateImportLine).find(Boolean)
    if (missingField) return showToast($t('common.messages.pleaseInput', { text: $t(missingField) }))
    if (!warehouse) return showToast($t('common.messages.pleaseSelect', { text: $t('parcel.warehouse') }))
    void send({
      build: (to) => importForecasts(lines, platform, to),
      warehouse,
      failureKey: 'cart.operationFailed',
      onSaved(results) {
        $emit('thirdPartyImportOrderSubmitSuccess', results)
        removeImportLines()
        setLines((latest) => unsavedLines(latest, results))
      },
    })
  }
  const viewPackages = () => {
    const parcels = { screen: 'PackageScreen' }
    // Removes the form from the navigation history, but only once all lines are saved.
    if (lines.length) navigation.navigate('PackageManage', parcels)
    else navigation.dispatch(StackActions.popTo('PackageManage', parcels))
  }
  const changeLine = (position: number, next: Partial<ImportLine>) =>
    setLines((latest) => latest.map((line, index) => (index === position ? { ...line, ...next } : line)))

  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('common.packageForecast')} />
      {lines.length ? (
        <ForecastForm header={null} busy={busy} onSubmit={submit}>
          <FormCard>
            <Txt style={styles.title}>{$t('taobaoOrderSubmit.basicInfo')}</Txt>
            <FormRow label={$t('parcel.warehouse')}>
              <Press onPress={() => warehouses.current?.open()} style={styles.warehouse}>
                <Txt numberOfLines={1} style={[styles.value, !warehouse && styles.placeholder]}>
                  {warehouse
                    ? getTransfersTextByKey(warehouse.warehouseName)
                    : $t('common.messages.pleaseSelect', { text: $t('parcel.warehouse') })}
                </Txt>
                <Chevron />
              </Press>
            </FormRow>
          </FormCard>
          {lines.map((line, index) => (
            <LineCard
              key={index}
              line={line}
              position={lines.length > 1 ? index + 1 : undefined}
              isFromJd={platform === jd}
              onChange={(next) => changeLine(index, next)}
            />
          ))}
        </ForecastForm>
      ) : (
        <Empty iconType="order" tipText={$t('text.noOrderData')} />
      )}
      <WarehouseSelectPopup
        ref={warehouses}
        onSelect={setWarehouse}
        selectedWarehouseCode={warehouse?.warehouseCode}
      />
      <ForecastResultSheet ref={resultSheet} onViewPackages={viewPackages} />
    </View>
  )
}

interface LineCardProps {
  line: ImportLine
  /** Position of the line, from 1. `undefined` if there is only one line. */
  position?: number
  isFromJd: boolean
  onChange: (next: Partial<ImportLine>) => void
}

function LineCard({ line, position, isFromJd, onChange }: LineCardProps) {
  const fields = [
    { field: 'orderNo', label: 'taobaoOrderSubmit.orderNumber' },
    { field: 'expressNo', label: 'taobaoOrderSubmit.trackingNumber' },
    { field: 'goodsName', label: 'common.goodsName' },
    { field: 'goodsAccount', label: 'parcel.productQuantity', isNumber: true },
    { field: 'goodsPrice', label: 'parcel.totalValueOfCommodity', unit: ' (¥)', isNumber: true },
  ] as const
  const openOrder = () =>
    navigationService.navigate('WebView', {
      url: jdDetailPage(marketplaces.jd.site, line.orderNo),
      title: $t('parcelDetail.viewLogistics'),
    })
  return (
    <FormCard>
      <View style={styles.head}>
        <Txt style={styles.title}>
          {$t('taobaoOrderSubmit.productInfo') + (position ? ` (${position})` : '')}
        </Txt>
        {isFromJd && line.orderNo ? (
          <Press small onPress={openOrder}>
            <Txt style={styles.link}>{$t('parcelDetail.viewLogistics')}</Txt>
          </Press>
        ) : null}
      </View>
      {fields.map(({ field, label, ...kind }) => (
        <FieldRow
          key={field}
          label={$t(label) + ('unit' in kind ? kind.unit : '')}
          value={line[field]}
          keyboardType={'isNumber' in kind ? 'numeric' : 'default'}
          autoCorrect={false}
          onChangeText={(text) => onChange({ [field]: text })}
        />
      ))}
      <FormRow label={$t('taobaoOrderSubmit.cargoType')}>
        <CargoTypeField value={line.cargoType} onChange={(cargoType) => onChange({ cargoType })} />
      </FormRow>
      {line.expressName && line.expressName !== '-' ? (
        <FormRow label={$t('taobaoOrderSubmit.logisticsCompany')}>
          <Txt style={styles.value}>{line.expressName}</Txt>
        </FormRow>
      ) : null}
    </FormCard>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
  title: { ...type.subtitle, marginBottom: space.m },
  link: { ...type.body, color: colors.accent },
  warehouse: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  value: { ...type.body, flex: 1, textAlign: 'right' },
  placeholder: { color: colors.placeholder },
})
