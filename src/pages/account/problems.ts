/** What stops a form: a text and the name of the field it speaks of, both as keys. */
export interface Problem {
  text: string
  field?: string
  /** The fewest characters that the field takes. */
  min?: number
}

export const missing = (field: string): Problem => ({ text: 'common.formCheck.pleaseInput{field}', field })

export const isEmailAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

export function emailProblem(address: string): Problem | undefined {
  if (!address) return missing('text.email')
  if (!isEmailAddress(address)) return { text: 'common.formCheck.pleaseInputCorrectEmail' }
}

export const shortestPassword = 6

export function newPasswordProblem(password: string, again: string): Problem | undefined {
  if (password.length < shortestPassword) {
    return { text: 'common.formCheck.passwordMinLength', min: shortestPassword }
  }
  if (password !== again) return { text: 'common.formCheck.passwordNotMatch' }
}
