import type { NavigationProp } from '@react-navigation/native'
import type { ComponentType } from 'react'

import type { ParamsOf, RouteName } from '@/base/pagePaths'

export type ScreenLoader = () => Promise<{ default: ComponentType<any> }>

/** Loaders of the screens by route name. */
export type ScreenMap = Record<string, ScreenLoader>

/**
 * Props that the navigator passes to a screen. Params may come from a URL: then they are strings, and any may be
 * missing.
 */
export interface ScreenProps<Name extends RouteName = RouteName> {
  navigation: NavigationProp<ReactNavigation.RootParamList>
  route: { name: string; params?: Partial<ParamsOf<Name>> }
}
