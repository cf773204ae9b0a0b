import type { LinkingOptions } from '@react-navigation/native'

/** Native: URLs don't open screens. */
export const linking: LinkingOptions<object> | undefined = undefined
