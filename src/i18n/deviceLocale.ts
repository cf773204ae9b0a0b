import { getLocales } from 'expo-localization'

/** Whether the member's keyboards offer a comma, and no point, for 12,5. */
export const hasDecimalComma = () => getLocales()[0]?.decimalSeparator === ','

export const deviceLocale = (): string => getLocales()[0]?.languageTag ?? 'zh-CN'
