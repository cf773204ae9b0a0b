/*
 * Lets a member choose options, quantity and, when buying directly, a warehouse, then buys the
 * item or adds it to the cart. The working state lives in the object from `createSkuPanel`: the
 * component subscribes to it, sends input to its methods and redraws from the snapshot. Item data
 * enters through `panel.show` in an effect, so the first render still shows the state from before
 * that call. Closing the panel on unmount ends the cycle.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { Platform, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { dismissKeyboard } from '@/components/form/dismissKeyboard'
import { NumberInput } from '@/components/form/NumberInput'
import { StickyFooter } from '@/components/StickyFooter'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { aboveStickyFooter, scrollsAsWhole, stickyFooter } from '@/components/overlays/scrollsAsWhole'
import { navigateToPreviewImages } from '@/components/preview/previewImages'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useOnRefocus } from '@/components/useOnRefocus'
import { translatedAddress, withMemberCode } from '@/components/warehouse/memberCode'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'

import { taobao, type Market } from './market'
import { SkuOptions } from './SkuOptions'
import { currentPicture, picturesOf } from './skuChoice'
import { createSkuPanel } from './skuPanel'
import { useFen } from './useFen'
import type { PurchaseWarehouse } from './warehouses'

export interface WillCreateOrderPanelProps {
  info: TbGlobalItemDetail
  images?: string[]
  skus: TbGlobalSku[]
  /** `true` adds the goods to the cart, `false` buys them directly. */
  isAddCart: boolean
  /**
   * Handed to `addToCart` only; buying directly doesn't use it.
   */
  onAddCartSuccess?: () => void
  market?: Market
}

/** Options, quantity and warehouse of an item, with the button that buys it or adds it to the cart. Fills its sheet. */
export function WillCreateOrderPanel({
  info,
  images,
  skus,
  isAddCart,
  onAddCartSuccess,
  market = taobao,
}: WillCreateOrderPanelProps) {
  // The initializer creates one panel per mount, so the choice survives renders. It also fixes the
  // market: a different `market` prop would change the footer's texts but not this panel, so it
  // needs a new mount.
  const [panel] = useState(() => createSkuPanel(market))
  // `subscribe` and `get` are passed detached, like `select` and `setQuantity` below, so they must
  // work without `this`. `get` has to return the same object until something changes, or React
  // would keep rendering.
  const state = useSyncExternalStore(panel.subscribe, panel.get)
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const isScreenActive = useScreenActiveCheck()
  const { money } = useFen()
  // Two separate adaptations use these values. `isLow` makes the whole body scroll and lets the
  // options grow to full height, with a sticky footer only above `tpx(340)`, where room remains
  // for the content. The split screen check moves just the header: at a height of `tpx(500)` a
  // native window is below `tpx(560)`, so the header goes into the scroll view.
  const { height, isLow } = useViewport()
  // Native split screen: the window is too low for a fixed header, so the header scrolls with the options.
  const isSplitScreen = Platform.OS !== 'web' && height < tpx(560)

  // The dependencies are compared by identity, so a caller that builds `skus` or `images` anew in
  // each render would call `show` after each of them.
  useEffect(() => panel.show({ info, skus, images }), [panel, info, skus, images])
  // Kept apart from the effect above so that new item data doesn't close the panel; with `panel`
  // constant, this cleanup runs on unmount.
  useEffect(() => () => panel.close(), [panel])
  useOnRefocus(panel.refreshWarehouse)

  const { choice, sku, quantity, warehouse, isCalculating, isBusy } = state
  // May be missing, in which case the picture can't be pressed and no preview opens.
  const picture = currentPicture(picturesOf(info), choice, sku, images)
  const submit = () => {
    // When this returns true, the press ends here and submits nothing; the member has to press
    // again.
    if (dismissKeyboard()) return
    // The promise isn't awaited. Progress comes back through `isBusy` in the panel's state.
    if (isAddCart) void panel.addToCart(onAddCartSuccess)
    else panel.buy(isScreenActive)
  }

  // Kept in a constant because it is placed either above the scroll view or inside it. The
  // warehouse row appears only for direct purchases. Stock limits the quantity: '25' gives a
  // maximum of 25, while an unselected SKU gives 0 and then `undefined`, which sets no maximum.
  const head = (
    <>
      {isAddCart ? null : <WarehouseRow warehouse={warehouse} onPress={() => warehouses.current?.open()} />}
      <View style={styles.summary}>
        <Press
          label={$t('goods.bigImage')}
          disabled={!picture}
          onPress={() => picture && navigateToPreviewImages([picture])}
        >
          <Picture source={picture} style={styles.picture} />
          <Picture source={loadImage('scan')} fit="contain" style={styles.corner} />
        </Press>
        <View style={styles.figures}>
          <Txt style={styles.price}>{state.unitPrice ? money(state.unitPrice) : '--'}</Txt>
          <Txt style={styles.faint}>{`${$t('common.inventory')}: ${sku?.quantity ?? '-'}`}</Txt>
        </View>
        <NumberInput
          value={quantity}
          onValueChange={panel.setQuantity}
          min={1}
          max={Number(sku?.quantity ?? 0) || undefined}
          size="medium"
          label={$t('common.pieces')}
        />
      </View>
    </>
  )
  // While the price is being calculated, a text replaces the total, so the old amount doesn't
  // stand next to a new quantity. The warehouse popup is mounted in cart mode too, where no row
  // opens it, and still passes its loaded data to the panel.
  return (
    <View style={styles.panel}>
      <View style={styles.notice}>
        <Txt style={styles.noticeText}>{$t('messages.isWillSendToWarehouse')}</Txt>
      </View>
      <View style={[styles.body, isLow && [scrollsAsWhole, aboveStickyFooter]]}>
        {isSplitScreen ? null : head}
        <ScrollView style={[styles.options, isLow && styles.unscrolled]}>
          {isSplitScreen ? head : null}
          <View style={styles.optionsContent}>
            <SkuOptions info={info} skus={skus} choice={choice} onSelect={panel.select} />
          </View>
        </ScrollView>
        <StickyFooter style={isLow && height > tpx(340) && stickyFooter}>
          <View style={styles.totals}>
            <Txt style={styles.faint}>{$t(market.choice.total)}</Txt>
            <Txt numberOfLines={1} style={styles.total}>
              {isCalculating ? $t('messages.calculateIng') : money(state.total)}
              <Txt
                style={styles.faint}
              >{` , ${$t('common.selected')} ${quantity} ${$t('common.pieces')}`}</Txt>
            </Txt>
            <Txt style={styles.faint}>{`(${$t(market.choice.note)})`}</Txt>
          </View>
          <PrimaryButton
            text={$t(isAddCart ? 'actions.addToCart' : market.choice.buy)}
            busy={isBusy}
            busyText={$t('messages.loading')}
            onPress={submit}
            style={styles.button}
          />
        </StickyFooter>
      </View>
      <WarehouseSelectPopup
        ref={warehouses}
        selectedWarehouseCode={warehouse?.warehouseCode}
        onDataLoaded={panel.setWarehouses}
        onSelect={panel.selectWarehouse}
      />
    </View>
  )
}

/**
 * `warehouse` is undefined as long as the panel's state has none, so the lookups below use
 * optional chaining.
 */
function WarehouseRow({ warehouse, onPress }: { warehouse?: PurchaseWarehouse; onPress: () => void }) {
  const memberCode = useAppSelector(({ user }) => user.memberCode)
  // The name decides whether a warehouse counts as selected. The address can't: joining three
  // empty parts still gives two spaces, which is truthy.
  const name = getTransfersTextByKey(warehouse?.warehouseName)
  // The street comes last and carries the member code, added after translation so that the code
  // itself isn't translated.
  const address = [
    getTransfersTextByKey(warehouse?.province),
    getTransfersTextByKey(warehouse?.city),
    withMemberCode(translatedAddress(warehouse?.address, warehouse?.orgAddress), memberCode),
  ].join(' ')
  // Without a name the row shows a prompt to select a warehouse and omits the second line.
  return (
    <Press onPress={onPress} style={styles.warehouse}>
      <Picture source={loadImage('warehouse')} fit="contain" style={styles.icon} />
      <View style={styles.place}>
        <Txt numberOfLines={2} style={type.body}>
          {name ? address : $t('common.formCheck.pleaseSelectWarehouse')}
        </Txt>
        {name ? <Txt style={styles.faint}>{name}</Txt> : null}
      </View>
      <Txt style={styles.change}>{$t('goods.changeMode')}</Txt>
      <Chevron size={12} />
    </Press>
  )
}

/**
 * `unscrolled` undoes the `flex: 1` of `options`: with no shrinking and an automatic basis, the
 * scroll view takes its content's full height and the body scrolls instead. In the footer,
 * `totals` takes the width that the button leaves.
 */
const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: colors.surface },
  // Leaves space for the sheet's close button.
  notice: {
    justifyContent: 'center',
    minHeight: tpx(58),
    paddingVertical: space.s,
    paddingLeft: space.l,
    paddingRight: tpx(48),
    backgroundColor: colors.warningSoft,
  },
  noticeText: { ...type.caption, color: colors.warning },
  warehouse: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.line,
  },
  icon: { width: tpx(20), height: tpx(20) },
  place: { flex: 1 },
  change: { ...type.body, color: colors.accent },
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  picture: { width: tpx(76), height: tpx(76), borderRadius: radius.m, backgroundColor: colors.field },
  corner: { position: 'absolute', right: tpx(4), bottom: tpx(4), width: tpx(14), height: tpx(14) },
  figures: { flex: 1, gap: space.xs },
  price: { ...type.title, color: colors.price },
  faint: { ...type.caption, color: colors.textFaint },
  body: { flex: 1 },
  options: { flex: 1 },
  unscrolled: { flexGrow: 1, flexShrink: 0, flexBasis: 'auto' },
  optionsContent: { gap: space.l, padding: space.l },
  totals: { flex: 1 },
  total: { ...type.subtitle, color: colors.price },
  button: { minWidth: tpx(128), paddingHorizontal: space.l },
})
