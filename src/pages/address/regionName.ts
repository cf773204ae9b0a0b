/** Members say "香港", not "中国香港". */
export const withoutChina = (name = '') => name.replace('中国', '').replace('中國', '')
