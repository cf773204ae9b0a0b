/*
 * Turns a return from the background into at most one offer. The app state listener starts a
 * delayed check, which reads the clipboard, drops texts that are known or hold no goods link, and
 * parses the rest, with `ShortLinkFollower` resolving short links. The result goes into `card`,
 * which shows the overlay until the member closes it or opens the goods.
 */
import * as Clipboard from 'expo-clipboard'
import { useEffect, useRef, useState } from 'react'
import { AppState, Keyboard, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Overlay } from '@/components/overlays/Overlay'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useRaceGuard } from '@/components/useRaceGuard'
import { $t } from '@/i18n/language'
import { canReadClipboard } from '@/platform/clipboard'
import { lastCopied } from '@/platform/lastCopied'
import { openGoodsDetail } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { isProductLink, parseProductInfo, type ClipboardGoodsCard } from '@/components/goodsLink/goodsLink'
import { ShortLinkFollower } from '@/components/goodsLink/ShortLinkFollower'
import type { ShortLinkFollowerHandle } from '@/components/goodsLink/shortLinkTypes'

// The last clipboard text. Not React state: it must survive when a language change remounts the monitor.
let lastText = ''

/** Looks for a goods link in the clipboard when the member returns from another app, and offers to open the goods. */
export function ClipboardMonitor() {
  const [card, setCard] = useState<ClipboardGoodsCard>()
  // The follower is rendered even without a card, because it has to resolve a short link before
  // there is one.
  const follower = useRef<ShortLinkFollowerHandle>(null)
  const startRequest = useRaceGuard()

  useEffect(() => {
    // Stays set through any "inactive" state in between, so background, inactive, active still
    // counts as one return.
    let wasInBackground = false
    let timer: ReturnType<typeof setTimeout> | undefined

    const checkClipboard = async () => {
      try {
        // Permission comes first, so that a refusal ends the check without touching the clipboard.
        if (!(await canReadClipboard())) return
        const text = await Clipboard.getStringAsync()
        // Skips an empty clipboard, a text seen at the last check and the text in `lastCopied`. An
        // empty clipboard leaves `lastText` as it was.
        if (!text || text === lastText || text === lastCopied.text) return
        // Stored before the link test and the parsing, so a text without a link, or one that fails
        // to parse, is not tried again at the next return.
        lastText = text
        if (!isProductLink(text)) return
        // Taken only once a link is found, so other texts don't make a running request outdated.
        const isLatest = startRequest()
        const goods = await parseProductInfo(text, async (url) => follower.current?.follow(url) ?? '')
        // Parsing can take seconds. If link B was copied while A was still loading, the late
        // result of A must not replace the card of B.
        if (!goods || !isLatest()) return
        setCard(goods)
        Keyboard.dismiss()
      } catch (error) {
        console.warn($t('clipboardMonitor.errors.getClipboardContentFailed'), String(error))
      }
    }
    const subscription = AppState.addEventListener('change', (state) => {
      // Phone calls and system dialogs only make the app "inactive", without a chance to copy a link.
      if (state === 'background') wasInBackground = true
      // Reset only on "active", so each stay in the background leads to one check, however many
      // "active" events follow.
      if (state !== 'active' || !wasInBackground) return
      wasInBackground = false
      timer = setTimeout(checkClipboard, 500)
    })
    // Stops a check that is still waiting, as well as the subscription.
    return () => {
      clearTimeout(timer)
      subscription.remove()
    }
  }, [startRequest])

  const close = () => setCard(undefined)
  const view = () => {
    // Without an `itemId` there is nothing to open, so the card stays. `card` is still usable
    // after `close`, which only affects the next render.
    if (!card?.itemId) return
    close()
    // Goods of 1688 have their own screen, which gets just the two ids. Other goods pass on the
    // whole card.
    if (card.platform === '1688') {
      navigationService.navigate('AlibabaGoodsDetail', { id: card.id, itemId: card.itemId })
    } else openGoodsDetail({ ...card })
  }

  return (
    <>
      <ShortLinkFollower ref={follower} />
      {card ? (
        <Overlay layer="poster" onRequestClose={close} label={$t('clipboardMonitor.title')}>
          <View style={styles.dim}>
            <View style={styles.box}>
              <Txt role="heading" style={styles.title}>
                {$t('clipboardMonitor.title')}
              </Txt>
              <Picture source={{ uri: card.image }} fit="cover" style={styles.picture} />
              <Txt numberOfLines={2} style={type.body}>
                {card.title}
              </Txt>
              <PrimaryButton text={$t('clipboardMonitor.viewDetail')} onPress={view} />
            </View>
            <Press small label={$t('actions.close')} onPress={close} style={styles.close}>
              <Txt style={styles.cross}>{$t('clipboardMonitor.closeButton')}</Txt>
            </Press>
          </View>
        </Overlay>
      ) : null}
    </>
  )
}

/**
 * The close button is a circle: its radius of 15 is half of its side of 30.
 */
const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    width: tpx(311),
    padding: space.l,
    gap: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  title: { ...type.subtitle, textAlign: 'center' },
  picture: { width: tpx(279), height: tpx(279), borderRadius: radius.m },
  close: {
    width: tpx(30),
    height: tpx(30),
    marginTop: space.l,
    borderRadius: tpx(15),
    borderWidth: 1,
    borderColor: '#fff',
    alignItems: 'center',
    justifyContent: 'center',
  },
  cross: { color: '#fff', fontSize: tpx(18), lineHeight: tpx(22) },
})
