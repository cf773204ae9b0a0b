import { BackHandler } from 'react-native'

/** Hears Android's back button. The handler returns false to leave it to others. */
export function listenForClose(handler: () => boolean) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler)
  return () => subscription.remove()
}
