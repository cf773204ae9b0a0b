/*
 * Collects an account name and password and hands them to the parent, which performs the sign-in
 * and reports progress back through `isLoading`. The login button and the password field's
 * keyboard key both go through `confirmLogin`, which trims the input and either passes it on or
 * names the missing field in an alert. Password recovery and the other sign-in services are
 * reached from the same form.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View, type TextInput } from 'react-native'

import { MainButton } from '@/components/MainButton'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { warningTitle } from './warningTitle'
import { InputRow, PasswordRow } from './InputRow'
import { OtherSignIns } from './OtherSignIns'
import type { AccountAndPassword } from './passwordSignIn'

/**
 * `onLoginAttempt` receives only trimmed values that are not empty. The form doesn't wait for it,
 * so the parent must set `isLoading` while the attempt runs.
 */
interface LoginFormProps {
  onLoginAttempt: (values: AccountAndPassword) => void
  isLoading?: boolean
}

export function LoginForm({ onLoginAttempt, isLoading = false }: LoginFormProps) {
  const [account, setAccount] = useState('')
  const [typedPassword, setPassword] = useState('')
  // Reaches the text input because `PasswordRow` and `InputRow` pass `ref` on with their other
  // props; the account field's next key uses it to move the focus.
  const passwordField = useRef<TextInput>(null)

  const confirmLogin = () => {
    // The button is disabled while busy, but the keyboard's go key is not, so this check stops a
    // second attempt from there.
    if (isLoading) return
    const username = account.trim()
    const password = typedPassword.trim()
    if (username && password) return onLoginAttempt({ username, password })
    // Names one field at a time, the account first: with both empty the alert asks for the
    // account, and with " bob " and no password it asks for the password.
    const field = $t(username ? 'text.password' : 'text.account')
    showAlert(warningTitle(), $t('common.formCheck.pleaseInput{field}', { field }))
  }

  return (
    <View style={styles.form}>
      <InputRow
        icon="person"
        name="text.account"
        value={account}
        onChangeText={setAccount}
        maxLength={30}
        autoComplete="username"
        textContentType="username"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <PasswordRow
        ref={passwordField}
        value={typedPassword}
        onChangeText={setPassword}
        autoComplete="current-password"
        textContentType="password"
        returnKeyType="go"
        onSubmitEditing={confirmLogin}
      />
      <Press
        small
        role="link"
        onPress={() => navigationService.navigate('FindUserPswByEmail')}
        style={styles.forgot}
      >
        <Txt style={styles.forgotText}>{$t('actions.forgetPassword')}?</Txt>
      </Press>
      <MainButton
        text={$t('actions.login')}
        busyText={$t('messages.submiting')}
        busy={isLoading}
        onPress={confirmLogin}
      />
      <OtherSignIns />
    </View>
  )
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  forgot: { alignSelf: 'flex-end' },
  forgotText: { ...type.caption, color: colors.textSoft },
})
