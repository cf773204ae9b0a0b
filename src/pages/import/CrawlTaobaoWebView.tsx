import { StyleSheet, View } from 'react-native'

import { FormBusyContext } from '@/components/form/FormBusyContext'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { onShouldStartLoadWithRequest } from '@/components/webview/navigationFilter'
import { useWebViewBack } from '@/components/webview/useWebViewBack'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { saveGetback } from '@/utils/navigation'

import { CartLineCard } from './CartLineCard'
import { ImportFrame } from './ImportFrame'
import { ImportList } from './ImportList'
import { captureCart } from './scripts/captureResponses'
import { taobaoItemId } from './taobaoItem'
import { useCartImport } from './useCartImport'

const { domains } = marketplaces.taobao

/**
 * Imports the member's Taobao cart into the app's cart. If its lines can't be read, members can tap an item on Taobao's
 * site to open it in the app.
 */
export default function CrawlTaobaoWebView({ navigation, route }: ScreenProps<'CrawlTaobaoWebView'>) {
  const { url = '', title = '' } = route.params ?? {}
  const { page, onHistoryChange, goBack } = useWebViewBack(navigation)
  const { rules, model, state, isImporting, reload, importLines } = useCartImport(page, url)
  const { isSiteVisible, entries, selected, imported } = state

  return (
    <ImportFrame
      ref={page}
      title={title}
      onLeftClick={isSiteVisible ? goBack : () => saveGetback(navigation)}
      isSiteVisible={isSiteVisible}
      hint={
        <View style={styles.hint}>
          <Txt style={styles.hintText}>
            {$t(state.isRead && !entries.length ? 'taobao.noCartData' : 'taobao.tapItem')}
          </Txt>
          <Press small onPress={reload}>
            <Txt style={styles.link}>{$t('taobao.refreshCart')}</Txt>
          </Press>
        </View>
      }
      url={url}
      script={captureCart}
      domains={domains}
      onMessage={model.handleMessage}
      onHistoryChange={onHistoryChange}
      nativeProps={{
        onShouldStartLoadWithRequest: (request) => {
          // Android: only loads of the top frame are reported, and `isTopFrame` is missing.
          const id = request.isTopFrame !== false ? taobaoItemId(request.url, domains) : ''
          if (!id) return onShouldStartLoadWithRequest(request)
          taobao.openItem(id)
          return false
        },
      }}
    >
      <FormBusyContext value={isImporting}>
        <ImportList
          rules={rules}
          model={model}
          state={state}
          title={$t('taobao.cartItems', { count: entries.length })}
          refreshText={$t('taobao.refreshCart')}
          onRefresh={reload}
          renderEntry={(line, index) => {
            const key = rules.keyOf(line)
            return (
              <CartLineCard
                line={line}
                hasShop={line.item.shopNick !== entries[index - 1]?.item.shopNick}
                isSelected={selected.has(key)}
                isImported={imported.has(key)}
                onToggle={() => model.toggle(key)}
              />
            )
          }}
          count={`${$t('taobao.selected')} ${selected.size}\u00A0${$t('taobao.items')}`}
          importText={$t('taobao.importToCart')}
          isImporting={isImporting}
          isWaiting={state.isReadingAll}
          onImport={importLines}
        />
      </FormBusyContext>
    </ImportFrame>
  )
}

const styles = StyleSheet.create({
  hint: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    backgroundColor: colors.accentSoft,
  },
  hintText: { ...type.caption, flex: 1, color: colors.textSoft },
  link: { ...type.caption, color: colors.accent },
})
