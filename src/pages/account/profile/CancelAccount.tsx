/*
 * Leads the member from a notice through a password check and a final confirmation to being signed
 * out. The screen itself shows only the notice and opens the popup, which holds the rest of the
 * flow. The order matters: the password is checked first, then the member confirms, and only then
 * is the user cleared from the store and the main tabs opened. A wrong password or a declined
 * confirmation stops the flow with the member still signed in.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { BottomInset } from '@/components/BottomInset'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { PopupModal } from '@/components/overlays/PopupModal'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { baseConfig } from '@/config/branding'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { store } from '@/store/store'
import { useAppSelector } from '@/store/hooks'
import { clearUser } from '@/store/user'
import { confirmAlert } from '@/utils/confirmAlert'
import { errorText } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { InputRow, PasswordRow } from '../InputRow'
import { refreshMember } from './profile'

/**
 * Shows a notice about closing the account, asks for the password and signs the member out. The back end deletes
 * nothing.
 */
export default function CancelAccount() {
  const popup = useRef<PopupHandle>(null)
  // `void` discards the promise, because React takes whatever an effect returns for its cleanup
  // function.
  useEffect(() => void refreshMember(), [])
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('setting.cancalAcount')} />
      <ScrollView contentContainerStyle={styles.content}>
        <Card style={styles.notice}>
          <Txt style={styles.text}>{$t('setting.注销用户需知内容', { appName: baseConfig.appName })}</Txt>
        </Card>
        <PrimaryButton
          text={$t('setting.iHaveReadCancellationNotice')}
          onPress={() => popup.current?.open()}
        />
        <BottomInset />
      </ScrollView>
      <PopupModal ref={popup} label={$t('setting.cancalAcount')}>
        <PasswordCheck />
      </PopupModal>
    </View>
  )
}

function PasswordCheck() {
  // The row shows `account` if there is one, but the password is always checked against
  // `memberCode`.
  const { account, memberCode } = useAppSelector((state) => state.user)
  const [password, setPassword] = useState('')
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  // The button and the keyboard's submit key both start this, and both do so only if the password
  // isn't empty.
  const checkPassword = () =>
    run(async () => {
      try {
        const reply = await mainApi.getpwdLogin(
          { username: memberCode, password, terminal: 'app' },
          { quiet: true },
        )
        // A reply without a member id counts as a refusal, even if it claims success. Spreading
        // keeps the back end's reason for `errorText`, and a missing reply still gives an object,
        // `{ success: false }`.
        if (!reply?.data?.id) throw { ...reply, success: false }
      } catch (failure) {
        return showAlert(errorText(failure, 'messages.login.loginFail'))
      }
      // The member may have left the screen while the password was being checked. The question
      // must not appear over another screen then, so the flow ends without signing out.
      if (!isScreenActive()) return
      const message = $t('messages.confirmToCancelAcountContent')
      if (!(await confirmAlert($t('messages.foreToCancelAcount'), message))) return
      // From here on there is no way back: the member is signed out in the store, and the main
      // tabs open a second later. `run` gets the promise of the whole flow, so this second is part
      // of it.
      store.dispatch(clearUser())
      await new Promise((resolve) => setTimeout(resolve, 1000))
      navigationService.navigate('MainTabs')
    })

  return (
    <View style={styles.check}>
      <Txt role="heading" style={styles.title}>
        {$t('setting.cancalAcount')}
      </Txt>
      <InputRow
        icon="person"
        name="text.account"
        placeholder={$t('common.formCheck.pleaseInput{field}', { field: $t('text.account') })}
        value={account || memberCode}
        editable={false}
      />
      <PasswordRow
        placeholder={$t('common.formCheck.pleaseInput{field}', { field: $t('text.password') })}
        value={password}
        onChangeText={setPassword}
        onSubmitEditing={() => password && void checkPassword()}
        autoComplete="current-password"
        textContentType="password"
      />
      <PrimaryButton text={$t('actions.login')} busy={busy} disabled={!password} onPress={checkPassword} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.l, padding: space.m, paddingBottom: space.xxl },
  notice: { paddingVertical: space.l },
  text: { ...type.body, color: colors.textSoft },
  check: { gap: space.l, padding: space.l },
  title: { ...type.title, textAlign: 'center' },
})
