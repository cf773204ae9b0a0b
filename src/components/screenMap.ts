import type { NavigationProp } from '@react-navigation/native'
import type { ComponentType } from 'react'

import type { ParamsOf, RouteName } from '@/base/pagePaths'

export type ScreenLoader = () => Promise<{ default: ComponentType<any> }>

/** Route name to the code of its screen. */
export type ScreenMap = Record<string, ScreenLoader>

/** What the stack hands to a screen. Parameters may come from a page address: texts, and any may be absent. */
export interface ScreenProps<Name extends RouteName = RouteName> {
  navigation: NavigationProp<ReactNavigation.RootParamList>
  route: { name: string; params?: Partial<ParamsOf<Name>> }
}
