/*
 * Lets the member enter an amount, see its value in gold and move on to the next step of a bank
 * transfer. `OfflinePay` owns the typed text, derives the amount and the converted figure from it,
 * and passes them to `Recharge`, which draws the inputs and sends changes back through `onType`.
 * The selected currency pair and the list of pairs belong to the parent, so a change of currency
 * goes out through `onCurrencyChange` and returns as a new prop. Without a pair, the state of the
 * rates takes the place of the form, while the account and the instructions stay visible.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseAmount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { Loaded } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { MallFundInfo, RateConfig } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { showTitledActionSheet } from '@/utils/pageActionSheet'

import { AmountField } from '../AmountField'
import { CollectionAccount } from './CollectionAccount'
import { FreshSheet } from './FreshSheet'
import { convertToGold, labelOf } from './rechargeRecord'
import { useConvertedAmount } from './useConvertedAmount'

/**
 * Strings rather than numbers, because a tap puts the preset into the text field as it stands and
 * the tiles are compared with that text.
 */
const presets = ['100', '300', '500', '1000', '2000', '3000']

interface OfflinePayProps {
  /** Loading state of the exchange rates. */
  rates: Loaded<unknown>
  /**
   * Undefined as long as no pair is selected. `OfflinePay` then shows neither the amount field nor
   * the tiles, and requests no conversion.
   */
  selectCurrency?: RateConfig
  selectCalculateList: RateConfig[]
  fundInfo?: MallFundInfo
  onCurrencyChange: (pair: RateConfig) => void
  /**
   * Receives the amount in the currency of the transfer first, then the converted figure as a
   * number.
   */
  onNextStep: (amount: number, converted: number) => void
  onSetBankCard: () => void
  onContactService: () => void
}

/** Asks for the amount of a bank transfer that buys gold, and shows the bank account to pay to. */
export function OfflinePayModal({ ref, ...props }: OfflinePayProps & { ref?: Ref<PopupHandle> }) {
  const sheet = useRef<PopupHandle>(null)
  // The handle reads `sheet.current` on each call, so the parent can keep it and does not depend
  // on the order in which the refs are set.
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  return (
    <FreshSheet ref={sheet} title={$t('goldRecharge.offlinePay')} height={tpx(700)}>
      <OfflinePay {...props} />
    </FreshSheet>
  )
}

function OfflinePay(props: OfflinePayProps) {
  const { rates, selectCurrency: pair, onNextStep, onContactService } = props
  // The raw text is kept instead of a number, so what the member types is not reformatted. It
  // lives here because the button in the footer needs it as well as the field in `Recharge`.
  const [typed, setTyped] = useState('')
  const amount = parseAmount(typed)
  // Compares with undefined instead of testing for truthiness, so an amount of 0 is still passed
  // to the hook. Without a pair or a readable amount the hook gets undefined.
  const converted = useConvertedAmount(
    pair && amount !== undefined
      ? { currentValue: amount, fromCurrencyCode: pair.fromCurrencyCode, currencyCode: pair.currencyCode }
      : undefined,
  )
  // An amount of 0 gets an alert. If the text gives no amount, or there is no numeric figure yet,
  // the tap has no effect and the sheet stays as it is. The fallback to NaN matters:
  // `Number(null)` is 0, which would pass the check and continue with 0 gold credited.
  const next = () => {
    if (amount === 0) return showAlert($t('common.tip'), $t('goldRecharge.enterOrSelectAmount'))
    const credited = Number(converted.figure ?? NaN)
    if (amount !== undefined && !Number.isNaN(credited)) onNextStep(amount, credited)
  }

  // `pair` is tested first, so a form that is already usable stays on screen while the rates load
  // again or fail to. If there is no pair and the rates are neither loading nor failed, this place
  // stays empty. The button is disabled for empty text only; other input is judged in `next`.
  return (
    <>
      <FormScroll contentContainerStyle={styles.content}>
        {pair ? (
          <Recharge {...props} pair={pair} typed={typed} onType={setTyped} converted={converted} />
        ) : rates.loading || rates.failed ? (
          <LoadStatus loading={rates.loading} error={rates.error} onRetry={rates.reload} />
        ) : null}
        <CollectionAccount />
        <View style={styles.part}>
          <Txt role="heading" style={type.subtitle}>
            {$t('goldRecharge.rechargeInstructions')}
          </Txt>
          <Txt style={styles.soft}>1. {$t('goldRecharge.instruction1')}</Txt>
          <Txt style={styles.soft}>
            2. {$t('goldRecharge.instruction2')}{' '}
            <Txt role="link" onPress={onContactService} style={styles.link}>
              {$t('actions.contactCustomerService')}
            </Txt>
          </Txt>
          <Txt style={styles.soft}>3. {$t('goldRecharge.instruction3')}</Txt>
        </View>
      </FormScroll>
      <View style={styles.foot}>
        <PrimaryButton text={$t('goldRecharge.nextStep')} disabled={typed === ''} onPress={next} />
      </View>
    </>
  )
}

/**
 * Narrows the optional `selectCurrency` to a required `pair`. That holds because `OfflinePay`
 * renders `Recharge` only when it has one.
 */
interface RechargeProps extends OfflinePayProps {
  pair: RateConfig
  typed: string
  onType: (text: string) => void
  converted: ReturnType<typeof useConvertedAmount>
}

/**
 * Keeps no state of its own. Typing and tapping a tile both call `onType`, so the field, the
 * marked tile and the converted figure follow from the same text. That figure comes from the hook
 * and reads '-' until there is one, whereas the tiles calculate theirs directly from the rate of
 * the pair.
 */
function Recharge({
  pair,
  selectCalculateList: pairs,
  fundInfo,
  typed,
  onType,
  converted,
  onCurrencyChange,
  onSetBankCard,
}: RechargeProps) {
  const symbol = pair.fromCurrencyChar ?? ''
  // With a single pair there is nothing to choose, so the label is not pressable and loses its
  // arrow.
  const hasChoice = pairs.length > 1
  // The labels are made from `pairs` in the same order, so the index reported by the action sheet
  // points at the matching pair. Filtering or sorting just one of the two would select the wrong
  // currency.
  const choose = () =>
    showTitledActionSheet($t('goldRecharge.currency'), pairs.map(labelOf), (index) =>
      onCurrencyChange(pairs[index]),
    )
  // Depends on the account number alone. If the institution name is missing, the brackets stay
  // empty but the number is still shown. The row opens `onSetBankCard` in both cases.
  const card = fundInfo?.userBankAccount
    ? `付款账户(${fundInfo.userBankingInstitutionName ?? ''})${fundInfo.userBankAccount}`
    : $t('goldRecharge.addRechargeAccount')

  return (
    <View style={styles.part}>
      <View style={styles.head}>
        <Txt role="heading" style={type.subtitle}>
          {$t('goldRecharge.recharge')}
        </Txt>
        <Txt style={styles.soft}>
          1{pair.fromCurrencyCode}={pair.rate}
          {pair.currencyCode}
        </Txt>
      </View>
      <Press disabled={!hasChoice} still onPress={choose} style={styles.pair}>
        <Txt style={type.body}>
          {labelOf(pair)}
          {hasChoice ? ' ▼' : ''}
        </Txt>
      </Press>
      <AmountField
        symbol={symbol}
        value={typed}
        onChangeText={onType}
        placeholder={$t('goldRecharge.enterOrSelectAmount')}
      >
        <Txt accessibilityLiveRegion="polite" style={styles.converted}>
          ={converted.figure ?? '-'}
          {pair.currencyChar}
        </Txt>
        {converted.retry ? (
          <Press small onPress={() => void converted.retry?.()}>
            <Txt style={[type.strong, styles.link]}>{$t('actions.retry')}</Txt>
          </Press>
        ) : null}
      </AmountField>
      <View role="radiogroup" style={styles.tiles}>
        {presets.map((preset) => {
          // An exact comparison of text: typing 500 by hand marks the tile '500', while '500.0'
          // marks none. The figure below the preset is left out when `Number(pair.rate)` is 0 or
          // NaN, which also covers an undefined rate and is why `pair.rate!` can be asserted
          // there.
          const isChosen = preset === typed
          return (
            <Press
              key={preset}
              role="radio"
              aria-checked={isChosen}
              onPress={() => onType(preset)}
              style={[styles.tile, isChosen && styles.chosen]}
            >
              <Txt style={[type.subtitle, isChosen && { color: colors.accent }]}>
                {symbol}
                {preset}
              </Txt>
              <Txt style={styles.soft}>
                ={Number(pair.rate) ? convertToGold(preset, pair.rate!) : ''}
                {pair.currencyChar}
              </Txt>
            </Press>
          )
        })}
      </View>
      <Press onPress={onSetBankCard} style={styles.card}>
        <Picture source={loadImage('goldCard')} fit="contain" style={styles.icon} />
        <Txt style={styles.cardText}>{card}</Txt>
        <Chevron />
      </Press>
    </View>
  )
}

/**
 * The basis of 30% allows at most three tiles in a row, since four would need 120%. The six
 * presets therefore fill two rows of three, provided that two gaps fit into the remaining 10%, and
 * `flexGrow` shares out what is left over.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: space.l, paddingBottom: space.l, gap: space.xl },
  part: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: space.s },
  soft: { ...type.caption, color: colors.textSoft },
  link: { color: colors.accent },
  pair: { alignSelf: 'flex-start', minHeight: tpx(28), justifyContent: 'center' },
  converted: { ...type.subtitle, color: colors.accent },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tile: {
    flexBasis: '30%',
    flexGrow: 1,
    minHeight: tpx(56),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colors.field,
    backgroundColor: colors.field,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchTarget,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  icon: { width: tpx(20), height: tpx(20) },
  cardText: { ...type.body, flex: 1 },
  foot: { paddingTop: space.m, paddingHorizontal: space.l },
})
