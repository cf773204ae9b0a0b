/*
 * Registers a member by email in two steps. `submit` checks the agreement, then the trimmed
 * fields, and only after both opens the code dialog and has a code sent. Confirming in the dialog
 * builds the request from the checked values, the emailed code and the shop's ID, and passes it to
 * `onRegAttempt`, whose result tells the dialog whether to close.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { space } from '@/components/style'
import { $t } from '@/i18n/language'
import type { MemberRegistParam } from '@/services/mainApi/types'

import { currentShopId } from '../currentShop'
import { useEmailCode } from '../emailCode'
import { showValidationError } from '../formAlerts'
import { EmailRegCodeDialog } from './EmailRegCodeDialog'
import { emailRegistParam, validateRegistration, trimmed } from './emailRegistration'
import { EmailRow, InputRow, PasswordRow } from '../InputRow'
import { ToLogin } from '../signIn/ToLogin'
import { useFields } from '../useFields'

interface EmailRegFormProps {
  isAllow: boolean
  onNeedAgreement: () => void
  /** Returns whether the member has been registered. */
  onRegAttempt: (param: MemberRegistParam) => Promise<boolean>
  isLoading?: boolean
  onToggleLoginType: (type: 'login' | 'reg') => void
}

/**
 * Starts both the typed fields and their checked copy, so the dialog's email is empty until a form
 * has passed validation.
 */
const emptyForm = { email: '', password: '', confirmPassword: '', inviteCode: '' }

export function EmailRegForm({
  isAllow,
  onNeedAgreement,
  onRegAttempt,
  isLoading = false,
  onToggleLoginType,
}: EmailRegFormProps) {
  const { typed, field } = useFields(emptyForm)
  // The values that passed validation, apart from what is being typed. The dialog sends codes to
  // this email and registers with it, so the two can't differ.
  const [validValues, setValidValues] = useState(emptyForm)
  const [isCodeDialogOpen, setCodeDialogOpen] = useState(false)
  // Lives here and not in the dialog, since `submit` sends the first code and the dialog sends
  // further ones; both have to share one waiting time.
  const code = useEmailCode()

  const submit = () => {
    if (!isAllow) return onNeedAgreement()
    const values = trimmed(typed)
    const problem = validateRegistration(values)
    if (problem) return showValidationError(problem)
    setValidValues(values)
    setCodeDialogOpen(true)
    // Takes the email from `values`, because `validValues` still holds the former state until the
    // next render. It isn't awaited, so the dialog can open while the code is on its way.
    void code.send(values.email)
  }

  return (
    <View style={styles.form}>
      <EmailRow {...field('email')} />
      <PasswordRow autoComplete="new-password" textContentType="newPassword" {...field('password')} />
      <PasswordRow
        placeholder={$t('text.confirmPassword')}
        autoComplete="new-password"
        textContentType="newPassword"
        {...field('confirmPassword')}
      />
      <InputRow
        icon="person"
        name="text.inviteCode"
        placeholder={`${$t('text.inviteCode')} (${$t('text.optional')})`}
        {...field('inviteCode', submit)}
      />
      <PrimaryButton
        text={$t('actions.register')}
        busyText={$t('messages.loading')}
        busy={isLoading}
        onPress={submit}
      />
      <ToLogin onPress={() => onToggleLoginType('login')} />
      <EmailRegCodeDialog
        visible={isCodeDialogOpen}
        email={validValues.email}
        code={code}
        onConfirm={(emailCode) => onRegAttempt(emailRegistParam(validValues, emailCode, currentShopId()))}
        onClose={() => setCodeDialogOpen(false)}
      />
    </View>
  )
}

const styles = StyleSheet.create({ form: { gap: space.m } })
