import type { ScreenMap } from '../screenMap'

/** The page of all shared components, only in development and demonstration builds. */
export const kitScreens: ScreenMap =
  __DEV__ || process.env.EXPO_PUBLIC_KIT === '1' ? { Kit: () => import('./KitPage') } : {}

export const kitPaths = kitScreens.Kit ? { Kit: 'apph5/kit' } : {}
