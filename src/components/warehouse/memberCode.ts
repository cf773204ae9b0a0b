import { filterToReplaceTransferText } from '@/services/translation'

/** Placeholders for the member's code in the texts of warehouses. */
const placeholders = ['{ClientID}', '你的會員', '您的會員ID', '你的会员', '您的会员ID']
/** Notes that say "be sure to write it". They are removed once the member's code has been filled in. */
const reminders = /（务必要写上哦）|（務必要寫上哦）/g

const hasPlaceholder = (text: string) => placeholders.some((placeholder) => text.includes(placeholder))

export const fillPlaceholders = (text: string, memberCode: string) =>
  placeholders.reduce((result, placeholder) => result.replaceAll(placeholder, () => memberCode), text)

/** Fills the member's code into a text. Visitors see the placeholder. */
export const withMemberCode = (text: string, memberCode?: string) =>
  memberCode ? fillPlaceholders(text.replace(reminders, ''), memberCode) : text

/** Removes the placeholders for the member's code, for texts to which the code is appended anyway. */
export const removePlaceholders = (text: string) =>
  fillPlaceholders(text.replace(reminders, ''), '')
    .replace(/（）|\(\)/g, '')
    .trim()

/**
 * Translates an address whose original text is `source`. Returns it untranslated if the translation lacks the
 * placeholder for the member's code.
 */
export function translatedAddress(text = '', source?: string) {
  const translation = filterToReplaceTransferText(text, source)
  return hasPlaceholder(text) && !hasPlaceholder(translation) ? text : translation
}
