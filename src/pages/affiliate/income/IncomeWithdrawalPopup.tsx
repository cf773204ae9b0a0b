/*
 * Asks in a sheet how much of the balance to withdraw and checks the answer, but sends no request.
 * The outer component handles opening and closing; the form inside it keeps the typed amount.
 * Confirming ends in a message either way, and the sheet stays open.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { AmountField } from '@/pages/wallet/AmountField'
import type { MallFundInfo } from '@/services/mallApi/types'
import { showToast } from '@/utils/messages'

import { cleanAmount, validateWithdrawal } from './figures'

interface IncomeWithdrawalPopupProps {
  ref?: Ref<PopupHandle>
  fundInfo: MallFundInfo
  onClose?: () => void
}

/** Asks for the amount of income to withdraw. */
export function IncomeWithdrawalPopup({ ref, fundInfo, onClose }: IncomeWithdrawalPopupProps) {
  const sheet = useRef<PopupHandle>(null)
  // The sheet has a ref of its own because `cancel` needs it as well. The owner's handle passes
  // its calls on to that ref, and its `close` doesn't call `onClose` here.
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  // Closing through the handle isn't a close request by the member, so `onClose` is called here as
  // well to tell the owner.
  const cancel = () => {
    sheet.current?.close()
    onClose?.()
  }
  return (
    <TitledSheet
      ref={sheet}
      title={$t('income.withdrawal')}
      height="auto"
      showCloseButton
      onRequestClose={onClose}
    >
      <WithdrawalForm fundInfo={fundInfo} onCancel={cancel} />
    </TitledSheet>
  )
}

function WithdrawalForm({ fundInfo, onCancel }: { fundInfo: MallFundInfo; onCancel: () => void }) {
  // A missing balance becomes an empty field rather than the text "undefined", while a balance of
  // 0 stays "0". The line below the field shows 0 in both cases.
  const balance = String(fundInfo.fundBalance ?? '')
  // Starts with the full balance. This is read once, so a balance that reloads while the form is
  // mounted doesn't overwrite the typed amount. The "all" button does use the new one.
  const [amount, setAmount] = useState(balance)

  // `validateWithdrawal` returns the translation key of a problem, or nothing for a valid amount.
  // `??` then picks the general failure text, so no path here reports success.
  const confirm = () => {
    // The mall's back end accepts no withdrawals: show an error, so that members don't expect a payment.
    showToast($t(validateWithdrawal(amount, fundInfo) ?? 'common.operationFailed'))
  }

  return (
    <View style={styles.form}>
      <Txt style={type.body}>{$t('wallets.withdrawalNumber')}</Txt>
      <AmountField
        symbol="￥"
        value={amount}
        onChangeText={(text) => setAmount(cleanAmount(text))}
        maxLength={10}
        placeholder={$t('wallets.pleaseInputWithdrawalNumber')}
      />
      <View style={styles.balance}>
        <Txt style={styles.soft}>
          {$t('wallets.canWithdrawalNumber')} ￥{fundInfo.fundBalance || 0}
        </Txt>
        <Press small onPress={() => setAmount(balance)}>
          <Txt style={styles.all}>{$t('text.all')}</Txt>
        </Press>
      </View>
      <PrimaryButton text={$t('wallets.withdrawalBtn')} onPress={confirm} />
      <Press onPress={onCancel} style={styles.cancel}>
        <Txt style={type.button}>{$t('actions.cancel')}</Txt>
      </Press>
    </View>
  )
}

const styles = StyleSheet.create({
  form: { gap: space.m, paddingHorizontal: space.l },
  balance: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: space.m },
  soft: { ...type.body, color: colors.textSoft },
  all: { ...type.strong, color: colors.accent },
  cancel: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
})
