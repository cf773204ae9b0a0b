import type { NavigationState } from '@react-navigation/native'

/** Native: screen readers restore their focus themselves. */
export const restoreFocus = (_before: NavigationState, _next: NavigationState) => {}
