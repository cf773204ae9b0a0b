import type { LinkingOptions } from '@react-navigation/native'

/** On native, no URL opens a screen. */
export const linking: LinkingOptions<object> | undefined = undefined
