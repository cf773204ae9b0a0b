import type { LinkingOptions } from '@react-navigation/native'

/** Phones are opened by their own bridges, never by page addresses. */
export const linking: LinkingOptions<object> | undefined = undefined
