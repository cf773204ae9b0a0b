import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'
import { errorText, isAlreadyShown } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { promptSignIn } from '@/utils/signInPrompt'

import type { ValidationError } from './validation'

const warningTitle = () => $t('common.prompt.warningTip')

export const validationErrorText = ({ text, field, min }: ValidationError) =>
  $t(text, { field: field && $t(field), min })

export const showValidationError = (problem: ValidationError) =>
  showAlert(warningTitle(), validationErrorText(problem))

/**
 * Shows the error of a request that was sent with `quiet`. After a 401, shows the sign-in prompt instead, except on the
 * sign-in screen.
 */
export function showErrorAlert(failure: unknown, fallback: string, title = warningTitle()) {
  const isSigningIn = navigationService.getCurrentRoute()?.name === 'Login'
  if (isUnauthorized(failure) && !isSigningIn) promptSignIn()
  else if (!isAlreadyShown(failure)) showAlert(title, errorText(failure, fallback))
}
