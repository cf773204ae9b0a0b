/*
 * The last step of binding an account: it shows where the code was sent, takes the code and hands
 * it to the parent. It only keeps the typed text; checking the code, reporting errors and saving
 * are left to `onConfirm`, and the countdown arrives as a finished label.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { codeField, TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

interface SmsCodeStepProps {
  busy: boolean
  phoneNo: string
  /**
   * Either the seconds left, such as "42s", or the wording for requesting a code.
   */
  codeLabel: string
  /**
   * Sends nothing by itself. In `SetAliAccountPopup` it returns to the captcha, since each SMS
   * needs one, and that step is told whether the countdown is still running.
   */
  onAskAgain: () => void
  /**
   * Receives the text as typed, which may be empty; the parent's `save` answers that with a
   * message.
   */
  onConfirm: (code: string) => void
}

/** Asks for the code that was sent by SMS. */
export function SmsCodeStep({ busy, phoneNo, codeLabel, onAskAgain, onConfirm }: SmsCodeStepProps) {
  const [code, setCode] = useState('')
  return (
    <>
      <Txt role="heading" style={type.subtitle}>
        {$t('login.pleaseInputMsgCode')}
      </Txt>
      <Txt style={styles.tip}>
        {$t('login.msgIsSendTo')} +{phoneNo}
      </Txt>
      <View style={styles.row}>
        <TxtInput
          autoFocus
          value={code}
          onChangeText={setCode}
          onSubmitEditing={() => onConfirm(code)}
          {...codeField}
          label={$t('login.pleaseInputMsgCode')}
          placeholder={$t('text.smsCode')}
          style={styles.field}
        />
        <Press small onPress={onAskAgain}>
          <Txt style={styles.again}>{codeLabel}</Txt>
        </Press>
      </View>
      <PrimaryButton
        text={$t('actions.sure')}
        busy={busy}
        busyText={$t('common.loading')}
        onPress={() => onConfirm(code)}
        style={styles.confirm}
      />
    </>
  )
}

const styles = StyleSheet.create({
  tip: { ...type.caption, color: colors.textSoft },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  field: { flex: 1, minWidth: 0, height: touchTarget + 4, fontSize: type.subtitle.fontSize },
  again: { ...type.strong, color: colors.accent },
  confirm: { marginTop: space.m },
})
