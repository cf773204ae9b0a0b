/*
 * Checks the values of the e-mail registration form and builds the request that registers the
 * member. No function here keeps state or calls another: raw values have to pass through `trimmed`
 * first, because neither `validateRegistration` nor `emailRegistParam` removes spaces.
 */
import type { MemberRegistParam } from '@/services/mainApi/types'

import { validateEmailField, missing, minPasswordLength, type ValidationError } from '../validation'

export interface EmailRegistration {
  email: string
  password: string
  confirmPassword: string
  inviteCode: string
}

const maxPasswordLength = 20

export const trimmed = ({ email, password, confirmPassword, inviteCode }: EmailRegistration) => ({
  email: email.trim(),
  password: password.trim(),
  confirmPassword: confirmPassword.trim(),
  inviteCode: inviteCode.trim(),
})

/**
 * Returns the first problem, in the order e-mail, password, confirmation, or undefined if there is
 * none. The invite code isn't checked because it is optional: `emailRegistParam` omits the key
 * when the text is empty.
 */
export function validateRegistration({
  email,
  password,
  confirmPassword,
}: EmailRegistration): ValidationError | undefined {
  const emailError = validateEmailField(email)
  if (emailError) return emailError
  if (!password) return missing('text.password')
  if (password.length < minPasswordLength || password.length > maxPasswordLength) {
    return { text: 'messages.passwordTooShort' }
  }
  if (!confirmPassword) return missing('text.confirmPassword')
  if (password !== confirmPassword) return { text: 'common.formCheck.passwordNotMatch' }
}

/** Returns the request data of the registration. The e-mail address is also the name of the account. */
export const emailRegistParam = (
  { email, password, confirmPassword, inviteCode }: EmailRegistration,
  emailCode: string,
  shopId: string,
): MemberRegistParam => ({
  account: email,
  email,
  emailCode,
  shopId,
  passwd: password,
  confirmPasswd: confirmPassword,
  source: 'EMAIL',
  ...(inviteCode && { inviteCode }),
})
