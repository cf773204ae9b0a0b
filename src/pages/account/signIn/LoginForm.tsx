/*
 * Shows the sign-in form with a password and, if the shop allows it, a second tab for a code sent
 * by e-mail. The parent does the signing in: this form trims and checks account and password, then
 * hands them to `onLoginAttempt`. Account and password are kept here and not in the tab, so they
 * survive a switch to the e-mail form and back.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { colors, space, type as text } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { navigationService } from '@/utils/navigationService'

import { EmailLoginForm } from './EmailLoginForm'
import type { EmailAndCode } from './emailSignIn'
import { InputRow, PasswordRow } from '../InputRow'
import { LoginBindPhoneDialog } from './LoginBindPhoneDialog'
import { OtherSignIns } from './OtherSignIns'
import type { AccountAndPassword } from './passwordSignIn'
import { showValidationError } from '../formAlerts'
import { missing } from '../validation'
import { Segments } from '../Segments'
import { useFields } from '../useFields'

interface LoginFormProps {
  onLoginAttempt: (values: AccountAndPassword) => void
  /** Signs in with a code sent by e-mail. Missing if the shop doesn't allow that. */
  onEmailLoginAttempt?: (values: EmailAndCode) => void
  isLoading?: boolean
}

export function LoginForm({ onLoginAttempt, onEmailLoginAttempt, isLoading = false }: LoginFormProps) {
  // The presence of the handler is the only sign that the shop allows sign-in by e-mail.
  const defaultType = onEmailLoginAttempt ? 'email' : 'password'
  const [type, setType] = useState<'password' | 'email'>(defaultType)
  const { typed, field } = useFields({ username: '', password: '' })
  // The shop's settings may load late and change the default. The form only changes while it is empty.
  const [formerDefaultType, setFormerDefaultType] = useState(defaultType)
  // Setting state during rendering makes React render again at once, before the children. The
  // comparison ends the loop, since both values are equal the second time. If the default changes
  // from `password` to `email`, an empty form switches tabs, but one with `amy` typed as the
  // account stays.
  if (formerDefaultType !== defaultType) {
    setFormerDefaultType(defaultType)
    if (!typed.username && !typed.password) setType(defaultType)
  }

  const confirmLogin = () => {
    // The password field and the phone dialog call this too, so a disabled button alone would not
    // stop a second attempt.
    if (isLoading) return
    // Text made of spaces counts as missing, and `' amy '` is sent as `amy`.
    const username = typed.username.trim()
    const password = typed.password.trim()
    if (username && password) return onLoginAttempt({ username, password })
    // With both fields empty, the message names the account first.
    showValidationError(missing(username ? 'text.password' : 'text.account'))
  }
  const passwordForm = (
    <>
      <InputRow
        icon="person"
        name="text.account"
        // Members who have registered by e-mail sign in with their address, which can be long.
        maxLength={onEmailLoginAttempt ? undefined : 30}
        autoComplete="username"
        textContentType="username"
        {...field('username')}
      />
      <PasswordRow
        autoComplete="current-password"
        textContentType="password"
        {...field('password', confirmLogin)}
      />
      <Press
        small
        role="link"
        onPress={() => navigationService.navigate('FindUserPswByEmail')}
        style={styles.forgot}
      >
        <Txt style={styles.forgotText}>{$t('actions.forgetPassword')}?</Txt>
      </Press>
      <PrimaryButton
        text={$t('actions.login')}
        busyText={$t('messages.submiting')}
        busy={isLoading}
        onPress={confirmLogin}
      />
    </>
  )
  // The handler is checked along with the tab, because `type` can still be `email` after the
  // handler has gone. The password form then appears.
  return (
    <View style={styles.form}>
      {onEmailLoginAttempt ? (
        <Segments
          options={[
            { label: `${$t('text.account')} ${$t('text.password')}`, value: 'password' },
            { label: `${$t('text.email')} ${$t('text.verificationCode')}`, value: 'email' },
          ]}
          current={type}
          onChange={setType}
        />
      ) : null}
      {onEmailLoginAttempt && type === 'email' ? (
        <EmailLoginForm onLoginAttempt={onEmailLoginAttempt} isLoading={isLoading} />
      ) : (
        passwordForm
      )}
      <OtherSignIns />
      <LoginBindPhoneDialog onBindSuccess={confirmLogin} />
    </View>
  )
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  forgot: { alignSelf: 'flex-end' },
  forgotText: { ...text.caption, color: colors.textSoft },
})
