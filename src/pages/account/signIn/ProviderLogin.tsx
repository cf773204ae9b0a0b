/*
 * Lets the member link the provider's account that the sign-in left in `unboundAccount`. Two tabs
 * share one pair of fields: the first sends the name and password of an existing member, the
 * second those for a new one. Both end in `bindProvider` and differ in `createAccount` and in how
 * they treat spaces. The route decides which provider the texts, the mark and the request belong
 * to.
 */
import { useRoute } from '@react-navigation/native'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'

import { InputRow, PasswordRow } from '../InputRow'
import { showValidationError } from '../formAlerts'
import { missing } from '../validation'
import { ProviderMark } from './ProviderMark'
import { bindProvider, providers, unboundAccount, type ProviderName } from './providers'
import { Segments } from '../Segments'
import { useFields } from '../useFields'

/**
 * Screen that links a Google or Facebook account to an existing member or to a new one. Opens if the account belongs to
 * no member yet.
 */
export default function ProviderLogin() {
  // Any route other than Facebook's means Google.
  const name: ProviderName = useRoute().name === providers.facebook.route ? 'facebook' : 'google'
  const { title, bindText, createText } = providers[name]
  // Read once, on the first render, and kept in state. Both buttons therefore send the same
  // account, whatever happens to `unboundAccount` later.
  const [account] = useState(() => unboundAccount.get(name))
  const [tab, setTab] = useState<'bind' | 'create'>('bind')
  const { typed, field } = useFields({ username: '', password: '' })
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  // Returns `remove` as the cleanup and doesn't call it here. The account, which includes the
  // provider's token, is dropped when the screen unmounts, so it doesn't outlive a cancelled
  // attempt.
  useEffect(() => unboundAccount.remove, [])

  // Trims only for the check and sends the text as typed: three spaces count as a missing
  // password, but `' pass123'` keeps its leading space.
  const handleBindExistingUser = () => {
    const { username, password } = typed
    if (!username.trim()) return showValidationError(missing('text.account'))
    if (!password.trim()) return showValidationError(missing('text.password'))
    run(() => bindProvider(name, account, { createAccount: false, username, password }, isScreenActive))
  }
  const handleCreateNewUser = () => {
    // The sign-in trims account and password, so a new account must not have spaces around them.
    const form = { createAccount: true, username: typed.username.trim(), password: typed.password.trim() }
    run(() => bindProvider(name, account, form, isScreenActive))
  }
  const isBind = tab === 'bind'
  // The button and the password field share this handler, so both follow the current tab. The tab
  // also selects the autofill hints: `new-password` tells a password manager not to fill in a
  // stored one.
  const submit = isBind ? handleBindExistingUser : handleCreateNewUser
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t(title)} />
      <FormScroll contentContainerStyle={styles.content}>
        <Segments
          options={[
            { label: $t('text.bindExistingAccount'), value: 'bind' },
            { label: $t('text.createNewAccount'), value: 'create' },
          ]}
          current={tab}
          onChange={setTab}
        />
        <View style={styles.icon}>
          <ProviderMark name={name} size={55} />
        </View>
        <Txt style={styles.text}>{$t(isBind ? bindText : createText)}</Txt>
        <InputRow
          icon="person"
          name="text.account"
          placeholder={$t('text.pleaseInputAccount')}
          autoComplete="username"
          textContentType="username"
          {...field('username')}
        />
        <PasswordRow
          placeholder={$t('text.pleaseInputPassword')}
          autoComplete={isBind ? 'current-password' : 'new-password'}
          textContentType={isBind ? 'password' : 'newPassword'}
          {...field('password', submit)}
        />
        <PrimaryButton
          text={$t(isBind ? 'actions.bind' : 'actions.create')}
          busy={busy}
          onPress={submit}
          style={styles.button}
        />
        <BottomInset />
      </FormScroll>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  content: { gap: space.l, padding: space.l },
  icon: { alignItems: 'center', marginTop: space.l },
  text: { ...type.body, color: colors.textSoft, textAlign: 'center' },
  button: { marginTop: space.s },
})
