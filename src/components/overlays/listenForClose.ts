import { BackHandler } from 'react-native'

/** Calls `handler` on Android's back button. If it returns `false`, the next listener is called. */
export function listenForClose(handler: () => boolean) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
