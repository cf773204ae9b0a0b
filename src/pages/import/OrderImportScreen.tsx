import { useRef, type ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import type { WebViewMessage } from '@/components/webview/webViewMessage'
import { useWebViewBack } from '@/components/webview/useWebViewBack'
import { $t } from '@/i18n/language'
import type { OrderPlatform } from '@/utils/orderImport'

import { ImportFrame } from './ImportFrame'
import { ImportList } from './ImportList'
import { ManualAddNote } from './ManualAddNote'
import { OrderCard } from './OrderCard'
import type { MarketOrder, OrderRules } from './rules/orders'
import { useOrderImport } from './useOrderImport'

export interface OrderSource {
  rules: OrderRules
  platform: OrderPlatform
  titleKey: string
  ordersKey: string
  /** URL of the order list, without its query. */
  listUrl: string
  query?: string
  domains: string[]
  script: string
  /** Whether to link to the manual forecast, since the site may respond in an unknown format. */
  hasManualLink?: boolean
}

interface OrderImportScreenProps extends OrderSource {
  navigation: ScreenProps['navigation']
  /** Loads the details of an order when it is selected. */
  loadDetail?: (key: string, page: AppWebViewHandle | null, order?: MarketOrder) => void
  /** Keys of the orders whose details are still loading. The import waits while one of these orders is selected. */
  loadingKeys?: string[]
  /**
   * Renders a hidden web view while the list has orders; its messages go to `onMessage`. `loadingKey` is the first
   * selected order in `loadingKeys`.
   */
  renderHidden?: (onMessage: (message: WebViewMessage) => void, loadingKey?: string) => ReactNode
}

/**
 * Imports orders from a marketplace site and passes them to the submit screen. The member signs in on the site, which
 * keeps running behind the list of its orders.
 */
export function OrderImportScreen({
  navigation,
  rules,
  platform,
  titleKey,
  ordersKey,
  listUrl,
  query = '',
  domains,
  script,
  loadDetail,
  hasManualLink = Platform.OS === 'web',
  loadingKeys = [],
  renderHidden,
}: OrderImportScreenProps) {
  const { page, onHistoryChange, goBack } = useWebViewBack(navigation)
  const currentUrl = useRef(listUrl)
  const { model, state, isImporting, importOrders } = useOrderImport({
    rules,
    platform,
    page,
    isAtEntries: () => currentUrl.current.startsWith(listUrl),
    loadDetail: (key, order) => loadDetail?.(key, page.current, order),
  })
  const loadingKey = loadingKeys.find((key) => state.selected.has(key))

  return (
    <ImportFrame
      ref={page}
      title={$t(titleKey)}
      onLeftClick={goBack}
      isSiteVisible={state.isSiteVisible}
      note={hasManualLink && <ManualAddNote />}
      url={listUrl + query}
      script={script}
      domains={domains}
      onMessage={model.handleMessage}
      onHistoryChange={onHistoryChange}
      nativeProps={{
        onNavigationStateChange: ({ url }) => {
          currentUrl.current = url
        },
      }}
    >
      {state.entries.length ? (
        <>
          {renderHidden?.(model.handleMessage, loadingKey)}
          <ImportList
            rules={rules}
            model={model}
            state={state}
            title={$t(ordersKey, { count: state.entries.length })}
            onRefresh={model.refresh}
            renderEntry={(order) => {
              const key = rules.keyOf(order)
              return (
                <OrderCard
                  number={key}
                  order={rules.view(order)}
                  hasStatusCodes={rules.hasStatusCodes}
                  isSelected={state.selected.has(key)}
                  onToggle={() => model.toggle(key)}
                />
              )
            }}
            count={$t('taobao.orderImport.selectedCount', { count: state.selected.size })}
            importText={$t('taobao.orderImport.addToCart')}
            isImporting={isImporting}
            isWaiting={loadingKey !== undefined}
            onImport={importOrders}
          />
        </>
      ) : (
        <View style={styles.empty}>
          <Txt style={styles.emptyText}>{$t('text.noOrderData')}</Txt>
          <PrimaryButton text={$t('text.loadMoreOrders')} onPress={model.refresh} />
        </View>
      )}
    </ImportFrame>
  )
}

const styles = StyleSheet.create({
  empty: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.l,
    backgroundColor: colors.page,
  },
  emptyText: { ...type.body, color: colors.textFaint },
})
