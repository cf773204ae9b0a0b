/**
 * A waybill number as it is printed on the parcel, by which the warehouse finds whose it is. Chinese and Japanese
 * keyboards write ＳＦ１ for SF1, and what is copied from a page brings blanks and invisible marks along.
 */
export const waybillNumber = (typed: string) =>
  typed.normalize('NFKC').replace(/[\s\u00AD\u200B-\u200F\u202A-\u202E\u2060-\u206F]/g, '')

/** What the field of one order holds, whose goods may come in several parcels. Blanks are within a number. */
export const typedWaybills = (typed: string) =>
  waybillNumber(typed)
    .split(/[,;、]/)
    .filter(Boolean)

/** The numbers of a pasted list, in its order. Blanks are between them. */
export const pastedWaybills = (pasted: string) => pasted.split(/\s/).flatMap(typedWaybills)
