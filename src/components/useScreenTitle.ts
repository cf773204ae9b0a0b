import type { Ref } from 'react'
import type { TextInstance } from 'react-native'

/** Native: screen readers announce new screens themselves. */
export const useScreenTitle = (_title: string): Ref<TextInstance> | undefined => undefined

/** Web only. */
export const focusNextTitle = (_focused?: Element | null) => {}
