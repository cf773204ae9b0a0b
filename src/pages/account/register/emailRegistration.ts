import type { MemberRegistParam } from '@/services/mainApi/types'

import { emailProblem, missing, shortestPassword, type Problem } from '../problems'

export interface EmailRegistration {
  email: string
  password: string
  confirmPassword: string
  inviteCode: string
}

const longestPassword = 20

export const trimmed = ({ email, password, confirmPassword, inviteCode }: EmailRegistration) => ({
  email: email.trim(),
  password: password.trim(),
  confirmPassword: confirmPassword.trim(),
  inviteCode: inviteCode.trim(),
})

/** The first thing that keeps the form from being sent. */
export function findProblem({ email, password, confirmPassword }: EmailRegistration): Problem | undefined {
  const wrongEmail = emailProblem(email)
  if (wrongEmail) return wrongEmail
  if (!password) return missing('text.password')
  if (password.length < shortestPassword || password.length > longestPassword) {
    return { text: 'messages.passwordTooShort' }
  }
  if (!confirmPassword) return missing('text.confirmPassword')
  if (password !== confirmPassword) return { text: 'common.formCheck.passwordNotMatch' }
}

/** What the back end gets. The address is the account's name, too. */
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
