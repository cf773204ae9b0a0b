/*
 * Turns text that the member has pasted into a goods id and opens the item. It tries the cheapest
 * way first: the marketplace's own `decode`, then the goods id in the link's address, and finally
 * following the link with the `ShortLinkFollower` that is mounted on this screen. If none yields
 * an id, a message appears. The member can also pass the text on to the form for manual orders,
 * which needs no id.
 */
import { useRef, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { extractLink } from '@/base/links'
import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { parseGoodsIdUrl } from '@/components/goodsLink/goodsLink'
import { ShortLinkFollower } from '@/components/goodsLink/ShortLinkFollower'
import type { ShortLinkFollowerHandle } from '@/components/goodsLink/shortLinkTypes'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import type { MarketplaceCode } from '@/config/marketplaceTable'
import { $t, currentLanguage } from '@/i18n/language'
import { urlToPage } from '@/utils/linkAction'
import { showToast } from '@/utils/messages'

interface FindGoodsProps {
  /** Prefix of the translation keys. */
  texts: string
  /** Returns the goods id that a link contains; an empty string for short links. */
  decode: (link: string) => Promise<string>
  /** Domains of the marketplace's links, including short links. */
  domains: string[]
  /** The marketplace's code in a purchase request. */
  orderSource: MarketplaceCode
  /**
   * Called with a non-empty id, and only while the screen is still active.
   */
  open: (id: string) => void
}

/** Finds an item by its link, which the member has copied from a marketplace. */
export function FindGoods({ texts, decode, domains, orderSource, open }: FindGoodsProps) {
  const [text, setText] = useState('')
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  // Filled once the follower at the end of the screen has mounted. It is rendered unconditionally,
  // which is why `identify` can use `current!` after a press.
  const follower = useRef<ShortLinkFollowerHandle>(null)

  /** Short links have to be followed to find out the goods id. */
  async function identify(): Promise<string> {
    const linkedId = await decode(text)
    if (linkedId) return linkedId
    const url = extractLink(text, domains)
    // `||` binds more tightly than `?:`, so the link is followed only if its address contains no
    // id. Text without a link from `domains` gives an empty string.
    return url ? parseGoodsIdUrl(url) || follower.current!.follow(url) : ''
  }
  async function find() {
    Keyboard.dismiss()
    // A rejected `decode` or `follow` counts as "no id", so it leads to the same message as text
    // without a link.
    const id = await identify().catch(() => '')
    // Following a link takes time. If the member has left meanwhile, opening the item or showing
    // the message would disturb another screen.
    if (!isScreenActive()) return
    if (id) open(id)
    else showToast($t(`${texts}.identifyFailed`))
    // Keeps the promise given to `run` pending for one more second after the result.
    await new Promise((resolve) => setTimeout(resolve, 1000))
  }
  // Sends the whole text, not just the link found in it. It must be encoded, because a pasted
  // "?id=1&x=2" would otherwise add parameters of its own; encoded it is "%3Fid%3D1%26x%3D2".
  const submitManually = () =>
    urlToPage({
      type: 'appPage',
      value: `/pages/mall/center/ManualWaitPaySubmit?orderSource=${orderSource}&itemLink=${encodeURIComponent(text)}`,
    })

  // The prefix also covers regional codes such as "en-US". English uses the shorter text for the
  // manual order.
  const isEnglish = currentLanguage().startsWith('en')
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t(`${texts}.title`)} rightSlot={<Txt style={type.subtitle}>···</Txt>} />
      <FormScroll contentContainerStyle={styles.content}>
        <TxtInput
          multiline
          value={text}
          onChangeText={setText}
          placeholder={$t(`${texts}.placeholder`)}
          autoCapitalize="none"
          autoCorrect={false}
          style={styles.field}
        />
        <PrimaryButton
          text={$t(`${texts}.identifyButton`)}
          busy={busy}
          busyText={$t(`${texts}.identifying`)}
          onPress={() => void run(find)}
        />
        <Press onPress={submitManually} style={styles.manual}>
          <Txt style={styles.link}>
            {$t(`${texts}.${isEnglish ? 'manualSubmitTipShort' : 'manualSubmitTip'}`)}
          </Txt>
        </Press>
        <BottomInset />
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
  manual: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  link: { ...type.body, color: colors.accent, textAlign: 'center' },
})
