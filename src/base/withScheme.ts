import { Platform } from 'react-native'

/** Marketplaces send image URLs without a scheme. On the web, browsers add it themselves. */
export const withScheme = (address: string) =>
  Platform.OS === 'web' || address.includes('http') ? address : `https:${address}`
