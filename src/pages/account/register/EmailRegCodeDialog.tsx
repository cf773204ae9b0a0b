/*
 * Asks for the code that was emailed to a new member and hands it to the caller, who registers
 * with it. The typed text and the busy state live here, while sending and the waiting time belong
 * to `code`, which the parent creates and shares. The dialog closes itself only if `onConfirm`
 * resolves to `true`, so after a failure the typed code stays and can be corrected.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { Press } from '@/components/Press'
import { colors, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { codeField } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'

import { CenterDialog } from '../CenterDialog'
import type { EmailCode } from '../emailCode'
import { InputRow } from '../InputRow'
import { showValidationError } from '../formAlerts'
import { missing } from '../validation'

interface EmailRegCodeDialogProps {
  visible: boolean
  email: string
  code: EmailCode
  /** Returns whether the member has been registered. */
  onConfirm: (code: string) => Promise<boolean>
  onClose: () => void
}

export function EmailRegCodeDialog({ visible, email, code, onConfirm, onClose }: EmailRegCodeDialogProps) {
  const [typed, setTyped] = useState('')
  const [confirming, run] = useBusy()
  // Seconds until another code may be sent to this address. The resend button stays disabled while
  // it is above 0 or a code is being sent.
  const secondsLeft = code.waitFor(email)

  // The parent keeps this component mounted while it is hidden, so the old code would show up at
  // the next opening if it weren't cleared here.
  const close = () => {
    setTyped('')
    onClose()
  }
  const confirm = () =>
    run(async () => {
      const emailCode = typed.trim()
      // A code of blanks only counts as missing and doesn't reach `onConfirm`.
      if (!emailCode) return showValidationError(missing('text.verificationCode'))
      if (await onConfirm(emailCode)) close()
    })
  // The countdown goes before the sending state: with 42 seconds left, the text starts with "42s".
  const resendText = secondsLeft
    ? `${secondsLeft}s ${$t('text.resend')}`
    : code.sending
      ? $t('messages.sending')
      : `${$t('text.resend')} ${$t('text.verificationCode')}`

  return (
    <CenterDialog
      visible={visible}
      title={$t('text.verificationCode')}
      busy={confirming}
      onConfirm={confirm}
      onCancel={close}
    >
      {code.isSentTo(email) ? (
        <Txt style={styles.sent}>
          {$t('messages.verificationCodeSent')}: {email}
        </Txt>
      ) : null}
      <InputRow
        icon="msgcode"
        name="text.verificationCode"
        placeholder={$t('common.formCheck.pleaseInput{field}', { field: $t('text.verificationCode') })}
        autoFocus
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={confirm}
        {...codeField}
      />
      <Press
        small
        disabled={code.sending || secondsLeft > 0}
        onPress={() => code.send(email)}
        style={styles.resend}
      >
        <Txt style={styles.resendText}>{resendText}</Txt>
      </Press>
    </CenterDialog>
  )
}

const styles = StyleSheet.create({
  sent: { ...type.caption, color: colors.textSoft, textAlign: 'center' },
  resend: { alignSelf: 'center' },
  resendText: { ...type.strong, color: colors.accent },
})
