/*
 * Shows the sign-in and registration forms on two tabs and starts the matching request when a form
 * reports an attempt. Each attempt first needs consent to the terms; without it, the consent
 * dialog opens and nothing is sent. The consent is kept both in the component's state and in the
 * device's storage, and the two have to change together. The forms receive busy flags from here,
 * and the requests receive a check of whether the screen is still active.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useLoad } from '@/components/useLoad'
import { getShopId, siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberRegistParam } from '@/services/mainApi/types'
import { ensureShop } from '@/store/shopRecord'
import { useShopSettings } from '@/store/hooks'
import { getback } from '@/utils/navigation'

import { Agreements, AllowDialog, storeConsent, readConsent, type AllowDialogHandle } from './AllowDialog'
import { EmailRegForm } from '../register/EmailRegForm'
import { signInWithEmailCode, type EmailAndCode } from './emailSignIn'
import { ImageCodePrompt, type ImageCodePromptHandle } from '../ImageCodePrompt'
import { LoginBackground } from './LoginBackground'
import { LoginForm } from './LoginForm'
import { signInWithPassword, type AccountAndPassword } from './passwordSignIn'
import { RegForm } from '../register/RegForm'
import { register } from '../register/register'

type Tab = 'login' | 'reg'

export default function CollectionLogin() {
  const [current, setCurrent] = useState<Tab>('login')
  // `readConsent` is passed without calling it, so React reads the storage once, for the first
  // render. Later changes have to go through `setAllow` to become visible.
  const [isAllow, setAllow] = useState(readConsent)
  // Signing in and registering have separate busy flags, so one form doesn't appear busy because
  // of the other's request.
  const [isSigningIn, runSignIn] = useBusy()
  const [isRegistering, runRegistration] = useBusy()
  // The dialog and the image code prompt are opened through refs. Both are rendered outside the
  // tabs, so switching tabs doesn't unmount them.
  const allowDialog = useRef<AllowDialogHandle>(null)
  const imageCode = useRef<ImageCodePromptHandle>(null)
  const isScreenActive = useScreenActiveCheck()
  const shopSettings = useShopSettings()
  // Either the shop's settings or the site's configuration can turn on e-mail registration. The
  // same flag adds the sign-in with an e-mail code to the login form.
  const isByEmail = Boolean(shopSettings?.isEmailReg || siteConfigs.isEmailReg)
  // The registration form depends on the shop's record, which may have failed to load when the app started.
  const shop = useLoad(async () => ({ success: await ensureShop() }))
  // E-mail registration turned on by the site's configuration needs just a shop ID, so it works
  // without the shop's settings. In other cases the tab shows the loading state or a retry until
  // the settings arrive.
  const canRegister = shopSettings || (siteConfigs.isEmailReg && getShopId())

  // Agreeing in the dialog stores the consent and ticks the box, but doesn't repeat the attempt:
  // the member has to press the button again.
  const openConsentDialog = () => allowDialog.current?.openDialog()
  const handleLoginAttempt = (account: AccountAndPassword) => {
    if (!isAllow) return openConsentDialog()
    // The callback is async, so the sign-in gets a promise even if the prompt isn't mounted; it
    // then resolves to undefined. The ref is read when the code is requested, not when the attempt
    // starts.
    runSignIn(() =>
      signInWithPassword(account, async (tipKey) => imageCode.current?.ask(tipKey), isScreenActive),
    )
  }
  const handleEmailLoginAttempt = (values: EmailAndCode) => {
    if (!isAllow) return openConsentDialog()
    runSignIn(() => signInWithEmailCode(values, isScreenActive))
  }
  // Registration with a phone number. It differs from the one by e-mail in the endpoint that is
  // passed to `register`, which handles messages and navigation for both.
  const handleRegAttempt = (param: MemberRegistParam) => {
    if (!isAllow) return openConsentDialog()
    runRegistration(() => register(param, mainApi.H5Regist, isScreenActive))
  }
  // Unlike the other handlers, this one tells the form whether the account was created. Without
  // consent the result is undefined, which counts as not registered.
  const handleEmailRegAttempt = async (param: MemberRegistParam) => {
    // Carries the result out of the callback, as `runRegistration` is used just for the busy
    // state. It stays false unless `register` reports success.
    let isRegistered = false
    // `register` waits half a second after a success before it opens the next screen, and awaiting
    // it here keeps the form busy for that time.
    await runRegistration(async () => {
      isRegistered = await register(param, mainApi.registMemberWithEmail, isScreenActive)
    })
    return isRegistered
  }
  // Both calls use the value of the current render, so storage and state receive the same result.
  // Withdrawing consent removes the stored entry, and the next attempt opens the dialog again.
  const toggleAllowAction = () => {
    storeConsent(!isAllow)
    setAllow(!isAllow)
  }

  return (
    <View style={styles.screen}>
      <LoginBackground />
      <ScreenHeader backgroundColor="transparent" onLeftClick={getback} />
      <FormScroll contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <BarTab<Tab>
            type="line"
            scrollable={false}
            options={[
              { label: $t('actions.login'), value: 'login' },
              { label: $t('actions.register'), value: 'reg' },
            ]}
            current={current}
            onCurrentChange={setCurrent}
            activeColor={colors.text}
            defaultColor={colors.text}
            lineUnderlineColor={colors.accent}
            lineUnderlineHeight={3}
            barItemStyle={() => styles.tab}
            barItemTextStyle={(isCurrent) => (isCurrent ? styles.chosenTabText : styles.tabText)}
          />
          {current === 'login' ? (
            <LoginForm
              onLoginAttempt={handleLoginAttempt}
              onEmailLoginAttempt={isByEmail ? handleEmailLoginAttempt : undefined}
              isLoading={isSigningIn}
            />
          ) : !canRegister ? (
            // `error` is not passed, because `LoadStatus` would then ask the visitor to sign in.
            <LoadStatus loading={shop.loading} text={$t('feedback.loadFailed')} onRetry={shop.reload} />
          ) : isByEmail ? (
            <EmailRegForm
              isAllow={isAllow}
              onNeedAgreement={openConsentDialog}
              onRegAttempt={handleEmailRegAttempt}
              isLoading={isRegistering}
              onToggleLoginType={setCurrent}
            />
          ) : (
            <RegForm
              onRegAttempt={handleRegAttempt}
              isLoading={isRegistering}
              onToggleLoginType={setCurrent}
            />
          )}
        </View>
        <View style={styles.consent}>
          <Press role="checkbox" aria-checked={isAllow} onPress={toggleAllowAction} style={styles.consentBox}>
            <CheckCircle isSelected={isAllow} size={18} />
            <Txt style={styles.consentText}>{$t('messages.pleaseReadAndAgree')}</Txt>
          </Press>
          <Agreements />
        </View>
        <BottomInset />
      </FormScroll>
      <AllowDialog ref={allowDialog} onAllowSuccess={(confirmed) => confirmed && setAllow(true)} />
      <ImageCodePrompt ref={imageCode} />
    </View>
  )
}

/**
 * The card fills the width up to a limit and is centred beyond it. The consent row wraps, because
 * the checkbox text and the two links may not fit on one line in every language.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  // The card starts 175 points below the top of the screen, 44 of which are the header.
  content: { flexGrow: 1, paddingTop: tpx(131), paddingHorizontal: tpx(18), paddingBottom: space.xl },
  card: {
    width: '100%',
    maxWidth: tpx(480),
    alignSelf: 'center',
    padding: space.l,
    paddingTop: space.s,
    gap: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
  tab: { flex: 1, height: touchTarget, marginHorizontal: 0 },
  tabText: { fontSize: type.subtitle.fontSize },
  chosenTabText: { fontSize: type.subtitle.fontSize, fontWeight: '700' },
  consent: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: space.s,
  },
  consentBox: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingVertical: space.xs },
  consentText: { ...type.caption, color: colors.textFaint },
})
