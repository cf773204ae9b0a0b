/**
 * Reads number format and language from the browser: 1.5 becomes "1,5" where the decimal separator
 * is a comma.
 */
export const hasDecimalComma = () => (1.5).toLocaleString().includes(',')

export const deviceLocale = (): string => navigator.languages?.[0] ?? navigator.language ?? 'zh-CN'
