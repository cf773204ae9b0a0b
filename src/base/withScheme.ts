import { Platform } from 'react-native'

/** Marketplaces write addresses of pictures without a scheme. Pages have one of their own for them. */
export const withScheme = (address: string) =>
  Platform.OS === 'web' || address.includes('http') ? address : `https:${address}`
