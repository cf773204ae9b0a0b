/*
 * Shows a sheet that converts between the member's balance and gold. One form serves both ways:
 * its `direction` supplies the texts, the maximum length, the records screen and the `convert`
 * call, and the two exported components differ only in it. On submit, the form checks the typed
 * text, hands `convert` a `confirm` function that guards the exchange rate, then reloads both
 * balances and shows the result. `ConversionModal` holds the sheet and the busy state, while the
 * form holds the typed text and is mounted anew with each opening.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { getCurrencyRate, hasCurrencyRate, type CurrencyRate } from '@/base/currencyMath'
import { parseAmount, type Amount } from '@/base/decimal'
import { Chevron } from '@/components/Chevron'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useLoad, type Loaded } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MallFundInfo } from '@/services/mallApi/types'
import { confirmAlert } from '@/utils/confirmAlert'
import { refreshExchangeRates, useCurrencyRate, useShortCurrency } from '@/utils/currency'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { AmountField } from '../AmountField'
import { directions, type Direction } from './conversion'
import { FreshSheet } from './FreshSheet'

interface ConversionProps {
  ref?: Ref<PopupHandle>
  /** The member's gold record, which the screen below the sheet also uses. */
  gold: Loaded<MallFundInfo>
}

/** Converts balance to gold. */
export const CollectionToGoldModal = (props: ConversionProps) => (
  <ConversionModal direction={directions.toGold} {...props} />
)

/** Converts gold to balance. */
export const GoldToCollectionModal = (props: ConversionProps) => (
  <ConversionModal direction={directions.toBalance} {...props} />
)

/**
 * Holds `busy` outside the form, because the sheet's `canClose` needs it as well as the form's
 * controls.
 */
function ConversionModal({ ref, direction, gold }: ConversionProps & { direction: Direction }) {
  const sheet = useRef<PopupHandle>(null)
  const [busy, run] = useBusy()
  const close = () => sheet.current?.close()
  useImperativeHandle(ref, () => ({ open: () => sheet.current?.open(), close }))
  return (
    <FreshSheet ref={sheet} title={$t(direction.title)} height="auto" canClose={() => !busy}>
      <ConversionForm {...{ direction, gold, busy, run, close }} />
    </FreshSheet>
  )
}

interface FormProps {
  direction: Direction
  gold: Loaded<MallFundInfo>
  busy: boolean
  /**
   * Runs `submit`, so that `busy` covers the whole conversion, including the time in which the
   * member is asked to confirm.
   */
  run: ReturnType<typeof useBusy>[1]
  close: () => void
}

function ConversionForm({ direction, gold, busy, run, close }: FormProps) {
  // The raw text, parsed only on submit. It is empty again at each opening, since `FreshSheet`
  // changes the key around the form.
  const [typed, setTyped] = useState('')
  // Belongs to the form and so starts over with each opening, whereas `gold` comes from the screen
  // and outlives the sheet.
  const shipping = useLoad((options) => mainApi.queryByCollectionUserId({ param: {} }, options))
  const { nowCurrencyCode, nowCurrencySymbol = '' } = useShortCurrency()
  const { currencyList } = useCurrencyRate()
  // Gives '-' if there is no rate from CNY to the display currency; `confirm` tests for that mark.
  // The list is a parameter because the same lookup serves the rates on screen and those fetched
  // just before converting.
  const rateOf = (rates: CurrencyRate[]) =>
    hasCurrencyRate('CNY', nowCurrencyCode, rates) ? getCurrencyRate('CNY', nowCurrencyCode, rates) : '-'
  const ratioAt = (num: number | string) => $t(direction.ratio, { num })
  const rate = rateOf(currencyList)
  // Compares by identity: `direction` must be the object from `directions` itself, not a copy.
  const isFromGold = direction === directions.toBalance
  // The balance that pays. The submit button appears only while this one is loaded and up to date;
  // otherwise its load status takes the button's place. The other balance doesn't block the form.
  const source = isFromGold ? gold : shipping

  const submit = async () => {
    const amount = parseAmount(typed)
    // Tests for `undefined` rather than a falsy value, so that a typed 0 goes on to the next check
    // and gets the message about the minimum.
    if (amount === undefined) return showAlert($t('common.tip'), $t('goldRecharge.enterValidAmount'))
    // The limit itself is refused too: 1 stops here, 2 goes on.
    if (amount <= 1) return showAlert($t('common.tip'), $t(direction.tooSmall))
    const question = $t(direction.question, { amount: typed })
    /** Asks again if the exchange rate is no longer the `shownRate` that the member has confirmed. */
    const confirm = async (shownRate = rate, text = question): Promise<boolean> => {
      if (!(await confirmAlert($t('goldRecharge.confirmConversion'), text))) return false
      // The rates here start from CNY, so with CNY as the display currency there is none that
      // could have changed.
      if (nowCurrencyCode === 'CNY') return true
      const currentRate = rateOf((await refreshExchangeRates()) ?? [])
      // Accepts if the rate is unknown or still the one shown. Otherwise it asks again with the
      // new rate as `shownRate`, so that the next comparison is with what the member saw last. If
      // 4.5 was shown and 4.6 is fetched, the member is asked about 4.6; if the next fetch gives
      // 4.6 again, the answer is true. Declining in any round gives false.
      return (
        currentRate === '-' ||
        currentRate === shownRate ||
        confirm(currentRate, `${ratioAt(currentRate)}\n\n${question}`)
      )
    }
    // `confirm` keeps the `rate` of the render in which the button was pressed, which is the one
    // the member saw.
    const result = await direction.convert(amount, confirm)
    // Without a result there is nothing to report: the sheet stays open and keeps the typed
    // amount.
    if (!result) return
    // Reloads whatever the outcome, since a failed reply doesn't prove that no money has moved.
    // Neither reload is awaited, so the message isn't held up.
    void gold.reloadChanged()
    void shipping.reloadChanged()
    // Closes first, so that the sheet doesn't stay open above the records.
    const openRecords = () => {
      close()
      navigationService.navigate(direction.records)
    }
    if (
      showSubmitResult(result, { successKey: 'goldRecharge.converted', titleKey: 'common.tip', openRecords })
    )
      close()
  }

  const recharge = () => {
    close()
    navigationService.navigate('Recharge')
  }

  return (
    <View style={styles.form}>
      <Txt style={styles.ratio}>{ratioAt(rate)}</Txt>
      <AmountField
        symbol={isFromGold ? '¥' : nowCurrencySymbol}
        value={typed}
        onChangeText={setTyped}
        maxLength={direction.maxLength}
        editable={!busy}
        placeholder={$t(direction.placeholder)}
      />
      <View style={styles.balances}>
        <Balance
          label={$t('text.collectionBalance')}
          symbol={nowCurrencySymbol}
          amount={shipping.isOutdated ? undefined : shipping.data && (shipping.data.fundBalance || 0)}
        />
        {isFromGold ? (
          <Balance
            label={$t('goldRecharge.currentGoldBalance')}
            symbol="¥"
            amount={gold.isOutdated ? undefined : gold.data && (gold.data.paymentAmount || 0)}
          />
        ) : (
          <Press small disabled={busy} onPress={recharge} style={styles.link}>
            <Txt style={styles.linkText}>{$t('goldRecharge.recharge')}</Txt>
            <Chevron color={colors.accent} />
          </Press>
        )}
      </View>
      {source.data && !source.isOutdated ? (
        <PrimaryButton
          text={$t('goldRecharge.submit')}
          busy={busy}
          disabled={typed === ''}
          onPress={() => void run(submit)}
        />
      ) : (
        <LoadStatus loading={source.loading} error={source.error} onRetry={source.reload} />
      )}
    </View>
  )
}

interface BalanceProps {
  label: string
  symbol: string
  /** Amount of the balance. `undefined` if unknown. */
  amount?: Amount
}

/**
 * Only `undefined` gives '-', so a balance of 0 is shown as 0. The form passes 0 if a loaded
 * record lacks the amount, and `undefined` if the record is outdated or not loaded.
 */
const Balance = ({ label, symbol, amount }: BalanceProps) => (
  <Txt style={styles.balance}>
    {label} {amount === undefined ? '-' : `${symbol}${amount}`}
  </Txt>
)

const styles = StyleSheet.create({
  form: { paddingHorizontal: space.l, gap: space.l },
  ratio: { ...type.body, color: colors.textSoft, textAlign: 'center' },
  balances: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.s },
  balance: { ...type.body, color: colors.textSoft },
  link: { flexDirection: 'row', alignItems: 'center' },
  linkText: { ...type.strong, color: colors.accent },
})
