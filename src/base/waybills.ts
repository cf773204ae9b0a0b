/** Matches a space between two complete waybill numbers, each with at least 8 characters and a digit. */
const spaceBetweenNumbers = /(?=\S*\d)([^\s,;、]{8,})\s+(?=\S*\d)(?=[^\s,;、]{8})/g

/**
 * Normalises an entered waybill number to the form printed on the parcel, by which the warehouse finds its owner: ＳＦ１
 * becomes SF1, spaces and invisible characters are removed. Two numbers are separated by a comma, since a single-line
 * field turns line breaks into spaces.
 */
export const normalizeWaybill = (typed: string) =>
  typed
    .normalize('NFKC')
    .replace(/[\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u206F]/g, '')
    .replace(spaceBetweenNumbers, '$1,')
    .replace(/\s/g, '')

/** Parses the waybill field of one order, whose goods may come in several parcels. */
export const parseWaybills = (typed: string) =>
  normalizeWaybill(typed)
    .split(/[,;、]/)
    .filter(Boolean)

/** Parses a pasted list of waybill numbers, in which every space separates two numbers. */
export const parsePastedWaybills = (pasted: string) => pasted.split(/\s/).flatMap(parseWaybills)
