/** Each is long enough to be a whole one. */
const blankBetweenNumbers = /(?=\S*\d)([^\s,;、]{8,})\s+(?=\S*\d)(?=[^\s,;、]{8})/g

/**
 * A waybill number as it is printed on the parcel, by which the warehouse finds whose it is. Chinese and Japanese
 * keyboards write ＳＦ１ for SF1, and what is copied from a page brings blanks and invisible marks along. Two numbers stay
 * two, though a field of one line turns the line break between them into a blank.
 */
export const waybillNumber = (typed: string) =>
  typed
    .normalize('NFKC')
    .replace(/[\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u206F]/g, '')
    .replace(blankBetweenNumbers, '$1,')
    .replace(/\s/g, '')

/** What the field of one order holds, whose goods may come in several parcels. */
export const parseWaybills = (typed: string) =>
  waybillNumber(typed)
    .split(/[,;、]/)
    .filter(Boolean)

/** The numbers of a pasted list, in its order. Blanks are between them. */
export const parsePastedWaybills = (pasted: string) => pasted.split(/\s/).flatMap(parseWaybills)
