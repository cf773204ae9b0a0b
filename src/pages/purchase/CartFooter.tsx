import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { formatDecimalToNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { dismissKeyboard } from '@/components/form/dismissKeyboard'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { loadImage } from '@/config/images'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { commissionOf, totalOf } from '@/pages/goods/preview'
import { useFen } from '@/pages/goods/useFen'
import { showAlert } from '@/utils/messages'

import { isAllTicked, knownPrice, type Cart, type CartState } from './cart'
import { TickCircle } from './CartStoreItem'

interface CartFooterProps {
  cart: Cart
  state: CartState
  /** Whether there is no tab bar below the footer. */
  isLowest: boolean
  /** Edit mode: the selected lines can be deleted instead of ordered. */
  isEdit: boolean
  onDeleted: () => void
  totalLabel: string
  /** Number of selected lines without a price. */
  unpriced: number
  onDetails: () => void
  style?: StyleProp<ViewStyle>
}

/** Total of the selected lines, with the button that orders or deletes them. */
export const CartFooter = ({
  cart,
  state,
  isLowest,
  isEdit,
  onDeleted,
  totalLabel,
  style,
  ...notes
}: CartFooterProps) => (
  <StickyFooter isLowest={isLowest} style={[styles.foot, style]}>
    {siteConfigs.isDisabledPreviewOrderPrice ? <EstimateTip /> : null}
    {isEdit ? null : <PriceNotes state={state} {...notes} />}
    <View style={styles.actions}>
      <TickCircle hasText ticked={isAllTicked(state)} label={$t('cart.selectAll')} onPress={cart.toggleAll} />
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

function PriceNotes({
  state,
  unpriced,
  onDetails,
}: Pick<CartFooterProps, 'state' | 'unpriced' | 'onDetails'>) {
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
    <PrimaryButton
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

const styles = StyleSheet.create({
  foot: { flexDirection: 'column', alignItems: 'stretch', gap: space.s },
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
