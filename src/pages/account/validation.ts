/** A validation error. `text` and `field` are translation keys: the message and the name of the text field. */
export interface ValidationError {
  text: string
  field?: string
  /** Minimum number of characters. */
  min?: number
}

export const missing = (field: string): ValidationError => ({
  text: 'common.formCheck.pleaseInput{field}',
  field,
})

export const isEmailAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

export function validateEmailField(address: string): ValidationError | undefined {
  if (!address) return missing('text.email')
  if (!isEmailAddress(address)) return { text: 'common.formCheck.pleaseInputCorrectEmail' }
}

export const minPasswordLength = 6

export function validateNewPassword(password: string, confirmation: string): ValidationError | undefined {
  if (password.length < minPasswordLength) {
    return { text: 'common.formCheck.passwordMinLength', min: minPasswordLength }
  }
  if (password !== confirmation) return { text: 'common.formCheck.passwordNotMatch' }
}
