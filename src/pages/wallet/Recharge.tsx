/*
 * Lets the member choose an amount and a payment method, and then starts a top-up. The amount
 * comes from a preset tile or the text field, and the methods come from `usePaymentAndBalance`,
 * filtered by whether the shop's recharge item has loaded. `submit` sends a bank transfer to its
 * own screen and hands other accepted methods to `topUps`, which reports a payment back so that
 * the balance is refreshed. `useBusy` spans the whole submission, and the form and the button both
 * show that state.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useShopSettings } from '@/store/hooks'
import { MethodList } from '@/pages/payment/MethodList'
import { isAtProvider, payTypeOf, payTypes } from '@/pages/payment/payMethods'
import { useCurrencyRatePayMode } from '@/pages/payment/useCurrencyRatePayMode'
import { usePaymentAndBalance } from '@/pages/payment/usePaymentAndBalance'
import { useCurrency, useCurrencyRate } from '@/utils/currency'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { createTopUps, loadRechargeItem, rechargeAmount } from './topUp'

/**
 * In units of the shop's currency. The first one is selected when the screen opens.
 */
const presets = [500, 1000, 2000, 3000, 4000, 5000]

/** Tops up the balance. */
export default function Recharge() {
  // The tile and the text are separate states: typing doesn't clear the tile, and pressing a tile
  // doesn't clear the text. `rechargeAmount` decides between them.
  const [preset, setPreset] = useState(presets[0])
  const [typed, setTyped] = useState('')
  const item = useLoad(loadRechargeItem)
  const navigation = useNavigation()
  const [busy, run] = useBusy()
  // The initializer runs once, so the same object serves the screen for as long as it is mounted.
  // A new one per render would also run the effect that opens it again each time.
  const [topUps] = useState(createTopUps)
  // Leaves out the balance as a payment method, since it can't top up itself.
  const offer = usePaymentAndBalance(({ value }) => value !== 'wallet')
  const { balance, selectPayment, setSelectPayment, refresh } = offer
  const { shopRateDataMap, getShopRate } = useCurrencyRatePayMode()
  const { nowCurrencyCode, nowCurrencySymbol } = useCurrency()
  const isSymbolHidden = Boolean(useShopSettings()?.isHiddenCurrencySymbol)
  // Empty if the shop hides the symbol or none is known. The tiles test `isSymbolHidden` itself
  // for the converted amount, so an unknown symbol alone doesn't remove it there.
  const symbol = isSymbolHidden ? '' : (nowCurrencySymbol ?? '')
  // All payment methods except the bank transfer need the shop's recharge item.
  const methods = item.loading
    ? []
    : offer.paymentMethods.filter(({ value }) => item.data || value === 'offline')
  // Looks only among the methods on offer now. If the selected method has dropped out, for example
  // because the recharge item failed to load, nothing counts as selected and `submit` asks for a
  // choice.
  const selectedMethod = methods.find((method) => method.value === selectPayment)
  // An error of the payment methods goes first. The failed item is reported only without one, and
  // then with its own retry.
  const problem =
    offer.loadingError ?? (item.failed ? { error: item.error, onRetry: () => void item.reload() } : undefined)

  // Passes the function `isFocused` and not its result, so that focus can be checked later, when
  // it may have changed. What `open` returns becomes the cleanup of the effect.
  useEffect(() => topUps.open(navigation.isFocused), [topUps, navigation])
  // As an effect event it isn't a dependency, so the rates are requested on mount only and not
  // after each render.
  const loadRates = useEffectEvent(() => void getShopRate())
  useEffect(() => loadRates(), [])

  const amount = rechargeAmount(typed, preset)
  // The checks go from the amount to the method. The bank transfer comes before the test of
  // `item.data`, because it has to work without the recharge item. The keyboard's submit key calls
  // this too, so the checks can't rely on the button being disabled.
  const submit = () =>
    run(async () => {
      if (!amount) {
        return showToast($t('common.formCheck.pleaseInput{field}', { field: $t('text.totalPrice') }))
      }
      // Stays undefined without a selected method, which ends in the request to select one.
      const payType = selectedMethod && payTypeOf(selectedMethod)
      if (payType === payTypes.offline) {
        // Text in the field takes precedence over the tile: "750" is passed on as it is, while an
        // empty field with the first tile gives "500".
        return navigationService.navigate('OfflineRecharge', { amount: typed || String(preset) })
      }
      if (!payType || !isAtProvider(payType) || !item.data) return showToast($t('common.pleaseSelect'))
      // Awaited, so that the screen stays busy until the top-up has settled. `onPaid` fetches the
      // balance shown above again.
      await topUps.topUp({ amount, payType, item: item.data, onPaid: () => void refresh() })
    })

  // If the recharge item fails but the bank transfer remains, `methods` isn't empty, so a separate
  // status below the list offers the retry. With no methods at all, the button is disabled.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('wallets.title')}
        rightText={$t('actions.viewDetail')}
        onRightClick={() => navigationService.navigate('BalanceRecord')}
        backgroundColor="transparent"
      />
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <View style={styles.balance}>
          {symbol ? (
            <Picture source={loadImage('rechargeBg')} fit="cover" style={StyleSheet.absoluteFill} />
          ) : null}
          <Txt style={type.body}>
            {$t('wallets.accountBalance')}
            {symbol ? `(${symbol})` : ''}
          </Txt>
          <View style={styles.figure}>
            <Txt style={styles.amount}>{balance ?? '--'}</Txt>
            {symbol && balance !== undefined ? <Converted amount={balance ?? 0} /> : null}
            {offer.retryFund ? (
              <Press small onPress={() => void offer.retryFund?.()}>
                <Txt style={styles.retry}>{$t('actions.retry')}</Txt>
              </Press>
            ) : null}
          </View>
        </View>

        <Txt role="heading" style={styles.section}>
          {$t('recharge.balanceRecharge')}
        </Txt>
        <View role="radiogroup" style={styles.tiles}>
          {presets.map((amount) => (
            <Press
              key={amount}
              role="radio"
              aria-checked={amount === preset}
              onPress={() => setPreset(amount)}
              style={[styles.tile, amount === preset && styles.selected]}
            >
              <Txt style={[type.subtitle, amount === preset && { color: colors.accent }]}>
                {symbol}
                {amount}
              </Txt>
              {isSymbolHidden ? null : <Converted amount={amount} />}
            </Press>
          ))}
        </View>
        <View style={styles.field}>
          <Txt style={type.subtitle}>{symbol || ' '}</Txt>
          <TxtInput
            label={$t('recharge.placeholder.customAmount')}
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={submit}
            keyboardType={Platform.OS === 'android' ? 'number-pad' : 'decimal-pad'}
            placeholder={$t('recharge.placeholder.customAmount')}
            placeholderTextColor={colors.placeholder}
            style={styles.input}
          />
        </View>

        <Txt role="heading" style={styles.section}>
          {$t('common.paymentMethod')}
        </Txt>
        <MethodList
          methods={methods}
          selected={selectedMethod}
          onSelect={setSelectPayment}
          loading={offer.loading || item.loading}
          loadingError={problem}
          rates={shopRateDataMap}
          rateFrom={nowCurrencyCode}
          hidesUnknownRate
        />
        {item.failed && methods.length ? <LoadStatus error={item.error} onRetry={item.reload} /> : null}

        <Txt style={styles.notice}>
          {$t('recharge.noticeTitle')}
          {`\n1、${$t('recharge.note1')}；\n2、${$t('recharge.note2')}。`}
        </Txt>
      </FormScroll>
      <StickyFooter>
        {/* Shows the amount to pay, since the tile stays selected when the member enters another amount. */}
        {amount ? (
          <Txt accessibilityLiveRegion="polite" style={styles.chosenAmount}>
            {symbol}
            {amount}
          </Txt>
        ) : null}
        <PrimaryButton
          text={$t('actions.confirmRecharge')}
          busy={busy}
          disabled={!methods.length}
          onPress={submit}
          style={styles.submit}
        />
      </StickyFooter>
    </View>
  )
}

/** Shows an amount in the display currency. */
function Converted({ amount }: { amount: number | string }) {
  // Renders nothing if the member already views the shop's currency or if no rate between the two
  // is known, so no wrong or repeated figure appears. Otherwise the amount is converted from the
  // shop's currency and followed by the code of the selected one.
  const { nowCurrencyCode } = useCurrency()
  const { selectedCurrencyCode, convertCurrencyAmount, hasCurrencyRate } = useCurrencyRate()
  if (selectedCurrencyCode === nowCurrencyCode || !hasCurrencyRate(nowCurrencyCode, selectedCurrencyCode))
    return null
  return (
    <Txt style={styles.converted}>
      ≈{convertCurrencyAmount(nowCurrencyCode, selectedCurrencyCode, amount)}({selectedCurrencyCode})
    </Txt>
  )
}

/**
 * Three tiles fit in a row: 3 × 30% leaves 10% for the two gaps, a fourth doesn't fit, and
 * `flexGrow` fills the rest. Each tile has a transparent border from the start, so that selecting
 * it changes the colour without moving the layout.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, paddingBottom: space.xxl },
  balance: {
    minHeight: tpx(120),
    padding: space.xl,
    justifyContent: 'center',
    borderRadius: radius.l,
    overflow: 'hidden',
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  figure: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  amount: { ...type.figure, fontSize: tpx(32), lineHeight: tpx(42) },
  converted: { ...type.caption, color: colors.textSoft },
  retry: { ...type.strong, color: colors.accent },
  section: { ...type.subtitle, marginTop: space.xl, marginBottom: space.m },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tile: {
    flexBasis: '30%',
    flexGrow: 1,
    minHeight: tpx(56),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    marginTop: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  input: { flex: 1, minWidth: 0, height: touchTarget + 4, ...type.subtitle },
  chosenAmount: { ...type.subtitle, color: colors.accent },
  submit: { flex: 1 },
  notice: { ...type.caption, color: colors.textSoft, marginTop: space.xl },
})
