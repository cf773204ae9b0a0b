import type { NavigationState } from '@react-navigation/native'

/** Phones find the way back of their screen readers by themselves. */
export const restoreFocus = (_before: NavigationState, _next: NavigationState) => {}
