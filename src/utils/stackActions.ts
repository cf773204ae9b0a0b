import { StackActions as anyActions } from '@react-navigation/native'

import type { Handed, RouteName } from '@/base/pagePaths'

/** The actions of the navigation package take any name and any parameters; these know the screens. */
export const StackActions = {
  replace: <Name extends RouteName>(name: Name, ...[params]: Handed<Name>) =>
    anyActions.replace(name, params),
  popTo: <Name extends RouteName>(name: Name, ...[params]: Handed<Name>) => anyActions.popTo(name, params),
}
