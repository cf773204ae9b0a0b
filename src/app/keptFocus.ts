import type { NavigationState } from '@react-navigation/native'

/** Phones find the way back of their screen readers by themselves. */
export const keepFocus = (_before: NavigationState, _next: NavigationState) => {}
