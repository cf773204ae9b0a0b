/*
 * Shows the chosen logistics service as a pressable summary and lets the member pick another from
 * a sheet. The paged list reloads when the destination, the warehouse or the self-pickup flag
 * changes, and asks for further pages as the sheet is scrolled to its end. A pressed entry is
 * handed to the caller, which owns the selection and passes it back as
 * currentLogisticServiceDataItem. The summary and the entries draw fee and delivery time with the
 * same small component.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import { multiplication, parseAmount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import type { PageQuery } from '@/components/lists/listEngine'
import { useList } from '@/components/lists/useList'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { LogisticService } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { FormCard, LoadingPlaceholder } from './FormCard'
import { useTranslations } from '@/components/useTranslations'

interface SelectExpressItemListProps {
  /**
   * Replaces the summary with a placeholder while true. The sheet is outside that branch and stays
   * mounted.
   */
  logisticServiceLoading?: boolean
  /** Whether the order goes to a self-pickup address. */
  ztFlag?: boolean
  /** In kilograms. */
  totalpagesWeight?: string
  country?: string
  warehouseCode?: string
  /**
   * Without a service that has a code, nothing is drawn, the sheet included.
   */
  currentLogisticServiceDataItem?: LogisticService
  onItemClick: (service: LogisticService) => void
}

/** The selected logistics service, and a sheet with all services for this order. */
export function SelectExpressItemList({
  logisticServiceLoading = false,
  ztFlag = false,
  totalpagesWeight = '',
  country = '',
  warehouseCode = '',
  currentLogisticServiceDataItem: current,
  onItemClick,
}: SelectExpressItemListProps) {
  const sheet = useRef<PopupHandle>(null)
  const list = useList<LogisticService>({
    fetchData: async ({ pageNum, hasNextPage, pageSize }: PageQuery) => {
      // The weight prop is in kilograms and the query gets it times 1000, so "3.25" becomes 3250.
      // If parseAmount gives null or undefined, as 0 kg is assumed then, the query gets 0.
      const weight = multiplication(parseAmount(totalpagesWeight) ?? 0, 1000)
      const reply = await mainApi.logisticServiceQueryPageList({
        param: { ztFlag, weight, country, warehouseCode, pageNum, hasNextPage, pageSize },
      })
      // A failure is an explicit false. A reply that lacks the success field goes on as a success.
      if (reply.success === false) return { error: reply }
      // Missing data becomes an empty page with a total of 0, so the list gets an array and a
      // number in either case.
      return { data: { list: reply.data?.dataList ?? [], total: reply.data?.totalRecord ?? 0 } }
    },
  })
  // The delivery time of the current service is added separately because the summary shows it
  // before the list has loaded, and the service need not be on a loaded page.
  const translate = useTranslations([
    current?.name,
    ...[current, ...list.items].map((service) => service?.estimatedTimeTips),
  ])
  // As an effect event, this reads the props and the list of the latest render, so neither has to
  // be a dependency of the effect that calls it.
  const reload = useEffectEvent(() => {
    // Both values default to an empty string, so no request starts until the destination and the
    // warehouse are known.
    if (country && warehouseCode) list.getList({}, true)
  })
  // Runs once after mounting and again when one of these three values changes. A new list object
  // from a render does not start a reload.
  useEffect(() => reload(), [country, warehouseCode, ztFlag])

  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // each render. The list therefore loads even while nothing is drawn.
  if (!current?.code) return null
  return (
    <FormCard>
      {logisticServiceLoading ? (
        <LoadingPlaceholder />
      ) : (
        <Press onPress={() => sheet.current?.open()} style={styles.currentService}>
          <View style={styles.line}>
            <Txt style={styles.name}>{translate(current.name)}</Txt>
            <Txt style={type.caption}>{$t('common.change')}</Txt>
            <Chevron size={16} />
          </View>
          <ServiceFacts service={current} time={translate(current.estimatedTimeTips)} />
        </Press>
      )}

      <TitledSheet
        ref={sheet}
        height="80%"
        backgroundColor={colors.page}
        title={$t('common.logisticsMethod')}
        showCloseButton
      >
        <FlatList
          data={list.items}
          contentContainerStyle={styles.services}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => (
            <EditExpressItemListItem
              itemData={item}
              time={translate(item.estimatedTimeTips)}
              isSelected={item.id === current.id}
              onItemClick={(service) => {
                // The caller gets the whole service, not just its id. The sheet is closed
                // afterwards, without waiting for anything the caller starts.
                onItemClick(service)
                sheet.current?.close()
              }}
            />
          )}
          onEndReachedThreshold={0.2}
          onEndReached={() => list.getNextPageList()}
          ListFooterComponent={list.renderFooter()}
        />
      </TitledSheet>
    </FormCard>
  )
}

interface EditExpressItemListItemProps {
  isSelected: boolean
  itemData: LogisticService
  /**
   * Already translated by the parent, whose lookup covers the times of all loaded entries. An
   * empty text is shown as "-".
   */
  time: string
  onItemClick: (service: LogisticService) => void
}

/**
 * The selection is matched by id in the parent, so a service object from an earlier reply still
 * marks its entry. A selected entry loses the circle beside its name and gets an icon in the
 * corner instead.
 */
const EditExpressItemListItem = ({
  isSelected,
  itemData,
  time,
  onItemClick,
}: EditExpressItemListItemProps) => (
  <Press
    role="radio"
    aria-checked={isSelected}
    onPress={() => onItemClick(itemData)}
    style={[styles.card, isSelected && styles.selected]}
  >
    <Picture source={loadImage('expressItemBg')} fit="contain" style={styles.ground} />
    <View style={styles.line}>
      <Txt style={styles.name}>{getTransfersTextByKey(itemData.name)}</Txt>
      {isSelected ? null : <Picture source={loadImage('moreCircle')} fit="contain" style={styles.icon} />}
    </View>
    <ServiceFacts service={itemData} time={time} />
    {isSelected ? (
      <Picture source={loadImage('expressSelectedIcon')} fit="contain" style={styles.selectedIcon} />
    ) : null}
  </Press>
)

/**
 * Serves both the summary and the entries of the sheet. A missing or empty fee or time becomes
 * "-", so the two lines are there in any case.
 */
const ServiceFacts = ({ service, time }: { service: LogisticService; time: string }) => (
  <View>
    <Txt style={type.caption}>{`${$t('common.shippingFee')}: ${service.minFreightTips || '-'}`}</Txt>
    <Txt style={type.caption}>{`${$t('common.estimated')}: ${time || '-'} ${$t('common.delivery')}`}</Txt>
  </View>
)

const styles = StyleSheet.create({
  currentService: { gap: space.xs, paddingVertical: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  name: { ...type.strong, flex: 1 },
  services: { paddingHorizontal: space.l },
  icon: { width: tpx(20), height: tpx(20) },
  card: {
    gap: space.xs,
    marginBottom: space.m,
    padding: space.m,
    borderWidth: 1,
    borderColor: colors.surface,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  selected: { borderColor: colors.accent },
  ground: { position: 'absolute', right: 0, top: 0, bottom: 0, width: tpx(120) },
  selectedIcon: { position: 'absolute', top: 0, right: 0, width: tpx(24), height: tpx(24) },
})
