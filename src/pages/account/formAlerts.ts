import { $t } from '@/i18n/language'
import { isSignedOut } from '@/services/envelope'
import { failureText, isToldAlready } from '@/utils/failures'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { askToSignIn } from '@/utils/signInAgain'

import type { Problem } from './problems'

/** The title of every alert of the account forms. */
const warningTitle = () => $t('common.prompt.warningTip')

export const problemText = ({ text, field, min }: Problem) => $t(text, { field: field && $t(field), min })

export const tellProblem = (problem: Problem) => showAlert(warningTitle(), problemText(problem))

/** Says why a call that was made quietly did not succeed. Where the session has ended, offers to sign in. */
export function alertFailure(failure: unknown, otherwise: string, title = warningTitle()) {
  const isSigningIn = navigationService.getCurrentRoute()?.name === 'Login'
  if (isSignedOut(failure) && !isSigningIn) askToSignIn()
  else if (!isToldAlready(failure)) showAlert(title, failureText(failure, otherwise))
}
