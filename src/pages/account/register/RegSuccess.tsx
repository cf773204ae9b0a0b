/*
 * Shows the name of the account just registered, and signs the member in with it at the press of a
 * button. The name and password come from `newAccount`, which the registration fills before it
 * opens this screen; they are read once on mount and cleared on unmount. `signIn` gets an image
 * code, sends the password login, loads the member and then leaves. The screen can also be saved
 * as a picture.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View, type ViewInstance } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { commonStyles } from '@/components/commonStyles'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { savePicToAlbum } from '@/components/upload/savePicToAlbum'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { LinearGradient } from '@/components/visual/LinearGradient'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { leaveSignInSoon, loadSignedInMember } from '@/utils/afterSignIn'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { ImageCodePrompt, type AskImageCode, type ImageCodePromptHandle } from '../ImageCodePrompt'
import { newAccount } from './newAccount'
import { passwordLoginParam, type AccountAndPassword } from '../signIn/passwordSignIn'
import { showErrorAlert } from '../formAlerts'

/**
 * Runs the steps of signing in one after another; a failure in any of them skips the rest and ends
 * in the same error alert. `isScreenActive` is handed on as a function, so that it can be asked at
 * the time of leaving and not at the press.
 */
async function signIn(
  account: AccountAndPassword,
  askImageCode: AskImageCode,
  isScreenActive: () => boolean,
) {
  try {
    const imageCode = await askImageCode()
    // Without an image code the sign-in stops with no alert. The object is tested and not its
    // `code`, so an object with an empty code still goes on to the login.
    if (!imageCode) return
    const reply = await mainApi.getpwdLogin(passwordLoginParam(account, imageCode.code), { quiet: true })
    // A refused login arrives as a normal reply, so it is thrown to reach the `catch` below. A
    // missing reply takes the same way.
    if (!reply?.success) throw reply
    // Awaited before the success alert: if loading the member fails, the failure alert shows
    // instead and the screen isn't left.
    await loadSignedInMember()
    showAlert($t('messages.login.loginSuccess'))
    leaveSignInSoon(isScreenActive)
  } catch (failure) {
    showErrorAlert(failure, 'messages.login.loginFail')
  }
}

export default function RegSuccess() {
  // React calls `get` on the first render only, so the screen keeps its account even after
  // `newAccount` has been cleared.
  const [account] = useState(newAccount.get)
  const [isSigningIn, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  const imageCode = useRef<ImageCodePromptHandle>(null)
  const screen = useRef<ViewInstance>(null)
  // The effect does nothing on mount; only its cleanup matters. It drops the password from
  // `newAccount` when the screen goes away, so that it isn't kept for the rest of the session.
  useEffect(() => () => newAccount.set(undefined), [])

  // The route to Login passes the current parameters on and replaces this screen, so that going
  // back doesn't return to a success page without an account.
  const handleLogin = () => {
    // After a reload of the browser tab, the new account is unknown, so the member has to type it.
    if (!account.username)
      return navigationService.replace('Login', { ...navigationService.getCurrentRoute()?.params })
    // The ref is read when the code is asked for. If the prompt isn't mounted, `?.` gives
    // `undefined`, which `signIn` takes as no code. `run` keeps the button busy until the sign-in
    // has ended.
    run(() => signIn(account, async (tipKey) => imageCode.current?.ask(tipKey), isScreenActive))
  }

  // `collapsable={false}` stops React Native from flattening this view away, so the ref given to
  // `savePicToAlbum` has a native view behind it. The gradient lies inside the same view and so
  // belongs to what the ref covers.
  return (
    <View ref={screen} collapsable={false} style={styles.screen}>
      <LinearGradient colors={['#fee0a8', '#fef0d3', '#fffaf0']} style={StyleSheet.absoluteFill} />
      <ScreenHeader backgroundColor="transparent" onLeftClick={() => navigationService.replace('MainTabs')} />
      <ScrollView contentContainerStyle={styles.content}>
        <Picture captured source={loadImage('rechargeSuccessIcon')} fit="contain" style={styles.icon} />
        <Txt role="heading" style={styles.title}>
          {$t('messages.regSuccess.title')}
        </Txt>
        <View style={styles.frame}>
          <View style={styles.card}>
            <Txt style={styles.label}>{$t('messages.regSuccess.account')}</Txt>
            <Txt numberOfLines={1} style={styles.account}>
              {account.username}
            </Txt>
          </View>
        </View>
        <View style={styles.tip}>
          <Txt style={styles.tipTitle}>{$t('messages.regSuccess.tipTitle')}</Txt>
          <Txt style={styles.tipText}>{$t('messages.regSuccess.tipText')}</Txt>
        </View>
        <View style={styles.buttons}>
          <PrimaryButton
            text={$t('messages.regSuccess.loginNow')}
            busyText={$t('messages.submiting')}
            busy={isSigningIn}
            onPress={handleLogin}
          />
          <Press
            onPress={() => savePicToAlbum(screen)}
            style={[commonStyles.defaultSolidButton, styles.download]}
          >
            <Picture captured source={loadImage('shareDownload')} fit="contain" style={styles.downloadIcon} />
            <Txt style={commonStyles.defaultSolidButtonText}>{$t('messages.regSuccess.downloadImage')}</Txt>
          </Press>
        </View>
        <BottomInset />
      </ScrollView>
      <ImageCodePrompt ref={imageCode} />
    </View>
  )
}

/**
 * The screen's background repeats the middle colour of the gradient. The content is centred and
 * its width capped for wide windows, and `account` takes the rest of its row, where a long name is
 * cut to one line.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#fef0d3' },
  content: {
    width: '100%',
    maxWidth: tpx(480),
    alignSelf: 'center',
    alignItems: 'center',
    gap: space.l,
    paddingTop: tpx(40),
    paddingHorizontal: tpx(18),
    paddingBottom: space.xl,
  },
  icon: { width: tpx(72), height: tpx(72) },
  title: { ...type.title, textAlign: 'center' },
  frame: {
    alignSelf: 'stretch',
    padding: space.s,
    borderRadius: radius.sheet,
    backgroundColor: 'rgba(255, 255, 255, 0.5)',
  },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  label: { ...type.body, color: colors.textSoft },
  account: {
    ...type.subtitle,
    flex: 1,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    overflow: 'hidden',
    textAlign: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  tip: {
    alignSelf: 'stretch',
    gap: space.xs,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: 'rgba(255, 255, 255, 0.5)',
  },
  tipTitle: type.strong,
  tipText: { ...type.body, color: colors.textSoft },
  buttons: { alignSelf: 'stretch', gap: space.m, marginTop: space.s },
  download: { flexDirection: 'row', gap: space.s, backgroundColor: colors.line },
  downloadIcon: { width: tpx(18), height: tpx(18) },
})
