/** Members say "香港", not "中国香港". */
export const withoutChina = (name = '') => name.replace('中国', '').replace('中國', '')

/** The names that a region really has: addresses say "-" for a part that does not exist. */
export const placeNames = (names: (string | undefined)[]) => names.filter((name) => name && name !== '-')
