/*
 * Shows the member's cart, followed by suggested goods in the same list. A cart object created
 * once per mount holds the data; the component subscribes to it, passes its state down, and sends
 * changes back through its methods. It reloads when the screen gains focus, when the app returns
 * to the foreground and after orders change, but never for visitors. Prices are requested shop by
 * shop as the rows render, while the footer and the detail popup show the price of the selection.
 */
import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { KeyboardAvoider } from '@/components/form/KeyboardAvoider'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { PagedList } from '@/components/lists/PagedList'
import { LoadStatus } from '@/components/LoadStatus'
import { Navbar } from '@/components/Navbar'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { aboveStickyFooter, minListHeight, scrollsAsWhole } from '@/components/overlays/scrollsAsWhole'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useOnForeground } from '@/components/useOnForeground'
import { useScreenFocus } from '@/components/useScreenFocus'
import { useViewport } from '@/components/useViewport'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { CartShopGroup, PurchaseLine } from '@/pages/goods/lines'
import { taobao, type Market } from '@/pages/goods/market'
import { SuggestedItem } from '@/pages/goods/SuggestedGoods'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import { useAppSelector } from '@/store/hooks'

import { createCart, knownPrice, shownPrice, type Cart, type CartState } from './cart'
import { CartFooter } from './CartFooter'
import { CartPriceDetailPopup } from './CartPriceDetailPopup'
import { pricesByShop } from './cartPrices'
import { CartStoreItem } from './CartStoreItem'
import { useOnOrdersChanged } from './payments'

export interface CartListProps {
  /** Whether the cart is a screen of its own, with a back button and without a tab bar below. */
  isPage?: boolean
  /**
   * Supplies what differs between marketplaces, such as the shop tag, the maximum quantity and the
   * functions that open goods and shops. It is read once to create the cart, so a later change of
   * this prop doesn't affect an existing cart.
   */
  market?: Market
  totalLabel?: string
}

/** The member's cart of marketplace goods. The `key` resets it when another member signs in. */
export default function CartList(props: CartListProps) {
  // Visitors have no ID and share the key ''. Signing in or out therefore changes the key too,
  // which discards the old cart, its selection and edit mode.
  const id = useAppSelector((state) => state.user.id)
  return <MemberCart key={id ?? ''} isMember={Boolean(id)} {...props} />
}

/**
 * A row is either a shop of the cart or a suggested item. The list tells them apart by which
 * property exists, so a row must never have both.
 */
type Row = { shop: CartShopGroup<PurchaseLine> } | { item: GoodsItem }

function MemberCart({
  isMember,
  isPage = false,
  market = taobao,
  totalLabel = $t('cart.total'),
}: CartListProps & { isMember: boolean }) {
  // The initializer function keeps the same cart across renders. Calling `createCart` directly in
  // the body would make a new one each time and lose the selection.
  const [cart] = useState(() => createCart(market))
  // These methods are passed without their object, so they must not depend on `this`. `get` has to
  // return the same object until something changes, or React would render again and again.
  const state = useSyncExternalStore(cart.subscribe, cart.get)
  const [isEdit, setEdit] = useState(false)
  const details = useRef<PopupHandle>(null)
  const suggestions = useSuggestedGoods({ keyword: $t('cart.hotProducts'), byInterests: true }, market)

  const isFocused = useScreenFocus()
  // Runs each time the screen gains focus, not just on mount, so changes made on other screens
  // show up on return.
  useEffect(() => {
    if (isFocused && isMember) void cart.load()
  }, [cart, isFocused, isMember])
  // Reloads the cart: goods may have been bought in another tab or on another device.
  useOnForeground(() => void (isMember && cart.load()))
  // Hands `cart.close` to React as the cleanup, so it runs when the component unmounts. Nothing is
  // closed at this point.
  useEffect(() => cart.close, [cart])
  // Reloads the cart after an order, since the back end removes ordered goods from it.
  useOnOrdersChanged(() => void (isMember && cart.load()))

  const { isLow } = useViewport()
  const { shops, selected } = state
  // No suggestions until the cart has loaded: its lines would push them down.
  const isCartLoading = isMember && state.count === undefined && !state.failure
  // Shops come first, so the row index of a shop is also its index in `shops`, which
  // `CartStoreItem` receives as `storeIndex`. With 2 shops, the first suggestion has index 2.
  const rows: Row[] = [
    ...shops.map((shop) => ({ shop })),
    ...(isCartLoading ? [] : suggestions.items.map((item) => ({ item }))),
  ]
  const { shops: priceInfo, unpriced } = pricesByShop(state.preview, Object.values(selected))
  // Until pricing is done, a line without a price may just be waiting for one. Reporting it
  // earlier would flash an error at the member.
  const errItems = state.pricing === 'done' ? unpriced : []

  // Item keys end with the row index because suggestions can repeat: item 42 in rows 3 and 9 gets
  // "42+3" and "42+9". Shop keys have no index, so a shop keeps its key when its position changes.
  return (
    <View style={[styles.screen, isLow && [scrollsAsWhole, aboveStickyFooter]]}>
      <Head state={state} isPage={isPage} market={market} isEdit={isEdit} onEdit={() => setEdit(!isEdit)} />
      <KeyboardAvoider style={minListHeight}>
        <PagedList
          // The suggested goods below the shops hardly ever end.
          orderedRows={shops.length}
          columns={2}
          list={suggestions}
          rows={rows}
          keyOf={(row, index) =>
            'shop' in row ? `${row.shop.id}-${row.shop.name}` : `${row.item.itemId ?? row.item.id}+${index}`
          }
          getItemType={(row) => ('shop' in row ? 'shop' : 'item')}
          overrideItemLayout={(layout, row) => {
            // A shop takes both columns, while suggested goods sit side by side in one column
            // each.
            if ('shop' in row) layout.span = 2
          }}
          renderRow={(row, index) =>
            'item' in row ? (
              <SuggestedItem item={row.item} />
            ) : (
              <View style={styles.shop}>
                <PriceLoader cart={cart} lines={row.shop.goods} />
                <CartStoreItem
                  store={row.shop}
                  storeIndex={index}
                  selectIdMap={selected}
                  priceOf={(line) => shownPrice(state, line)}
                  tagImage={market.shopTag}
                  maxQuantity={market.maxInCart}
                  onRadioClick={cart.toggleLine}
                  onStoreSelect={cart.toggleShop}
                  onNumberChange={(quantity, line) => cart.setQuantity(line, quantity)}
                  onGoToItemDetail={market.openItem}
                  onGoToStoreDetail={market.openShop}
                />
              </View>
            )
          }
          header={
            shops.length ? null : (
              <CartStatus state={state} isMember={isMember} onRefresh={() => void cart.load()} />
            )
          }
          empty={null}
          onRefresh={() => void (isMember && cart.load())}
          automaticallyAdjustKeyboardInsets
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          onEndReachedThreshold={0.2}
          contentContainerStyle={styles.content}
        />
      </KeyboardAvoider>
      {shops.length ? (
        <CartFooter
          cart={cart}
          state={state}
          isLowest={isPage}
          isEdit={isEdit}
          onDeleted={() => setEdit(false)}
          totalLabel={totalLabel}
          unpriced={errItems.length}
          onDetails={() => details.current?.open()}
        />
      ) : null}
      <CartPriceDetailPopup
        ref={details}
        price={knownPrice(state)}
        priceInfo={priceInfo}
        errItems={errItems}
      />
    </View>
  )
}

/** Loads the prices of a shop's lines once the list renders them, which is when they become visible. */
function PriceLoader({ cart, lines }: { cart: Cart; lines: PurchaseLine[] }) {
  // Runs again whenever `lines` is a new array. The return value of `showPrices` becomes the
  // effect's cleanup, so it has to be a function or `undefined`.
  useEffect(() => cart.showPrices(lines), [cart, lines])
  return null
}

interface HeadProps {
  state: CartState
  isPage: boolean
  market: Market
  isEdit: boolean
  onEdit: () => void
}

/**
 * The title shows the count once it is known. An empty cart reads "(0)", whereas a cart that
 * hasn't loaded has no brackets at all. The button for edit mode needs at least one shop, as does
 * the footer that it changes.
 */
function Head({ state: { shops, count }, isPage, market, isEdit, onEdit }: HeadProps) {
  // Both bars must accept the same props, since one element below serves either case.
  const Bar = isPage ? ScreenHeader : Navbar
  return (
    <Bar
      statusBar
      border={false}
      title={`${$t('cart.title')}${count === undefined ? '' : ` (${count})`}`}
      rightSlot={
        shops.length ? (
          <Press small onPress={onEdit}>
            <Txt style={type.body}>{$t(isEdit ? 'cart.done' : 'cart.manage')}</Txt>
          </Press>
        ) : null
      }
      // Native only: the web app can't read the marketplace site.
      bottomSlot={
        market.openMarketplaceCart && Platform.OS !== 'web' ? (
          <Press onPress={market.openMarketplaceCart} style={styles.importCart}>
            <Picture source={loadImage(market.shopTag)} fit="contain" style={styles.icon} />
            <Txt style={styles.link}>{$t('taobao.importTaobaoCart')}</Txt>
          </Press>
        ) : null
      }
    />
  )
}

interface CartStatusProps {
  state: CartState
  isMember: boolean
  onRefresh: () => void
}

/**
 * Stands in for the shops while there are none. The order of the checks matters: visitors come
 * first because their cart never loads, and the empty message comes last because it is true only
 * of a cart that has loaded.
 */
function CartStatus({ state, isMember, onRefresh }: CartStatusProps) {
  // Visitors have no cart. The error makes `LoadStatus` offer the sign-in.
  if (!isMember) return <LoadStatus error={{ success: false }} />
  // Appears just while no shops are shown. Reloading a filled cart keeps its rows on screen, since
  // the list then has no status header.
  if (state.isLoading) return <LoadStatus loading />
  if (state.failure) return <LoadStatus error={state.failure} onRetry={onRefresh} />
  // Covers the moment before the first load has started. Without it, the message for an empty cart
  // would flash up.
  if (state.count === undefined) return null
  return (
    <Empty iconType="cart" tipText="" padding="20px 0px 0px">
      <Txt style={styles.emptyText}>{$t('cart.emptyCart')}</Txt>
      <Press onPress={onRefresh} style={styles.refresh}>
        <Txt style={styles.link}>{$t('actions.refresh')}</Txt>
      </Press>
    </Empty>
  )
}

/**
 * `minHeight` in `refresh` keeps the text link as large as a touch target.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { paddingTop: space.s },
  // Aligns the shops with the suggested goods below them.
  shop: { paddingHorizontal: tpx(6), paddingBottom: space.s },
  importCart: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: tpx(36),
    backgroundColor: colors.surface,
  },
  icon: { width: tpx(16), height: tpx(16) },
  link: { ...type.body, color: colors.accent },
  emptyText: { ...type.body, color: colors.textFaint },
  refresh: {
    minHeight: touchTarget,
    justifyContent: 'center',
    marginVertical: space.m,
    paddingHorizontal: space.xl,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
})
