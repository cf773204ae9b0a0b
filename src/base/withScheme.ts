import { Platform } from 'react-native'

/** Marketplaces send image URLs without a scheme. On the web, browsers add the scheme themselves. */
export const withScheme = (url: string) =>
  Platform.OS === 'web' || url.includes('http') ? url : `https:${url}`
