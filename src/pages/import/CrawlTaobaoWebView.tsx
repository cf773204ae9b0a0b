import { useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { BarRoom } from '@/components/BarRoom'
import { KeyboardRoom } from '@/components/form/KeyboardRoom'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { MarketplacePage } from '@/components/webview/MarketplacePage'
import { onShouldStartLoadWithRequest } from '@/components/webview/navigationFilter'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { usePageBack } from '@/components/webview/usePageBack'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'
import { navigationService } from '@/utils/navigationService'

import { taobaoItemId } from './taobaoItem'

const { domains } = marketplaces.taobao

/** The member's cart at Taobao: an item tapped there opens as goods of ours, where it can be bought. */
export default function CrawlTaobaoWebView({ navigation, route }: ScreenProps<'CrawlTaobaoWebView'>) {
  const { url = '', title } = route.params ?? {}
  const { page, onHistoryChange, goBack } = usePageBack(navigation)
  const [progress, setProgress] = useState<number | undefined>(0)
  return (
    <View style={styles.screen}>
      <ScreenBar border title={title} onLeftClick={goBack} />
      <Txt style={styles.hint}>{$t('taobao.tapItem')}</Txt>
      <KeyboardRoom>
        <MarketplacePage
          ref={page}
          url={url}
          domains={domains}
          onProgress={setProgress}
          onHistoryChange={onHistoryChange}
          phone={{
            onShouldStartLoadWithRequest: (request) => {
              // Android asks about the page only, and does not say so.
              const id = request.isTopFrame !== false ? taobaoItemId(request.url, domains) : ''
              if (!id) return onShouldStartLoadWithRequest(request)
              navigationService.navigate('TbGlobalGoodsDetail', { id, itemId: id })
              return false
            },
          }}
        />
        {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
      </KeyboardRoom>
      <BarRoom />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  hint: {
    ...type.caption,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    textAlign: 'center',
    color: colors.textSoft,
    backgroundColor: colors.accentSoft,
  },
})
