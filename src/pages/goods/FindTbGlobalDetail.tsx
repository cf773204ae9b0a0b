import { useRef, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { isAt, decodeTbGoodsLinkToId } from '@/base/links'
import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import { goodsIdInAddress } from '@/components/goodsLink/goodsLink'
import { ShortLinkFollower } from '@/components/goodsLink/ShortLinkFollower'
import type { ShortLinkFollowerHandle } from '@/components/goodsLink/shortLinkTypes'
import { MainButton } from '@/components/MainButton'
import { Press } from '@/components/Press'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useIsHere } from '@/components/useIsHere'
import { shortLinkDomains, taobaoDomains } from '@/config/site'
import { $t, currentLanguage } from '@/i18n/language'
import { urlToPage } from '@/utils/linkAction'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

/** Copied text must not decide which foreign site is opened: only the marketplace's own links are followed. */
async function identify(text: string, follow: (url: string) => Promise<string>): Promise<string> {
  const written = await decodeTbGoodsLinkToId(text)
  if (written) return written
  const url = /https?:\/\/\S+/.exec(text)?.[0] ?? ''
  if (!isAt(url, [...taobaoDomains, ...shortLinkDomains])) return ''
  return goodsIdInAddress(url) || follow(url)
}

/** Opens the goods of a link that the member has copied at the marketplace. */
export default function FindTbGlobalDetail() {
  const [text, setText] = useState('')
  const [busy, run] = useBusy()
  const isHere = useIsHere()
  const follower = useRef<ShortLinkFollowerHandle>(null)

  async function find() {
    Keyboard.dismiss()
    const id = await identify(text, (url) => follower.current!.follow(url)).catch(() => '')
    if (!isHere()) return
    if (id) navigationService.navigate('TbGlobalGoodsDetail', { id, itemId: id })
    else showToast($t('findTbGlobalDetail.identifyFailed'))
    await new Promise((resolve) => setTimeout(resolve, 1000))
  }
  const submitByHand = () =>
    urlToPage({
      type: 'appPage',
      value: `/pages/mall/center/ManualWaitPaySubmit?orderSource=1&itemLink=${encodeURIComponent(text)}`,
    })

  const isEnglish = currentLanguage().startsWith('en')
  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('findTbGlobalDetail.title')} rightSlot={<Txt style={type.subtitle}>···</Txt>} />
      <FormScroll contentContainerStyle={styles.content}>
        <TxtInput
          multiline
          value={text}
          onChangeText={setText}
          placeholder={$t('findTbGlobalDetail.placeholder')}
          autoCapitalize="none"
          autoCorrect={false}
          style={styles.field}
        />
        <MainButton
          text={$t('findTbGlobalDetail.identifyButton')}
          busy={busy}
          busyText={$t('findTbGlobalDetail.identifying')}
          onPress={() => void run(find)}
        />
        <Press onPress={submitByHand} style={styles.byHand}>
          <Txt style={styles.link}>
            {$t(isEnglish ? 'findTbGlobalDetail.manualSubmitTipShort' : 'findTbGlobalDetail.manualSubmitTip')}
          </Txt>
        </Press>
      </FormScroll>
      <ShortLinkFollower ref={follower} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.l, padding: space.l },
  field: {
    ...type.body,
    minHeight: tpx(140),
    padding: space.m,
    textAlignVertical: 'top',
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  byHand: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  link: { ...type.body, color: colors.accent, textAlign: 'center' },
})
