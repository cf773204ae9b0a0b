/*
 * Lets the user check an order before paying: warehouse, goods by shop, remark, prices and the
 * agreement to the rules. A checkout object, created once for the screen, holds the order state;
 * the screen subscribes to it and sends changes of warehouse, quantity and lines back to it. Only
 * the remark and the agreement live in the component, and they are handed over when the submit
 * button is pressed. The goods are drawn from a deferred copy of the state, while prices, totals
 * and the button read the current one, so the two can differ for a moment.
 */
import { useDeferredValue, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { formatDecimalToNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { StickyFooter } from '@/components/StickyFooter'
import { dismissKeyboard } from '@/components/form/dismissKeyboard'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Checkbox } from '@/components/Checkbox'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useIgnoreEarlyTaps } from '@/components/useIgnoreEarlyTaps'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useTranslations } from '@/components/useTranslations'
import { translatedAddress, withMemberCode } from '@/components/warehouse/memberCode'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { noMemberCode } from '@/pages/goods/address'
import { chineseTexts, groupByShop } from '@/pages/goods/lines'
import { taobao, type Market } from '@/pages/goods/market'
import { commissionOf, isPriced, totalOf } from '@/pages/goods/preview'
import { useCartCount } from '@/pages/goods/useCartCount'
import { useFen } from '@/pages/goods/useFen'
import { useReplaceScreen } from '@/pages/payment/useReplaceScreen'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { createCheckout, type Checkout, type CheckoutState } from './checkout'
import { ConfirmShop } from './ConfirmShop'
import { TbGlobalPayPanel } from './TbGlobalPayPanel'

/**
 * The market is optional and falls back to taobao, so the screen can be opened without naming one.
 * It supplies the texts, icon and routes.
 */
type Props = ScreenProps<'ConfirmationTbGlobalOrder'> & { market?: Market }
/**
 * Translation keys, which have to go through $t before they are shown. The code checks some of
 * them first, such as remark, delivery, prices and includes, and leaves out that part of the
 * screen when a market has none.
 */
type Texts = Market['confirmation']['texts']

/**
 * Limits the goods in the first render only. With 300 lines, the first pass draws 20 and a
 * deferred one draws all 300; later changes are deferred too, but with the full list.
 */
const initialLineCount = 20

/** The order confirmation. Shows the price with delivery to a warehouse; one press creates the orders and pays them. */
export default function ConfirmOrder({ route, market = taobao }: Props) {
  const leave = useReplaceScreen()
  const isScreenActive = useScreenActiveCheck()
  // The initializer runs once for a mounted screen, so the checkout keeps its state across
  // renders, and later changes of market or route params don't reach it. isMallShoppingCart counts
  // as 1 when the param is missing, and Number turns a value such as '0' into 0.
  const [checkout] = useState(() => {
    const { isMallShoppingCart = 1, picked } = route.params ?? {}
    return createCheckout({
      market,
      leave,
      isScreenActive,
      picked,
      isMallShoppingCart: Number(isMallShoppingCart),
    })
  })
  // subscribe and get are passed without their object, so they can't rely on `this`. get has to
  // return the same object until something changes, because React compares snapshots by identity
  // and would otherwise keep rendering.
  const state = useSyncExternalStore(checkout.subscribe, checkout.get)
  const cart = useCartCount(market)
  // The popup is opened through this handle and not through state. The choice comes back through
  // checkout.selectWarehouse, and the popup then marks the code found in state.warehouse.
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const [remark, setRemark] = useState('')
  // Starts as agreed, so the button is enabled until the user unticks the box. The value is also
  // passed to checkout.checkout along with the remark.
  const [agreed, setAgreed] = useState(true)
  // The arrow function returns the result of open, so a function returned by it is run by React as
  // the cleanup when the screen unmounts.
  useEffect(() => checkout.open(), [checkout])
  // The order is refreshed both when the screen regains focus and when the app returns to the
  // foreground. The cart count is refreshed only on focus.
  useOnRefocus(checkout.refreshOnReturn)
  useOnRefocus(cart.refresh)
  useOnForeground(checkout.refreshOnReturn)
  useIgnoreEarlyTaps()

  // Renders the first lines at once and the rest later: the price and the button shouldn't wait for hundreds of lines.
  const renderedState = useDeferredValue(state, { ...state, lines: state.lines.slice(0, initialLineCount) })
  // Collects the texts of all lines, not just of the first 20, so the rows drawn later are covered
  // as well. The resulting function is deferred, so new translations redraw the goods without
  // holding up typing or presses.
  const translate = useDeferredValue(useTranslations(state.lines.flatMap(chineseTexts), 0))
  const { texts } = market.confirmation
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('actions.confirmOrder')}
        rightSlot={
          <CartIcon count={cart.count} onPress={() => navigationService.navigate(market.cartRoute)} />
        }
      />
      <FormScroll busy={state.isPaying} contentContainerStyle={styles.content}>
        <Warehouse warehouse={state.warehouse} texts={texts} onPress={() => warehouses.current?.open()} />
        {state.lines.length ? null : <LoadStatus text={$t(texts.empty)} />}
        <Shops state={renderedState} checkout={checkout} market={market} translate={translate} />
        <Card>
          {state.lines.length ? <Prices state={state} texts={texts} /> : null}
          {texts.remark ? <Txt style={styles.heading}>{$t(texts.remark)}</Txt> : null}
          <TxtInput
            multiline
            value={remark}
            onChangeText={setRemark}
            aria-label={$t(texts.remark ?? 'text.buyerRemark')}
            placeholder={$t(texts.remarkHint, { text: $t('text.buyerRemark') })}
            style={styles.remark}
          />
        </Card>
        <TbGlobalPayPanel />
      </FormScroll>
      <StickyFooter style={styles.foot}>
        <Press
          role="checkbox"
          aria-checked={agreed}
          label={`${$t('messages.IReadAndAgree')} ${$t('messages.mustKnowRules')}`}
          onPress={() => setAgreed(!agreed)}
          style={styles.rules}
        >
          <Checkbox isSelected={agreed} size={16} />
          <Txt style={styles.faint}>
            {$t('messages.IReadAndAgree')}
            <Txt style={styles.link}>{`《${$t('messages.mustKnowRules')}》`}</Txt>
          </Txt>
        </Press>
        <View style={styles.actions}>
          <Totals state={state} />
          <CheckoutButton
            texts={texts}
            state={state}
            agreed={agreed}
            onPress={() => dismissKeyboard() || void checkout.checkout({ remark, agreed })}
          />
        </View>
      </StickyFooter>
      <WarehouseSelectPopup
        ref={warehouses}
        selectedWarehouseCode={state.warehouse?.warehouseCode}
        onSelect={checkout.selectWarehouse}
      />
    </View>
  )
}

interface ShopsProps {
  /**
   * The deferred state. It can lag behind the one shown in the footer, and in the first render it
   * holds only the first lines.
   */
  state: CheckoutState
  checkout: Checkout
  market: Market
  translate: (text?: string) => string
}

/**
 * canRemove counts the lines of the whole order and not those of one shop. Two shops with one line
 * each can both lose it, but after one removal the line that is left has no delete button. The key
 * contains id and name, so groups that share one of the two still get different keys.
 */
const Shops = ({ state, checkout, market, translate }: ShopsProps) =>
  groupByShop(state.lines).map((shop) => (
    <ConfirmShop
      key={`${shop.id}-${shop.name}`}
      shop={shop}
      state={state}
      checkout={checkout}
      canRemove={state.lines.length > 1}
      market={market}
      translate={translate}
    />
  ))

/**
 * A count of 0 hides the badge and is also left out of the label, so a screen reader hears just
 * the name of the cart.
 */
const CartIcon = ({ count, onPress }: { count: number; onPress: () => void }) => (
  <Press small label={`${$t('goods.cart')} ${count || ''}`} onPress={onPress}>
    <Picture source={loadImage('tbCart')} tint={colors.text} fit="contain" style={styles.cart} />
    {count ? (
      <View style={styles.badge}>
        <Txt style={styles.badgeText}>{count}</Txt>
      </View>
    ) : null}
  </Press>
)

interface WarehouseProps {
  warehouse: CheckoutState['warehouse']
  texts: Texts
  onPress: () => void
}

/**
 * Shows the chosen warehouse, or a prompt to choose one. The presence of warehouseName decides
 * between the two, for the main text as well as for the contact line.
 */
function Warehouse({ warehouse, texts, onPress }: WarehouseProps) {
  // The empty object allows for a state without a warehouse: every field is then undefined.
  const { warehouseName, address, orgAddress, contactName, contactMobile } = warehouse ?? {}
  // Without a contact name, the market's own receiver text is used if it has one. Otherwise the
  // value is empty and drops out of the contact line below.
  const receiver = contactName || (texts.receiver && $t(texts.receiver))
  // Filtering out empty parts avoids double spaces: the name "A", no receiver and the number "123"
  // give "A 123".
  const contact = [getTransfersTextByKey(warehouseName), receiver, contactMobile].filter(Boolean).join(' ')
  // An empty member code is replaced too, not only a missing one, so address and contact are
  // always built with some code.
  const memberCode = useAppSelector(({ user }) => user.memberCode) || noMemberCode
  return (
    <Press onPress={onPress}>
      <Card style={styles.warehouse}>
        <Picture source={loadImage('warehouseFilled')} fit="contain" style={styles.icon} />
        <View style={styles.place}>
          {texts.delivery ? <Txt style={styles.faint}>{$t(texts.delivery)}</Txt> : null}
          <Txt style={type.strong}>
            {warehouseName
              ? withMemberCode(translatedAddress(address, orgAddress), memberCode)
              : $t(texts.noWarehouse)}
          </Txt>
          {warehouseName ? (
            <Txt numberOfLines={1} style={styles.faint}>
              {withMemberCode(contact, memberCode)}
            </Txt>
          ) : null}
        </View>
        <Chevron size={12} />
      </Card>
    </Press>
  )
}

interface PricesProps {
  state: CheckoutState
  texts: Texts
}

/** Whether the price is unknown. The screen then shows "-", since 0 would mean that the goods are free. */
const isUnpriced = ({ lines, preview, isCalculating }: CheckoutState) =>
  isCalculating || (lines.length > 0 && !isPriced(preview))

/** Shows the commission, and also the total if the marketplace has a heading for prices. */
function Prices({ state, texts }: PricesProps) {
  const { money } = useFen()
  const { preview } = state
  // Without a commission the whole row is left out. With one, the fee turns into "-" while prices
  // are unknown, but the rate stays visible: a rate that converts to 5 reads "(5.00%)".
  const commission = commissionOf(preview)
  return (
    <>
      {texts.prices ? <Txt style={styles.heading}>{$t(texts.prices)}</Txt> : null}
      {commission ? (
        <LabelRow label={$t('text.commissionLabel')}>
          {`${isUnpriced(state) ? '-' : money(commission.fee)} (${formatDecimalToNumber(commission.rate).toFixed(2)}%)`}
        </LabelRow>
      ) : null}
      {texts.prices ? (
        <LabelRow strong label={$t(texts.total)}>
          {isUnpriced(state) ? '-' : money(totalOf(preview))}
        </LabelRow>
      ) : null}
      {texts.includes ? <Txt style={styles.includes}>{$t(texts.includes)}</Txt> : null}
    </>
  )
}

/**
 * The summary beside the submit button. Unlike Prices, it shows the total for every market, and it
 * uses the same isUnpriced rule, so both places switch to "-" together.
 */
function Totals({ state }: Pick<PricesProps, 'state'>) {
  const { money } = useFen()
  const { lines, preview } = state
  // Number keeps this a sum even if a quantity is a string: "2" and 3 give 5, where plain + would
  // build "023".
  const totalQuantity = lines.reduce((sum, { quantity }) => sum + Number(quantity), 0)
  const explain = () =>
    showAlert($t('common.alert.prompt'), $t('messages.unHaveInternationalShippingFeeInfoTip'), [
      { text: $t('actions.sure') },
    ])
  return (
    <View style={styles.totals}>
      <Txt style={styles.faint}>
        {$t('common.unit.totalItemsAndQuantity', { totalItems: lines.length, totalQuantity })}
      </Txt>
      <Txt numberOfLines={1} style={type.body}>
        {`${$t('text.total')}: `}
        <Txt style={styles.total}>{isUnpriced(state) ? '-' : money(totalOf(preview))}</Txt>
      </Txt>
      <Press small onPress={explain} style={styles.note}>
        <Txt style={[styles.faint, styles.shrinking]}>{$t('messages.unHaveInternationalShippingFee')}</Txt>
        <Picture source={loadImage('info')} fit="contain" style={styles.info} />
      </Press>
    </View>
  )
}

interface CheckoutButtonProps {
  texts: Texts
  state: CheckoutState
  agreed: boolean
  /**
   * ConfirmOrder first calls dismissKeyboard here. If that returns true, the press ends there and
   * checkout doesn't start, so a further press is needed.
   */
  onPress: () => void
}

/**
 * The button is busy both while prices are calculated and while payment runs, but only calculating
 * has a text of its own.
 */
function CheckoutButton({ texts, state, agreed, onPress }: CheckoutButtonProps) {
  const { lines, isCalculating, isPaying } = state
  // Counts lines, not pieces: two lines with a quantity of 3 each show "(2)". An empty order shows
  // no brackets at all.
  const count = lines.length ? `(${lines.length})` : ''
  return (
    <PrimaryButton
      text={`${$t(texts.submit)}${count}`}
      busy={isCalculating || isPaying}
      busyText={isCalculating ? $t(texts.calculating) : undefined}
      disabled={!agreed}
      onPress={onPress}
      style={styles.button}
    />
  )
}

/**
 * foot stacks the agreement above the row with totals and button. badge is positioned absolutely
 * with negative offsets, so it overlaps the corner of the cart icon without taking up space in the
 * header.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  cart: { width: tpx(24), height: tpx(24) },
  badge: {
    position: 'absolute',
    top: -tpx(6),
    right: -tpx(8),
    minWidth: tpx(16),
    alignItems: 'center',
    paddingHorizontal: tpx(4),
    borderRadius: radius.pill,
    backgroundColor: colors.danger,
  },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(16), color: colors.onAccent },
  warehouse: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  icon: { width: tpx(22), height: tpx(22) },
  place: { flex: 1, gap: space.xs },
  faint: { ...type.caption, color: colors.textFaint },
  shrinking: { flexShrink: 1 },
  heading: { ...type.strong, paddingTop: space.s },
  includes: { ...type.caption, color: colors.textFaint, textAlign: 'right' },
  link: { ...type.caption, color: colors.accent },
  remark: { ...type.body, minHeight: tpx(56), paddingVertical: space.s, textAlignVertical: 'top' },
  foot: { flexDirection: 'column', alignItems: 'stretch', gap: space.s },
  rules: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  totals: { flex: 1 },
  total: { ...type.title, color: colors.price },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  info: { width: tpx(12), height: tpx(12) },
  button: { minWidth: tpx(128), paddingHorizontal: space.l },
})
