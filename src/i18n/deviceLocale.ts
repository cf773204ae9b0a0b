import { getLocales } from 'expo-localization'

/** Whether the device's number keyboard has a comma in place of the decimal point. */
export const hasDecimalComma = () => getLocales()[0]?.decimalSeparator === ','

export const deviceLocale = (): string => getLocales()[0]?.languageTag ?? 'zh-CN'
