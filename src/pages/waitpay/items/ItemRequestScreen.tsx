/*
 * Lets a member paste a marketplace link, loads the item in an invisible web view and turns it
 * into an editable purchase request. The pasted text is local; the rest of the request's state
 * lives in the object from `createItemRequest`, which the screen subscribes to and to which it
 * hands presses, edits and web view messages. A valid link sets `recognition`, which mounts the
 * web view. Its messages then fill `item` and `fields`, and the form replaces the guide. Whatever
 * differs between marketplaces comes from `market`.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { LiveRegion } from '@/components/LiveRegion'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { Pager } from '@/components/visual/Pager'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { $t } from '@/i18n/language'
import { isH5ToDownloadApp, saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { FormField, ShipToLine } from '../form/FormField'
import { showRequestResult } from '../form/saveRequest'
import { OffscreenPage } from './OffscreenPage'
import type { ItemMarket } from './itemMarket'
import { createItemRequest } from './itemRequest'
import type { ItemSku } from './itemRules'

/** Loads the item behind a pasted link and submits a purchase request for it. */
export function ItemRequestScreen({ navigation, market }: ScreenProps & { market: ItemMarket }) {
  const { texts } = market
  // React keeps the first object while the screen is mounted, so the state and the timer survive
  // re-renders. A different `market` prop would not replace it later.
  const [request] = useState(() => createItemRequest(market))
  // Re-renders the screen when the request reports a change. `get` has to return the same object
  // until then, or React would keep rendering.
  const state = useSyncExternalStore(request.subscribe, request.get)
  const { recognition, isRecognising, item, warehouse } = state
  // Stays out of the request, which gets the text only when a recognition starts. Editing it
  // afterwards doesn't change the link that is submitted.
  const [text, setText] = useState('')
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const isScreenActive = useScreenActiveCheck()
  // Hands `end` to React as the cleanup and doesn't call it here. It stops the timer on unmount,
  // so that the timeout alert can't appear after the member has left.
  useEffect(() => request.end, [request])

  // With a valid link, this discards the loaded item and the member's edits, but keeps the chosen
  // warehouse. An empty text or a wrong link only shows a toast and leaves the current item as it
  // is.
  const recognise = () => {
    Keyboard.dismiss()
    // Native only: browsers block access to other sites.
    isH5ToDownloadApp(() => request.recognise(text))
  }
  async function submit() {
    const result = await request.submit()
    // Without a result nothing was sent, and the request has already shown a toast, for example
    // about a missing price or a second press while saving.
    if (!result) return
    showRequestResult(result, {
      // Saving takes time, and the member may have moved on meanwhile. Without the check, going
      // back could act on a screen opened since.
      back: () => isScreenActive() && saveGetback(navigation),
      openList: () => navigationService.navigate('AllPlatformOrderList'),
    })
  }
  // The web view is keyed by `recognition.number`, so recognising the same link again still mounts
  // a fresh page. It stays mounted after a failure or timeout, because `recognition` is kept, and
  // an item that arrives late still opens the form. The form needs both an item and a finished
  // recognition; otherwise the guide shows. The chip keys contain the index because ids from a
  // site may be empty or repeated.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t(texts.title)} leftWidth={tpx(48)} rightWidth={tpx(48)} />
      {recognition ? (
        <OffscreenPage
          key={recognition.number}
          url={recognition.link}
          domains={market.domains}
          script={market.script}
          userAgent={market.userAgent}
          onMessage={request.onMessage}
          onFail={request.fail}
        />
      ) : null}
      <FormScroll busy={state.isSaving} contentContainerStyle={styles.content}>
        <Card style={styles.link}>
          <Txt style={type.subtitle}>{$t(texts.link)}</Txt>
          <View style={styles.linkRow}>
            <TxtInput
              value={text}
              onChangeText={setText}
              placeholder={$t(texts.linkPlaceholder)}
              autoCapitalize="none"
              autoCorrect={false}
              editable={!isRecognising}
              style={styles.linkField}
            />
            <PrimaryButton
              text={$t(texts.recognise)}
              busyText=""
              busy={isRecognising}
              onPress={recognise}
              style={styles.recognise}
            />
          </View>
        </Card>
        {item && !isRecognising ? (
          <>
            {item.pictures.length ? (
              <Pager
                items={item.pictures}
                renderItem={(picture) => <Picture source={picture} style={StyleSheet.absoluteFill} />}
                dots
                style={styles.pictures}
              />
            ) : null}
            <Card>
              {item.skus.length ? (
                <View style={styles.skus}>
                  <Txt style={styles.skusLabel}>{$t(texts.skus)}</Txt>
                  <ScrollView
                    horizontal
                    showsHorizontalScrollIndicator={false}
                    contentContainerStyle={styles.chips}
                  >
                    {item.skus.map((sku, index) => (
                      <Chip
                        key={`${sku.id}-${index}`}
                        sku={sku}
                        chosen={sku.id === state.skuId}
                        soldOut={$t(texts.soldOut)}
                        onPress={() => request.chooseSku(sku)}
                      />
                    ))}
                  </ScrollView>
                </View>
              ) : null}
              {market.rows.map(({ name, label, placeholder, kind }) => (
                <FormField
                  key={name}
                  label={$t(label)}
                  placeholder={$t(placeholder)}
                  multiline={kind === 'long'}
                  minLines={name === 'description' ? 4 : undefined}
                  keyboardType={kind === 'amount' ? 'decimal-pad' : 'default'}
                  value={state.fields[name]}
                  onChangeText={(value) => request.change({ [name]: value })}
                />
              ))}
              <ShipToLine warehouse={warehouse} onPress={() => warehouses.current?.open()} />
            </Card>
            <PrimaryButton text={$t('actions.submit')} busy={state.isSaving} onPress={() => void submit()} />
          </>
        ) : (
          <Card style={styles.guide}>
            {texts.steps.map((step, index) => (
              <View key={step} style={styles.step}>
                <Txt style={styles.stepNumber}>{index + 1}</Txt>
                <Txt style={styles.stepText}>{$t(step)}</Txt>
              </View>
            ))}
            {isRecognising ? (
              <LiveRegion style={styles.step}>
                <Spinner silent />
                <Txt style={styles.stepText}>{$t(texts.recognising)}</Txt>
              </LiveRegion>
            ) : null}
          </Card>
        )}
        <BottomInset />
      </FormScroll>
      <WarehouseSelectPopup
        ref={warehouses}
        onSelect={request.chooseWarehouse}
        onDataLoaded={([first]) => {
          // Preselects the first warehouse, but never replaces one that is already chosen. It
          // reads the state through `get()`, since `warehouse` from the render may be outdated
          // when the list arrives. An empty list selects nothing.
          if (first && !request.get().warehouse) request.chooseWarehouse(first)
        }}
      />
    </View>
  )
}

interface ChipProps {
  sku: ItemSku
  chosen: boolean
  /**
   * The label for the badge, not a flag. `sku.stock` decides whether it shows.
   */
  soldOut: string
  onPress: () => void
}

/**
 * One option in the horizontal list, acting as a radio button. Only sold-out options are disabled
 * and get the badge. A "closed" option can be pressed, but `chooseSku` ignores all that are not
 * "free". An empty price means unknown, so no amount is shown.
 */
const Chip = ({ sku, chosen, soldOut, onPress }: ChipProps) => (
  <Press
    role="radio"
    aria-checked={chosen}
    disabled={sku.stock === 'soldOut'}
    onPress={onPress}
    style={[styles.chip, chosen && styles.chosenChip]}
  >
    <Txt style={[type.body, chosen && styles.chosenText]}>{sku.text}</Txt>
    {sku.price ? <Txt style={styles.chipPrice}>{`¥${sku.price}`}</Txt> : null}
    {sku.stock === 'soldOut' ? <Txt style={styles.badge}>{soldOut}</Txt> : null}
  </Press>
)

/**
 * Some values depend on each other. The badge sticks out above its chip by `tpx(11)`, and the top
 * padding of `chips` leaves room for it, since the scroll view would cut it off. `minWidth: 0`
 * lets the link field shrink beside the button. In `stepNumber`, `lineHeight` equals `height` to
 * centre the digit vertically.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  link: { gap: space.m, paddingVertical: space.l },
  linkRow: { flexDirection: 'row', gap: space.s },
  linkField: {
    ...type.body,
    flex: 1,
    minWidth: 0,
    minHeight: touchTarget,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  recognise: { minWidth: tpx(88), paddingHorizontal: space.l },
  pictures: { aspectRatio: 1, borderRadius: radius.l, overflow: 'hidden', backgroundColor: colors.surface },
  skus: { gap: space.s, paddingVertical: space.m },
  skusLabel: { ...type.body, color: colors.textSoft },
  chips: { gap: space.s, paddingTop: space.m },
  chip: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
  chosenChip: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  chosenText: { color: colors.accent },
  chipPrice: { ...type.caption, color: colors.price },
  badge: {
    ...type.caption,
    position: 'absolute',
    top: -tpx(11),
    right: 0,
    paddingHorizontal: space.xs,
    borderRadius: radius.s,
    color: colors.onAccent,
    backgroundColor: colors.textFaint,
  },
  guide: { gap: space.m, paddingVertical: space.l },
  step: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  stepNumber: {
    ...type.strong,
    width: tpx(24),
    height: tpx(24),
    lineHeight: tpx(24),
    textAlign: 'center',
    borderRadius: radius.pill,
    color: colors.accent,
    backgroundColor: colors.accentSoft,
  },
  stepText: { ...type.body, flex: 1 },
})
