import { getLocales } from 'expo-localization'

export const deviceLocale = (): string => getLocales()[0]?.languageTag ?? 'zh-CN'
