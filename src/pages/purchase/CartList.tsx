import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { AppState, Platform, StyleSheet, View } from 'react-native'

import { formatDecimalToNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { Foot } from '@/components/Foot'
import { endTyping } from '@/components/form/endTyping'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { PagedList } from '@/components/lists/PagedList'
import { LoadNote } from '@/components/LoadNote'
import { MainButton } from '@/components/MainButton'
import { Navbar } from '@/components/Navbar'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenFocus } from '@/components/useScreenFocus'
import { loadImage } from '@/config/images'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import type { CartShopGroup, PurchaseLine } from '@/pages/goods/lines'
import { taobao, type Market } from '@/pages/goods/market'
import { commissionOf, totalOf } from '@/pages/goods/preview'
import { SuggestedItem } from '@/pages/goods/SuggestedGoods'
import { useFen } from '@/pages/goods/useFen'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import { useAppState } from '@/store/useAppState'
import { showAlert } from '@/utils/messages'

import { createCart, isAllTicked, knownPrice, type Cart, type CartState } from './cart'
import { CartPriceDetailPopup } from './CartPriceDetailPopup'
import { pricesByShop } from './cartPrices'
import { CartStoreItem, TickCircle } from './CartStoreItem'

export interface CartListProps {
  /** A screen of its own has a way back, and nothing stands below it. */
  isPage?: boolean
  market?: Market
  totalLabel?: string
}

/** The member's cart of marketplace goods. Another member gets a new one. */
export default function CartList(props: CartListProps) {
  const id = useAppState((state) => state.user.id)
  return <MemberCart key={id ?? ''} isMember={Boolean(id)} {...props} />
}

type Row = { shop: CartShopGroup<PurchaseLine> } | { item: GoodsItem }

function MemberCart({
  isMember,
  isPage = false,
  market = taobao,
  totalLabel = $t('cart.total'),
}: CartListProps & { isMember: boolean }) {
  const [cart] = useState(() => createCart(market))
  const state = useSyncExternalStore(cart.subscribe, cart.get)
  const [isEdit, setEdit] = useState(false)
  const details = useRef<PopupHandle>(null)
  const suggestions = useSuggestedGoods({ keyword: $t('cart.hotProducts'), byInterests: true }, market)

  const isFocused = useScreenFocus()
  useEffect(() => {
    if (!isFocused || !isMember) return
    void cart.load()
    // What lies here may have been bought meanwhile, in another tab or on another device.
    const front = AppState.addEventListener('change', (state) => state === 'active' && void cart.load())
    return () => front.remove()
  }, [cart, isFocused, isMember])
  useEffect(() => cart.close, [cart])

  const { shops, selected } = state
  const rows: Row[] = [...shops.map((shop) => ({ shop })), ...suggestions.items.map((item) => ({ item }))]
  const { shops: priceInfo, unpriced } = pricesByShop(state.preview, Object.values(selected))
  const errItems = state.pricing === 'done' ? unpriced : []

  return (
    <View style={styles.screen}>
      <Head state={state} isPage={isPage} market={market} isEdit={isEdit} onEdit={() => setEdit(!isEdit)} />
      <PagedList
        columns={2}
        list={{ ...suggestions, items: rows }}
        keyOf={(row, index) =>
          'shop' in row ? `${row.shop.id}-${row.shop.name}` : `${row.item.itemId ?? row.item.id}+${index}`
        }
        getItemType={(row) => ('shop' in row ? 'shop' : 'item')}
        overrideItemLayout={(layout, row) => {
          if ('shop' in row) layout.span = 2
        }}
        renderRow={(row, index) =>
          'item' in row ? (
            <SuggestedItem item={row.item} />
          ) : (
            <View style={styles.shop}>
              <CartStoreItem
                store={row.shop}
                storeIndex={index}
                selectIdMap={selected}
                tagImage={market.shopTag}
                onRadioClick={cart.toggleLine}
                onStoreSelect={cart.toggleShop}
                onNumberChange={(quantity, line) => cart.setQuantity(line, quantity)}
                onGoToItemDetail={market.openItem}
                onGoToStoreDetail={market.openShop}
              />
            </View>
          )
        }
        header={shops.length ? null : <NoLines state={state} onRefresh={() => void cart.load()} />}
        empty={null}
        onRefresh={() => void (isMember && cart.load())}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        onEndReachedThreshold={0.2}
        contentContainerStyle={styles.content}
      />
      {shops.length ? (
        <Foot isLowest={isPage} style={styles.foot}>
          {siteConfigs.isDisabledPreviewOrderPrice ? <EstimateTip /> : null}
          {isEdit ? null : (
            <PriceNotes state={state} unpriced={errItems.length} onDetails={() => details.current?.open()} />
          )}
          <View style={styles.way}>
            <TickCircle
              hasText
              ticked={isAllTicked(state)}
              label={$t('cart.selectAll')}
              onPress={cart.toggleAll}
            />
            {isEdit ? (
              <DeleteButton cart={cart} onDeleted={() => setEdit(false)} />
            ) : (
              <>
                <Txt numberOfLines={1} style={styles.sum}>
                  {`${totalLabel} `}
                  <Total state={state} />
                </Txt>
                <NextStep state={state} onPress={() => endTyping() || cart.checkout()} />
              </>
            )}
          </View>
        </Foot>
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

interface HeadProps {
  state: CartState
  isPage: boolean
  market: Market
  isEdit: boolean
  onEdit: () => void
}

function Head({ state: { shops, count }, isPage, market, isEdit, onEdit }: HeadProps) {
  const Bar = isPage ? ScreenBar : Navbar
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
      // The marketplace's own pages can be read on phones only.
      bottomSlot={
        market.openOwnCart && Platform.OS !== 'web' ? (
          <Press onPress={market.openOwnCart} style={styles.ownCart}>
            <Picture source={loadImage(market.shopTag)} fit="contain" style={styles.icon} />
            <Txt style={styles.link}>{$t('taobao.importTaobaoCart')}</Txt>
          </Press>
        ) : null
      }
    />
  )
}

function NoLines({ state, onRefresh }: { state: CartState; onRefresh: () => void }) {
  if (state.isLoading) return <LoadNote loading />
  if (state.failure) return <LoadNote error={state.failure} onRetry={onRefresh} />
  return (
    <Empty iconType="cart" tipText="" padding="20px 0px 0px">
      <Txt style={styles.emptyText}>{$t('cart.emptyCart')}</Txt>
      <Press onPress={onRefresh} style={styles.refresh}>
        <Txt style={styles.link}>{$t('actions.refresh')}</Txt>
      </Press>
    </Empty>
  )
}

const EstimateTip = () => (
  <View style={styles.note}>
    <Picture source={loadImage('info')} fit="contain" style={styles.info} />
    <Txt style={styles.faint}>
      {`${$t('text.estimatedPurchaseTotal')} (${$t('common.actualOrderBasis')})`}
    </Txt>
  </View>
)

function Total({ state }: { state: CartState }) {
  const { money } = useFen()
  const price = knownPrice(state)
  return <Txt style={styles.total}>{price ? money(totalOf(price)) : '-'}</Txt>
}

interface PriceNotesProps {
  state: CartState
  /** Ticked lines without a price. */
  unpriced: number
  onDetails: () => void
}

function PriceNotes({ state, unpriced, onDetails }: PriceNotesProps) {
  const { money } = useFen()
  const price = knownPrice(state)
  const commission = price && commissionOf(price)
  return (
    <View style={styles.notes}>
      {commission ? (
        <Txt style={styles.faint}>
          {`${$t('text.commissionLabelInclude')} ${money(commission.fee)} (${formatDecimalToNumber(commission.rate).toFixed(2)}%)`}
        </Txt>
      ) : null}
      {unpriced ? (
        <Press small onPress={onDetails} style={styles.note}>
          <Picture source={loadImage('info')} tint={colors.danger} fit="contain" style={styles.info} />
          <Txt style={styles.error}>{$t('cart.priceCalculationError', { count: unpriced })}</Txt>
        </Press>
      ) : null}
      <Press small onPress={onDetails} style={[styles.note, styles.details]}>
        <Txt style={styles.faint}>{`${$t('cart.excludeInternationalShipping')}｜${$t('cart.details')}`}</Txt>
        <Picture source={loadImage('arrowUp')} tint={colors.textFaint} fit="contain" style={styles.info} />
      </Press>
    </View>
  )
}

function NextStep({ state, onPress }: { state: CartState; onPress: () => void }) {
  const ticked = Object.keys(state.selected).length
  return (
    <MainButton
      text={`${$t('actions.nextStep')}${ticked ? `(${ticked})` : ''}`}
      busy={state.pricing === 'running' || state.isChanging}
      busyText=""
      onPress={onPress}
      style={styles.button}
    />
  )
}

function DeleteButton({ cart, onDeleted }: { cart: Cart; onDeleted: () => void }) {
  const [busy, run] = useBusy()
  const remove = async () => {
    if (await cart.removeSelected()) onDeleted()
  }
  const ask = () =>
    showAlert($t('common.tip'), $t('cart.confirmDelete'), [
      { text: $t('cart.thinkAgain'), style: 'cancel' },
      { text: $t('cart.delete'), style: 'destructive', onPress: () => void run(remove) },
    ])
  return (
    <MainButton text={$t('cart.delete')} busy={busy} onPress={ask} style={[styles.button, styles.delete]} />
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { paddingTop: space.s },
  shop: { paddingHorizontal: space.s, paddingBottom: space.s },
  ownCart: {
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
  foot: { flexDirection: 'column', alignItems: 'stretch', gap: space.s },
  way: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  sum: { ...type.body, flex: 1, textAlign: 'right' },
  total: { ...type.title, color: colors.price },
  faint: { ...type.caption, color: colors.textFaint },
  error: { ...type.caption, color: colors.danger },
  notes: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, rowGap: space.xs },
  details: { marginLeft: 'auto' },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs, maxWidth: '100%' },
  info: { width: tpx(12), height: tpx(12) },
  button: { minWidth: tpx(112), paddingHorizontal: space.l },
  delete: { marginLeft: 'auto' },
})
