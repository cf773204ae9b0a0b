import { FlashList } from '@shopify/flash-list'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Foot } from '@/components/Foot'
import { ListFrame } from '@/components/lists/ListFrame'
import { LiveRegion } from '@/components/LiveRegion'
import { MainButton } from '@/components/MainButton'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { TickMark } from '@/components/TickMark'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

import { OrderCard } from './OrderCard'
import type { OrderImport, OrderImportState } from './orderImport'
import type { OrderRules } from './rules/orders'

interface ImportListProps {
  rules: OrderRules
  /** Names the marketplace's orders; takes their number. */
  ordersKey: string
  model: OrderImport
  state: OrderImportState
  isImporting: boolean
  onImport: () => void
}

/** The orders that the page behind the list has handed over. */
export function ImportList({ rules, ordersKey, model, state, isImporting, onImport }: ImportListProps) {
  const { orders, selected, isLoadingMore, hasMore } = state
  if (!orders.length) {
    return (
      <View style={[styles.list, styles.empty]}>
        <Txt style={styles.emptyText}>{$t('text.noOrderData')}</Txt>
        <MainButton text={$t('text.loadMoreOrders')} onPress={model.refresh} />
      </View>
    )
  }
  return (
    <View style={styles.list}>
      <View style={styles.head}>
        <Txt style={type.subtitle}>{$t(ordersKey, { count: orders.length })}</Txt>
        <Press small onPress={model.refresh}>
          <Txt style={styles.link}>{$t('actions.refresh')}</Txt>
        </Press>
      </View>
      <ListFrame>
        <FlashList
          data={orders}
          extraData={selected}
          keyExtractor={rules.keyOf}
          renderItem={({ item }) => {
            const key = rules.keyOf(item)
            return (
              <OrderCard
                number={key}
                order={rules.view(item)}
                hasStatusCodes={rules.hasStatusCodes}
                isSelected={selected.has(key)}
                onToggle={() => model.toggle(key)}
              />
            )
          }}
          maintainVisibleContentPosition={{ disabled: true }}
          onEndReached={model.loadMore}
          onEndReachedThreshold={0.1}
          ListFooterComponent={
            <LiveRegion style={styles.footer}>
              {isLoadingMore ? <Spinner silent /> : null}
              <Txt style={styles.footerText}>
                {isLoadingMore
                  ? $t('taobao.orderImport.loadingMore')
                  : hasMore
                    ? ''
                    : $t('taobao.orderImport.noMoreData')}
              </Txt>
            </LiveRegion>
          }
        />
      </ListFrame>
      <Foot>
        {rules.canSelectAll ? (
          <Press
            small
            role="checkbox"
            aria-checked={selected.size === orders.length}
            onPress={model.toggleAll}
            style={styles.all}
          >
            <TickMark ticked={selected.size === orders.length} />
            <Txt style={type.body}>{$t('text.selectAll')}</Txt>
          </Press>
        ) : null}
        <Txt style={styles.count}>{$t('taobao.orderImport.selectedCount', { count: selected.size })}</Txt>
        <MainButton
          text={$t('taobao.orderImport.addToCart')}
          busyText={$t('taobao.orderImport.importing')}
          busy={isImporting}
          disabled={!selected.size}
          onPress={onImport}
          style={styles.button}
        />
      </Foot>
    </View>
  )
}

const styles = StyleSheet.create({
  list: { ...StyleSheet.absoluteFill, backgroundColor: colors.page },
  empty: { alignItems: 'center', justifyContent: 'center', gap: space.l },
  emptyText: { ...type.body, color: colors.textFaint },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  link: { ...type.body, color: colors.accent },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    height: tpx(56),
  },
  footerText: { ...type.caption, color: colors.textFaint },
  all: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  count: { ...type.caption, flex: 1, color: colors.textSoft },
  button: { minWidth: tpx(110) },
})
