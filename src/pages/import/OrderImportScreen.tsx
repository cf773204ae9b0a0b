import { useRef, useState, type ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BarRoom } from '@/components/BarRoom'
import { KeyboardRoom } from '@/components/form/KeyboardRoom'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors } from '@/components/style'
import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import { MarketplacePage } from '@/components/webview/MarketplacePage'
import type { PageMessage } from '@/components/webview/pageMessage'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { usePageBack } from '@/components/webview/usePageBack'
import { $t } from '@/i18n/language'
import type { OrderPlatform } from '@/utils/orderImport'

import { ImportList } from './ImportList'
import { ManualAddNote } from './ManualAddNote'
import type { OrderRules } from './rules/orders'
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
  askForDetail?: (key: string, page: AppWebViewHandle | null) => void
  /** A hidden companion of the list, there while it has orders; what it hears counts like the page's own words. */
  besideList?: (hear: (message: PageMessage) => void) => ReactNode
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
  besideList,
}: OrderImportScreenProps) {
  const { page, onHistoryChange, goBack } = usePageBack(navigation)
  const pageAddress = useRef(address)
  const [progress, setProgress] = useState<number | undefined>(0)
  const { model, state, isImporting, importOrders } = useOrderImport({
    rules,
    platform,
    page,
    isAtOrders: () => pageAddress.current.startsWith(address),
    askForDetail: (key) => askForDetail?.(key, page.current),
  })
  const { isPageShown, orders } = state

  return (
    <View style={styles.screen}>
      <ScreenBar border title={$t(titleKey)} onLeftClick={goBack} />
      <KeyboardRoom>
        <View style={styles.body}>
          <View
            collapsable={false}
            style={isPageShown ? styles.page : styles.pageBehind}
            pointerEvents={isPageShown ? 'auto' : 'none'}
            aria-hidden={!isPageShown}
            importantForAccessibility={isPageShown ? 'auto' : 'no-hide-descendants'}
          >
            <MarketplacePage
              ref={page}
              url={address + query}
              script={script}
              domains={domains}
              onMessage={model.hear}
              onProgress={setProgress}
              onHistoryChange={onHistoryChange}
              phone={{
                onNavigationStateChange: ({ url }) => {
                  pageAddress.current = url
                },
              }}
            />
          </View>
          {isPageShown ? (
            mayStayUnread && <ManualAddNote />
          ) : (
            <>
              {orders.length ? besideList?.(model.hear) : null}
              <ImportList
                rules={rules}
                ordersKey={ordersKey}
                model={model}
                state={state}
                isImporting={isImporting}
                onImport={importOrders}
              />
            </>
          )}
          {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
        </View>
      </KeyboardRoom>
      {isPageShown ? <BarRoom /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  body: { flex: 1, overflow: 'hidden' },
  page: { flex: 1 },
  // It keeps a phone's size, so that it goes on loading orders as it is scrolled.
  pageBehind: { position: 'absolute', top: 0, left: 0, width: tpx(375), height: tpx(599) },
})
