import { StyleSheet } from 'react-native'

import { amountOr, formatKg } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { LiveRegion } from '@/components/LiveRegion'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { payFirst } from '@/pages/parcels/shippingOrder'

import { isCanNextStep } from '../form/controller'
import type { FormState } from '../types'

interface FormFooterProps {
  state: FormState
  onNext: () => void
  /** Called by the retry button, which is shown after a loading error. */
  onRetry: () => void
}

/** Sticky footer with the price and the button to continue. */
export function FormFooter({ state, onNext, onRetry }: FormFooterProps) {
  const { formData, quotation, parcels, shop, missing, isRealNameVerified } = state
  const isPrepaid = formData.orderProcessed === payFirst
  const currency = shop.defaultCurrencySymbol
  const isLoading = state.isLoading || (isPrepaid && !currency && !missing.includes('shop'))
  const isReady = isCanNextStep(state)
  const canSubmit = isReady && !isLoading
  // Whether anything except the photos failed to load. Optional data counts, too: a coupon may change the price, for
  // example.
  const hasLoadingError = Boolean(state.failedRun || missing.some((name) => name !== 'photos'))
  const buttonText = isLoading ? 'loading' : isPrepaid ? 'pay' : 'nextStep'
  return (
    <StickyFooter>
      <LiveRegion style={styles.sums}>
        {Number(quotation.feeWeight) ? (
          <Txt style={[type.caption, isLoading && styles.outdated]}>
            {$t('consolidationStep1.totalInfo', {
              count: parcels.length,
              weight: formatKg(quotation.feeWeight, ''),
            })}
          </Txt>
        ) : null}
        {isPrepaid ? (
          <Txt style={type.body}>
            {`${$t('consolidationStep1.total')} `}
            {/* Hides the last price while a new quote is loading. */}
            <Txt style={styles.price}>{isLoading ? '…' : amountOr(currency && quotation.price, '-')}</Txt>
            {` ${currency ?? ''}`}
          </Txt>
        ) : (
          <Txt style={type.caption}>{$t('consolidationStep1.waitPackaging')}</Txt>
        )}
        {!parcels.length ? (
          <Txt style={styles.error}>{$t('consolidationStep1.addPackage')}</Txt>
        ) : hasLoadingError && !isLoading ? (
          <Press small onPress={onRetry} style={styles.retryButton}>
            <Txt style={styles.error}>{$t('feedback.loadFailed')}</Txt>
            <Txt style={styles.retry}>{$t('actions.retry')}</Txt>
          </Press>
        ) : null}
        {/* Shows no error while the real-name check is loading, or if it failed to load. */}
        {quotation.price && !isRealNameVerified && !isLoading && state.failedRun !== 'address' ? (
          <Txt style={styles.error}>{$t('consolidationStep1.realNameAuthFailed')}</Txt>
        ) : null}
      </LiveRegion>
      <Press
        // `disabled` would dim the button, whose text shows the state of the form.
        aria-disabled={!canSubmit}
        aria-busy={isLoading}
        still={!canSubmit}
        onPress={canSubmit ? onNext : undefined}
        style={[styles.button, isReady && styles.ready]}
      >
        <Txt style={styles.buttonText}>{$t(`consolidationStep1.${buttonText}`)}</Txt>
      </Press>
    </StickyFooter>
  )
}

const styles = StyleSheet.create({
  sums: { flex: 1 },
  outdated: { opacity: 0.4 },
  price: { ...type.title, color: colors.price },
  retryButton: { flexDirection: 'row', gap: space.s },
  retry: { ...type.caption, fontWeight: '600', color: colors.accent },
  error: { ...type.caption, color: colors.danger },
  button: {
    minWidth: tpx(112),
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: '#ccc',
  },
  ready: { backgroundColor: colors.accent },
  buttonText: { ...type.button, color: colors.onAccent },
})
