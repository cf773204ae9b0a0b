/*
 * Lets a member paste waybill numbers, looks them up in one request and lists a card for each
 * waybill that has events. The search runs inside useBusy, whose flag disables the search button
 * and also controls when the page loading indicator goes away. A single hit opens the popup at
 * once, while several hits wait for a tap on a card. Both ways hand the waybills that are already
 * loaded to the popup, so opening it needs no further request.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { parsePastedWaybills } from '@/base/waybills'
import { BottomInset } from '@/components/BottomInset'
import { CopyButton } from '@/components/CopyButton'
import { Empty } from '@/components/Empty'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { WaybillTrajectory } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { findWaybills } from './findWaybills'
import { TailWaybillNoListLogPopup, type TrackingPopupHandle } from './TailWaybillNoListLogPopup'

/** Tracks any waybill numbers, even without an order. */
export default function FindTrajectory() {
  const [text, setText] = useState('')
  const [found, setFound] = useState<WaybillTrajectory[]>([])
  const [isBusy, run] = useBusy()
  // Asked after the request returns, because the member may have left the screen by then.
  const isScreenActive = useScreenActiveCheck()
  const popup = useRef<TrackingPopupHandle>(null)
  // Serves as the field's label, its placeholder and the text of the empty list.
  const hint = $t('placeholder.orderPlaceholder')

  // Hides the loading indicator when the member leaves, since it would cover the next screen.
  useEffect(() => (isBusy ? hidePageLoading : undefined), [isBusy])

  // Reached from the button and from the keyboard's search key. Earlier results stay in the list
  // until new ones arrive, and they also survive a failed request.
  const search = () =>
    run(async () => {
      const numbers = parsePastedWaybills(text)
      // Text without any usable number clears the list and sends no request.
      if (!numbers.length) return setFound([])
      // No matching hide call follows in this function. The effect above returns hidePageLoading
      // as its cleanup, which React runs when isBusy turns false or the screen unmounts, so
      // success, failure and leaving all end the indicator.
      showPageLoading()
      try {
        const waybills = await findWaybills(numbers)
        // A reply that comes too late must not open a popup or show a toast over another screen.
        if (!isScreenActive()) return
        setFound(waybills)
        // Uses the local list, since the found state still holds the old value until the next
        // render.
        if (waybills.length === 1) popup.current?.openDialogByDetail(waybills)
        // findWaybills drops waybills without events, so numbers that are known but have no events
        // yet also end here.
        if (!waybills.length) showToast($t('common.noRecords'))
      } catch (error) {
        // Errors follow the same rule as results: they show only while this screen is active.
        if (isScreenActive()) showError(error, 'common.noRecords')
      }
    })
  // Removes the results along with the text, so no cards remain for numbers that are no longer in
  // the field.
  const clear = () => {
    setText('')
    setFound([])
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('actions.tracking')} />
      <View style={styles.searchRow}>
        <View style={styles.field}>
          {/* A single-line field would join numbers that are pasted on separate lines. */}
          <AutoHeightTextInput
            label={hint}
            placeholder={hint}
            value={text}
            onChangeText={setText}
            returnKeyType="search"
            blurOnSubmit
            onSubmitEditing={search}
            autoCapitalize="characters"
            autoCorrect={false}
            scrollEnabled
            maxHeight={tpx(100)}
            style={styles.input}
          />
          {text ? (
            <Press small label={$t('actions.close')} onPress={clear}>
              <Picture
                source={loadImage('close')}
                fit="contain"
                tint={colors.textFaint}
                style={styles.icon}
              />
            </Press>
          ) : null}
        </View>
        <Press disabled={isBusy} onPress={search} style={styles.search}>
          <Txt style={styles.searchText}>{$t('actions.search')}</Txt>
        </Press>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {found.map((waybill, index) => (
          <FoundWaybill
            key={index}
            waybill={waybill}
            onOpen={() => popup.current?.openDialogByDetail([waybill])}
          />
        ))}
        {found.length ? null : <Empty iconType="express" tipText={hint} />}
        <BottomInset />
      </ScrollView>
      <TailWaybillNoListLogPopup ref={popup} />
    </View>
  )
}

/**
 * The copy button is a sibling of the pressable card, not a child, and lies over its top right
 * corner. Tapping it therefore copies the number without opening the popup. Without a number there
 * is nothing to copy, so the card shows '--' and no button.
 */
function FoundWaybill({ waybill, onOpen }: { waybill: WaybillTrajectory; onOpen: () => void }) {
  const { waybillNo, infoResDTOS } = waybill
  // Events run from oldest to newest, so the last one is the current state. It is undefined for a
  // missing or empty list, which the optional chaining below allows for.
  const latest = infoResDTOS?.at(-1)
  return (
    <View>
      <Press onPress={onOpen} style={styles.card}>
        <Txt numberOfLines={1} style={styles.number}>
          {`${$t('parcelDetail.trackingNumber')}：${waybillNo || '--'}`}
        </Txt>
        <Txt numberOfLines={2} style={type.body}>
          {getTransfersTextByKey(latest?.outerOpDesc)}
        </Txt>
        <Txt style={styles.time}>{latest?.opTime}</Txt>
      </Press>
      {waybillNo ? <CopyButton text={waybillNo} of={waybillNo} style={styles.copy} /> : null}
    </View>
  )
}

/**
 * The right margin of number keeps long numbers clear of the copy button, which is positioned
 * absolutely and takes no space in the layout. Change the two together.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  searchRow: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingBottom: space.m,
    backgroundColor: colors.surface,
  },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchTarget,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: tpx(22),
    backgroundColor: colors.field,
  },
  input: { flex: 1, minWidth: 0 },
  icon: { width: tpx(16), height: tpx(16) },
  search: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  searchText: { ...type.strong, color: colors.onAccent },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  card: {
    gap: space.s,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  number: { ...type.strong, marginRight: tpx(32) },
  time: { ...type.caption, color: colors.textFaint },
  copy: { position: 'absolute', top: space.l, right: space.l },
})
