import { StackActions as anyActions } from '@react-navigation/native'

import type { ScreenArgs, RouteName } from '@/base/pagePaths'

/** React Navigation's actions with checked names and parameters of screens. */
export const StackActions = {
  replace: <Name extends RouteName>(name: Name, ...[params]: ScreenArgs<Name>) =>
    anyActions.replace(name, params),
  popTo: <Name extends RouteName>(name: Name, ...[params]: ScreenArgs<Name>) =>
    anyActions.popTo(name, params),
}
