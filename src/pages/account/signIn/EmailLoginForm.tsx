/*
 * Shows an e-mail field and a code field, and passes their trimmed values to `onLoginAttempt` once
 * they are valid. The sign-in itself and the busy state belong to the parent.
 */
import { PrimaryButton } from '@/components/PrimaryButton'
import { $t } from '@/i18n/language'

import { useEmailCode } from '../emailCode'
import { showValidationError } from '../formAlerts'
import { validateEmailField, missing } from '../validation'
import { EmailCodeRow } from '../EmailCodeRow'
import type { EmailAndCode } from './emailSignIn'
import { EmailRow } from '../InputRow'
import { useFields } from '../useFields'

interface EmailLoginFormProps {
  onLoginAttempt: (values: EmailAndCode) => void
  isLoading?: boolean
}

/** Form to sign in with a code sent by e-mail, without a password. */
export function EmailLoginForm({ onLoginAttempt, isLoading = false }: EmailLoginFormProps) {
  const { typed, field } = useFields({ email: '', code: '' })
  const code = useEmailCode()

  const handleLogin = () => {
    const values = { email: typed.email.trim(), code: typed.code.trim() }
    // The address is checked first, and `??` moves on to the code only if the address has no
    // problem. With both fields empty, the member therefore sees one message, about the address.
    const problem =
      validateEmailField(values.email) ?? (values.code ? undefined : missing('text.verificationCode'))
    if (problem) showValidationError(problem)
    else onLoginAttempt(values)
  }
  return (
    <>
      <EmailRow {...field('email')} />
      <EmailCodeRow
        email={typed.email}
        code={code}
        sendText={$t('actions.sendCode')}
        tight
        {...field('code', handleLogin)}
      />
      <PrimaryButton
        text={$t('actions.login')}
        busyText={$t('messages.submiting')}
        busy={isLoading}
        onPress={handleLogin}
      />
    </>
  )
}
