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
  /** Where the member's orders are, and its query. */
  page: string
  query?: string
  domains: string[]
  script: string
  /** Where the page may answer in ways that the client does not know. */
  mayStayUnread?: boolean
}

interface OrderImportScreenProps extends OrderSource {
  navigation: ScreenProps['navigation']
  /** Asks about a selected order; the default asks nothing. */
  askForDetail?: (key: string, page: AppWebViewHandle | null, order?: MarketOrder) => void
  /** Orders of which more is still to be heard: none is taken along before that, unless it is deselected. */
  askedAbout?: string[]
  /**
   * A hidden companion of the list, there while it has orders; what it hears counts like the page's own words. `awaited` is
   * the first selected order that is `askedAbout`.
   */
  besideList?: (hear: (message: WebViewMessage) => void, awaited?: string) => ReactNode
}

/**
 * Orders of another marketplace, from its own page to the submit screen. The member signs in on the page; once it
 * has posted orders it goes on running behind the list.
 */
export function OrderImportScreen({
  navigation,
  rules,
  platform,
  titleKey,
  ordersKey,
  page: address,
  query = '',
  domains,
  script,
  askForDetail,
  mayStayUnread = Platform.OS === 'web',
  askedAbout = [],
  besideList,
}: OrderImportScreenProps) {
  const { page, onHistoryChange, goBack } = useWebViewBack(navigation)
  const pageAddress = useRef(address)
  const { model, state, isImporting, importOrders } = useOrderImport({
    rules,
    platform,
    page,
    isAtEntries: () => pageAddress.current.startsWith(address),
    askForDetail: (key, order) => askForDetail?.(key, page.current, order),
  })
  const awaited = askedAbout.find((key) => state.selected.has(key))

  return (
    <ImportFrame
      ref={page}
      title={$t(titleKey)}
      onLeftClick={goBack}
      isPageShown={state.isPageShown}
      note={mayStayUnread && <ManualAddNote />}
      url={address + query}
      script={script}
      domains={domains}
      onMessage={model.hear}
      onHistoryChange={onHistoryChange}
      phone={{
        onNavigationStateChange: ({ url }) => {
          pageAddress.current = url
        },
      }}
    >
      {state.entries.length ? (
        <>
          {besideList?.(model.hear, awaited)}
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
            isWaiting={awaited !== undefined}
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
