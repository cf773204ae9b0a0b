/** Removes "China" from the name of a region: members say "香港", not "中国香港". */
export const withoutChina = (name = '') => name.replace('中国', '').replace('中國', '')

/** Removes missing names: addresses contain "-" for a level that a region doesn't have. */
export const placeNames = (names: (string | undefined)[]) => names.filter((name) => name && name !== '-')
