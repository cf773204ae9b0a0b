/*
 * Takes pasted text, has it decoded into a goods item and opens a dialog for that item. A press of
 * the button runs `recognise` through `useBusy`, whose flag goes back to the button. The item
 * reaches the state in two steps: first the decoded data, so that the dialog can open at once,
 * then the same data with its promotion link.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { rebateMarketOf } from '@/utils/navigation'

import { FindMallGoodsLinkPage } from './FindMallGoodsLinkPage'
import { loadPromotionLink } from './rebateMarkets'
import { decodeCommissionMallLink } from './recogniseLink'

type FoundItem = DistributionGoodsItem & { couponShare?: object }

/** Shows price and commission of the goods behind a pasted link. */
export default function FindGoodsLink() {
  const [text, setText] = useState('')
  const [item, setItem] = useState<FoundItem>({})
  const [isShown, setShown] = useState(false)
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  async function recognise() {
    const result = await decodeCommissionMallLink(text.trim(), true)
    // The decode is awaited, so the user may have left meanwhile; without the second test the
    // dialog would open for a screen that is no longer active.
    if (!result.success || !isScreenActive()) return
    const { data } = result
    setItem(data)
    setShown(true)
    // An item without `itemId` is still shown, but no promotion link is requested for it.
    if (!data.itemId) return
    const couponShare = await loadPromotionLink(rebateMarketOf({ place: data.place }), data)
    // Compares by reference: `data` is the object stored above, so a link that arrives after
    // another item took its place is dropped instead of being merged into the wrong goods.
    setItem((now) => (now === data ? { ...now, couponShare } : now))
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goods.getPrivilegeLinkIng')} />
      <FormScroll contentContainerStyle={styles.form}>
        <TxtInput
          multiline
          value={text}
          onChangeText={setText}
          placeholder={$t('messages.pasteGoodsLinkTip')}
          textAlignVertical="top"
          style={styles.box}
        />
        <PrimaryButton
          text={$t('actions.decodeGoodsLink')}
          busy={busy}
          disabled={!text.trim()}
          onPress={() => void run(recognise)}
        />
        <BottomInset />
      </FormScroll>
      <FindMallGoodsLinkPage visible={isShown} options={item} onClose={() => setShown(false)} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  form: { gap: space.l, padding: space.l },
  box: {
    ...type.body,
    height: tpx(160),
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
})
