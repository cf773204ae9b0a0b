/*
 * Renders one selectable payment method with its service fee, exchange rate and, for the wallet,
 * the balance. The row holds no selection of its own: it reports presses through `onSelect` and is
 * drawn from `selected`. `MethodFrame` is separate so that other content can have the same
 * selectable frame. Rates and balance also come from the parent, and the currency hook supplies
 * just the symbol of the balance and the code after a fixed fee.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { multiplication, removeTrailingZeros, type Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

import type { PayMethod } from './payMethods'
import type { ShopRateMap } from './useCurrencyRatePayMode'

export interface MethodRowProps {
  method: PayMethod
  /**
   * `MethodList` sets this by comparing object identity, so an equal copy of a method wouldn't
   * appear selected.
   */
  selected: boolean
  onSelect: () => void
  /**
   * Looked up by source and target code joined with a hyphen, such as 'USD-CNY'.
   */
  rates: ShopRateMap
  /** Source currency of the exchange rate. The target is the currency of the payment method. */
  rateFrom: string
  /** Whether to hide an unknown exchange rate. */
  hidesUnknownRate?: boolean
  /** The member's balance. `undefined` until it has loaded. */
  balance?: Amount
  /** Set if the balance failed to load. */
  onRetryBalance?: () => void
  /**
   * Used by the wallet row alone, and only while `onRetryBalance` isn't set, since both share one
   * button.
   */
  onRecharge?: () => void
}

type MethodFrameProps = Pick<MethodRowProps, 'selected' | 'onSelect'> & { children: ReactNode }

/** Makes the whole row of a payment method selectable. */
export const MethodFrame = ({ selected, onSelect, children }: MethodFrameProps) => (
  <Press frame onPress={onSelect} style={[styles.row, selected && styles.selected]}>
    {children}
  </Press>
)

/** A payment method with its fees. */
export function MethodRow({
  method,
  selected,
  onSelect,
  rates,
  rateFrom,
  hidesUnknownRate,
  balance,
  onRetryBalance,
  onRecharge,
}: MethodRowProps) {
  const { nowCurrencySymbol, nowCurrencyCode } = useCurrency()
  const { serviceChargeType, serviceChargeConfig, payCurrencyCode } = method
  // Any type other than 'fix' is treated as a rate: 0.03 is shown as 3%, whereas a fixed 2 is
  // shown as 2 with the currency code. The fee line is left out if the type is empty or the amount
  // is 0 or not a number.
  const isFixed = serviceChargeType === 'fix'
  // Stays undefined while the rates lack this pair.
  const rate = rates[`${rateFrom}-${payCurrencyCode}`]?.exchangeRate
  // From USD to CNY without a known rate, the line shows its label alone, or nothing if
  // `hidesUnknownRate` is set. Methods in the source currency have no rate line. The result may be
  // an empty string instead of false, so the JSX uses a ternary: with `&&`, React Native would get
  // a bare string outside a text element.
  const hasRateLine = payCurrencyCode && payCurrencyCode !== rateFrom && (Number(rate) || !hidesUnknownRate)
  // The radio role belongs to the inner area, not the frame, which keeps the wallet's button from
  // being nested in a radio. The balance uses `??`, so 0 is shown as 0 and only a missing balance
  // as '--'.
  return (
    <MethodFrame selected={selected} onSelect={onSelect}>
      <Picture source={loadImage(method.imgKey || 'emptyCard')} fit="contain" style={styles.icon} />
      <Press still role="radio" aria-checked={selected} onPress={onSelect} style={styles.facts}>
        <Txt style={type.strong}>{getTransfersTextByKey(method.name)}</Txt>
        {serviceChargeType && Number(serviceChargeConfig) ? (
          <Fact label={$t(isFixed ? 'text.serviceFeeFix' : 'text.serviceFeeRate')}>
            {isFixed
              ? `${serviceChargeConfig}${nowCurrencyCode}`
              : `${multiplication(serviceChargeConfig, 100)}%`}
          </Fact>
        ) : null}
        {hasRateLine ? (
          <Fact label={`${rateFrom}->${payCurrencyCode} ${$t('common.exchangeRate')}:`}>
            {Number(rate) ? `1:${removeTrailingZeros(rate)}` : ''}
          </Fact>
        ) : null}
      </Press>
      {method.value === 'wallet' ? (
        <View style={styles.balance}>
          <Txt style={type.strong}>{`${nowCurrencySymbol ?? ''}${balance ?? '--'}`}</Txt>
          <Press small role={onRetryBalance ? 'button' : 'link'} onPress={onRetryBalance ?? onRecharge}>
            <Txt style={styles.recharge}>{$t(onRetryBalance ? 'actions.retry' : 'actions.recharge')}</Txt>
          </Press>
        </View>
      ) : null}
      <CheckCircle isSelected={selected} />
    </MethodFrame>
  )
}

/**
 * An empty string as `children` leaves just the label, which is how an unknown rate appears.
 */
const Fact = ({ label, children }: { label: string; children: string }) => (
  <View style={styles.fact}>
    <Txt style={styles.factText}>{label}</Txt>
    {children ? <Txt style={styles.factText}>{children}</Txt> : null}
  </View>
)

/**
 * `selected` changes only colours. The border is 1 wide in both states, so the row keeps its size
 * when it is selected. `minHeight` takes the larger value, so scaling can't push the row below
 * `touchTarget`.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: Math.max(touchTarget, tpx(56)),
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  icon: { width: tpx(23), height: tpx(23) },
  facts: { flex: 1 },
  fact: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  factText: { ...type.caption, color: colors.textSoft },
  balance: { alignItems: 'flex-end' },
  recharge: { ...type.caption, color: colors.accent },
})
