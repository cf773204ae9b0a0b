/*
 * Lets a member set a new password with a code sent by e-mail. The typed texts are trimmed and
 * validated, then the server checks the code, and only after that is the password replaced.
 * Problems with the input and failed requests are shown separately, and both leave the form open
 * for another try. After a success, the form shows a toast and returns to the former screen,
 * staying busy until then.
 */
import { StyleSheet, View } from 'react-native'

import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useDelayedGoBack } from '@/components/useDelayedGoBack'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { rethrowUnconfirmed } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { getback } from '@/utils/navigation'

import { currentShopId } from './currentShop'
import { useEmailCode } from './emailCode'
import { showErrorAlert, showValidationError } from './formAlerts'
import { validateEmailField, missing, validateNewPassword, type ValidationError } from './validation'
import { EmailCodeRow } from './EmailCodeRow'
import { EmailRow, PasswordRow } from './InputRow'
import { useFields } from './useFields'

/**
 * Used both for the delayed return and for the wait that keeps the form busy. With a shorter wait,
 * the button would work again before the screen closes.
 */
const toastTimeMs = 1500
/**
 * Its keys are the names that `field` accepts, and `Form` is derived from it, so a new field
 * starts here.
 */
const emptyForm = { email: '', verificationCode: '', newPassword: '', confirmPassword: '' }
type Form = typeof emptyForm

/**
 * Returns only the first problem, in the order of the rows. With a valid address, an empty code is
 * reported even if the two passwords differ. An empty new password is reported as missing before
 * it is compared with its confirmation.
 */
const validateForm = ({
  email,
  verificationCode,
  newPassword,
  confirmPassword,
}: Form): ValidationError | undefined =>
  validateEmailField(email) ??
  (verificationCode ? undefined : missing('text.verificationCode')) ??
  (newPassword ? undefined : missing('text.newPassword')) ??
  validateNewPassword(newPassword, confirmPassword)

/** Sets the new password. Returns `false` if the verification code is wrong, and throws other errors. */
async function resetPassword({ email, verificationCode: code, newPassword }: Form): Promise<boolean> {
  // Read once, so that the code is checked and the password changed for the same shop.
  const shopId = currentShopId()
  const options = { quiet: true }
  // The code is checked on its own first, so that a reply without success can be shown as a wrong
  // code. A rejected request isn't caught here and reaches the caller's error alert.
  const check = await mainApi.verifyEmailCode({ param: { email, code, shopId } }, options)
  if (!check?.success) {
    showValidationError({ text: 'common.formCheck.verificationCodeIncorrect' })
    return false
  }
  // Only this request changes the account. If it is rejected, the password may already have been
  // replaced, hence the separate message for an unconfirmed result.
  const reply = await mainApi
    .restPasswordByEmail({ param: { shopId, email, code, newPassword } }, options)
    .catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))
  // The reply itself is thrown, so `showErrorAlert` receives what the server answered.
  if (!reply?.success) throw reply
  return true
}

/** Form for members who have forgotten their password. They confirm the new one with a code sent by e-mail. */
export default function FindPasswordForm() {
  const { typed, field } = useFields(emptyForm)
  const [busy, run] = useBusy()
  const code = useEmailCode({ showsSent: false })
  const goBackLater = useDelayedGoBack()
  const isScreenActive = useScreenActiveCheck()

  const confirmResetPassword = () =>
    run(async () => {
      // Trims the passwords as well: ` abc ` is validated and sent as `abc`. The typed texts
      // themselves stay as they are. The cast is needed because `Object.fromEntries` loses the key
      // names.
      const form = Object.fromEntries(
        Object.entries(typed).map(([name, text]) => [name, text.trim()]),
      ) as Form
      const problem = validateForm(form)
      if (problem) return showValidationError(problem)
      try {
        // `false` means that the message about the code has already been shown.
        if (!(await resetPassword(form))) return
      } catch (failure) {
        return showErrorAlert(failure, 'messages.passwordResetFailed')
      }
      showToast($t('messages.passwordResetSuccess'))
      // The member may have left during the requests. Going back would then close a different
      // screen, so only the toast is shown.
      if (!isScreenActive()) return
      goBackLater(toastTimeMs)
      // The button stays disabled until the screen closes: the code has been used, so a second tap would fail.
      await new Promise((resolve) => setTimeout(resolve, toastTimeMs))
    })

  // The last password row gets the same handler as the button.
  return (
    <View style={styles.screen}>
      <ScreenHeader />
      <FormScroll contentContainerStyle={styles.content}>
        <View style={styles.head}>
          <Txt role="heading" style={type.title}>
            {$t('login.findPassword')}
          </Txt>
          <Txt style={styles.subtitle}>{$t('login.findPasswordDescription')}</Txt>
        </View>
        <EmailRow {...field('email')} />
        <EmailCodeRow
          icon="msgcode"
          email={typed.email}
          code={code}
          sendText={$t('actions.getCode')}
          {...field('verificationCode')}
        />
        <PasswordRow
          name="text.newPassword"
          autoComplete="new-password"
          textContentType="newPassword"
          {...field('newPassword')}
        />
        <PasswordRow
          name="text.confirmPassword"
          autoComplete="new-password"
          textContentType="newPassword"
          {...field('confirmPassword', confirmResetPassword)}
        />
        <PrimaryButton
          text={$t('actions.resetPassword')}
          busy={busy}
          busyText={$t('messages.loading')}
          onPress={confirmResetPassword}
          style={styles.button}
        />
        <Press small role="link" onPress={getback} style={styles.back}>
          <Txt style={styles.backText}>{$t('actions.backToLogin')}</Txt>
        </Press>
        <BottomInset />
      </FormScroll>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  content: { gap: space.m, padding: space.l },
  head: { alignItems: 'center', gap: space.xs, marginBottom: space.l },
  subtitle: { ...type.body, color: colors.textFaint },
  button: { marginTop: space.l },
  back: { alignSelf: 'center', marginTop: space.s },
  backText: { ...type.body, color: colors.accent, textDecorationLine: 'underline' },
})
