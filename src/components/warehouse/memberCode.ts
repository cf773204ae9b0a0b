import { filterToReplaceTransferText } from '@/services/translation'

/** Warehouses say with these words where the member's code belongs. */
const places = ['{ClientID}', '你的會員', '您的會員ID', '你的会员', '您的会员ID']
/** "Be sure to write it": what is filled in needs no reminder. */
const reminders = /（务必要写上哦）|（務必要寫上哦）/g

const hasPlace = (text: string) => places.some((place) => text.includes(place))

export const fillPlaces = (text: string, memberCode: string) =>
  places.reduce((result, place) => result.replaceAll(place, () => memberCode), text)

/** A warehouse's text as it is for this member. Visitors see where their code will stand. */
export const withMemberCode = (text: string, memberCode?: string) =>
  memberCode ? fillPlaces(text.replace(reminders, ''), memberCode) : text

/** For texts at whose end the code is added anyway. */
export const withoutPlaces = (text: string) =>
  fillPlaces(text.replace(reminders, ''), '')
    .replace(/（）|\(\)/g, '')
    .trim()

/** A text in the language in force, by the translation of its `source`, unless that would lose the code's place. */
export function translatedAddress(text = '', source?: string) {
  const translation = filterToReplaceTransferText(text, source)
  return hasPlace(text) && !hasPlace(translation) ? text : translation
}
