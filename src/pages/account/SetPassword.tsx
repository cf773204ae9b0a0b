/*
 * Lets a signed-in member replace their password. `submit` checks the typed values, sends them
 * with the member's id and reports the result. Only a confirmed success clears the fields and
 * leaves the screen after a short delay; each problem before that returns early, so the member can
 * correct the input and try again.
 */
import { StyleSheet, View } from 'react-native'

import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useDelayedGoBack } from '@/components/useDelayedGoBack'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { getTransfersTextByKey } from '@/services/translation'
import { getStore } from '@/store/store'
import { errorText, rethrowUnconfirmed } from '@/utils/errors'
import { showToast } from '@/utils/messages'

import { PasswordRow } from './InputRow'
import { showErrorAlert, validationErrorText } from './formAlerts'
import { validateNewPassword, minPasswordLength } from './validation'
import { useFields } from './useFields'

/**
 * Shared by the delayed return and the wait at the end of `submit`, which must last equally long.
 */
const toastTimeMs = 1500

export default function SetPassword() {
  const { typed, field, clear } = useFields({ password: '', pwd1: '', pwd2: '' })
  const [busy, run] = useBusy()
  const goBackLater = useDelayedGoBack()

  // Runs inside `run`, whose `busy` flag feeds the confirm button. The last password field
  // receives this function too, so the checks can't rely on the button being disabled.
  const submit = () =>
    run(async () => {
      const { password } = typed
      // The sign-in trims passwords, so spaces around a new password are removed.
      const pwd1 = typed.pwd1.trim()
      const pwd2 = typed.pwd2.trim()
      // The button only requires the two new passwords, so a missing current one is caught here.
      if (!password) return showToast($t('messages.pleaseInput', { text: $t('text.password') }))
      // Works on the trimmed values, the same ones that are sent, so spaces don't count towards
      // the minimum length. A result means the input was refused, and no request is made.
      const problem = validateNewPassword(pwd1, pwd2)
      if (problem) return showToast(validationErrorText(problem))
      try {
        // Read from the store at the time of submitting, not when the screen was rendered.
        const { id } = getStore().user
        const reply = await mainApi
          .modifyPwd({ param: { password, pwd1, pwd2, id } }, { quiet: true })
          .catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))
        // A request can complete and still be refused. A missing reply also ends here, because of
        // the optional chaining.
        if (!reply?.success) return showToast(errorText(reply, 'messages.updateFailed'))
        // Prefers the translated message from the reply and falls back to the general success text
        // if there is none.
        showToast(getTransfersTextByKey(reply.msg || reply.message) || $t('messages.updateSuccess'))
      } catch (failure) {
        // The return matters: without it a failed request would go on to clear the form and leave
        // the screen.
        return showErrorAlert(failure, 'messages.updateFailed', $t('common.tip'))
      }
      clear()
      goBackLater(toastTimeMs)
      // Keeps the task pending until the screen is due to close. Otherwise it would finish at once
      // and the form would be usable again during the delay.
      await new Promise((resolve) => setTimeout(resolve, toastTimeMs))
    })

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('setting.modifyingPassword')} />
      <FormScroll contentContainerStyle={styles.content}>
        <View>
          <Txt role="heading" style={type.title}>
            {$t('setting.modifyingPassword')}
          </Txt>
          <Txt style={styles.tip}>{$t('common.formCheck.passwordMinLength', { min: minPasswordLength })}</Txt>
        </View>
        <PasswordRow autoComplete="current-password" textContentType="password" {...field('password')} />
        <PasswordRow
          name="text.newPassword"
          autoComplete="new-password"
          textContentType="newPassword"
          {...field('pwd1')}
        />
        <PasswordRow
          name="text.confirmPassword"
          autoComplete="new-password"
          textContentType="newPassword"
          {...field('pwd2', submit)}
        />
        <PrimaryButton
          text={$t('actions.confirm')}
          busy={busy}
          disabled={!typed.pwd1 || !typed.pwd2}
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
  content: { gap: space.m, padding: space.l },
  tip: { ...type.body, color: colors.textFaint },
  button: { marginTop: space.l },
})
