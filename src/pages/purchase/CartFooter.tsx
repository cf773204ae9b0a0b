/*
 * Renders the bar below the cart, which either orders or deletes the selected lines. It keeps no
 * cart data itself: prices and the selection are read from `state`, and changes go through the
 * methods of `cart`. In edit mode the price notes and the total give way to the delete button. The
 * layout also adapts to the window height, from one sticky block to separate parts.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { formatDecimalToNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { dismissKeyboard } from '@/components/form/dismissKeyboard'
import { stickyFooter } from '@/components/overlays/scrollsAsWhole'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useViewport } from '@/components/useViewport'
import { loadImage } from '@/config/images'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { commissionOf, totalOf } from '@/pages/goods/preview'
import { useFen } from '@/pages/goods/useFen'
import { showAlert } from '@/utils/messages'

import { isAllTicked, knownPrice, type Cart, type CartState } from './cart'
import { TickCircle } from './CartStoreItem'

/**
 * `unpriced` and `onDetails` are not used by the footer itself. They are collected as `notes` and
 * handed on to `PriceNotes`.
 */
interface CartFooterProps {
  cart: Cart
  state: CartState
  /** Whether there is no tab bar below the footer. */
  isLowest: boolean
  /** Edit mode: the selected lines can be deleted instead of ordered. */
  isEdit: boolean
  /**
   * Called after the lines have been removed, not when the member cancels or the removal reports
   * failure.
   */
  onDeleted: () => void
  totalLabel: string
  /** Number of selected lines without a price. */
  unpriced: number
  onDetails: () => void
}

/** Total of the selected lines, with the button that orders or deletes them. */
export function CartFooter({
  cart,
  state,
  isLowest,
  isEdit,
  onDeleted,
  totalLabel,
  ...notes
}: CartFooterProps) {
  // There are three layouts. A normal window uses the plain footer, a low one makes the whole
  // footer sticky, and one below `tpx(260)` splits it so that just the row of buttons sticks.
  const { isLow, height } = useViewport()
  // Web: a very low window has no space for the whole footer. Only the buttons stay visible, the notes scroll.
  const isVeryLow = isLow && height < tpx(260)
  // `false` unless the window is very low; React Native ignores `false` in a style array. Once
  // split, the footer has no box of its own, so each part needs its own padding and background.
  const partStyle = isVeryLow && styles.part
  // The next step first tries to dismiss the keyboard. `cart.checkout` runs if `dismissKeyboard`
  // returns a falsy value; otherwise this press does not order.
  return (
    <StickyFooter
      isLowest={isLowest}
      style={[styles.foot, isLow && (isVeryLow ? styles.split : stickyFooter)]}
    >
      {siteConfigs.isDisabledPreviewOrderPrice ? <EstimateTip style={partStyle} /> : null}
      {isEdit ? null : <PriceNotes state={state} style={partStyle} {...notes} />}
      <View style={[styles.actions, partStyle, isVeryLow && stickyFooter]}>
        <TickCircle
          hasText
          ticked={isAllTicked(state)}
          label={$t('cart.selectAll')}
          onPress={cart.toggleAll}
        />
        {isEdit ? (
          <DeleteButton cart={cart} onDeleted={onDeleted} />
        ) : (
          <>
            <Txt style={styles.sum}>
              {`${totalLabel} `}
              <Total state={state} />
            </Txt>
            <NextStep state={state} onPress={() => dismissKeyboard() || cart.checkout()} />
          </>
        )}
      </View>
    </StickyFooter>
  )
}

const EstimateTip = ({ style }: { style: StyleProp<ViewStyle> }) => (
  <View style={[styles.note, style]}>
    <Picture source={loadImage('info')} fit="contain" style={styles.info} />
    <Txt style={styles.faint}>
      {`${$t('text.estimatedPurchaseTotal')} (${$t('common.actualOrderBasis')})`}
    </Txt>
  </View>
)

function Total({ state }: { state: CartState }) {
  const { money } = useFen()
  // While the price is unknown a dash appears instead of an amount, so that it can't be mistaken
  // for a total of 0.
  const price = knownPrice(state)
  return <Txt style={styles.total}>{price ? money(totalOf(price)) : '-'}</Txt>
}

function PriceNotes({
  state,
  unpriced,
  onDetails,
  style,
}: Pick<CartFooterProps, 'state' | 'unpriced' | 'onDetails'> & { style: StyleProp<ViewStyle> }) {
  const { money } = useFen()
  const price = knownPrice(state)
  // Stays `undefined` without a price, which hides the commission note. A rate that converts to 5
  // is shown as "(5.00%)".
  const commission = price && commissionOf(price)
  return (
    <View style={[styles.notes, style]}>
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
  // Counts selected lines, not pieces: three lines with a quantity of 4 each give "(3)". With
  // nothing selected the brackets are left out.
  const ticked = Object.keys(state.selected).length
  // The button is busy while prices are being calculated or the cart is changing, because the
  // total next to it may not match the selection until then.
  return (
    <PrimaryButton
      text={`${$t('actions.nextStep')}${ticked ? `(${ticked})` : ''}`}
      busy={state.pricing === 'running' || state.isChanging}
      busyText=""
      onPress={onPress}
      style={styles.button}
    />
  )
}

/**
 * Deletes the selected lines after a confirmation. Pressing the button merely opens the alert; the
 * removal starts from the alert's destructive choice.
 */
function DeleteButton({ cart, onDeleted }: { cart: Cart; onDeleted: () => void }) {
  const [busy, run] = useBusy()
  const remove = async () => {
    // Edit mode must stay open after a failed removal, so the callback depends on the result.
    if (await cart.removeSelected()) onDeleted()
  }
  // `run` wraps the removal and not the alert, so the button isn't busy while the member is still
  // deciding.
  const confirmRemoval = () =>
    showAlert($t('common.tip'), $t('cart.confirmDelete'), [
      { text: $t('cart.thinkAgain'), style: 'cancel' },
      { text: $t('cart.delete'), style: 'destructive', onPress: () => void run(remove) },
    ])
  return (
    <PrimaryButton
      text={$t('cart.delete')}
      busy={busy}
      onPress={confirmRemoval}
      style={[styles.button, styles.delete]}
    />
  )
}

/**
 * `part` repeats the look of a footer for the split layout, and `marginLeft: 'auto'` pushes the
 * details link and the delete button to the far end of their rows.
 */
const styles = StyleSheet.create({
  foot: { flexDirection: 'column', alignItems: 'stretch', gap: space.s },
  // Makes the notes and the buttons children of the screen's layout, so that only the buttons are sticky.
  split: { display: 'contents' },
  part: {
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.surface,
    ...shadow.up,
  },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.m },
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
