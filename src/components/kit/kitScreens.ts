import type { ScreenMap } from '../screenMap'

/** Screen with all shared components. Only in development and demo builds. */
export const kitScreens: ScreenMap =
  __DEV__ || process.env.EXPO_PUBLIC_KIT === '1' ? { Kit: () => import('./KitPage') } : {}

export const kitPaths = kitScreens.Kit ? { Kit: 'apph5/kit' } : {}
