import { reloadAsync } from 'expo-updates'
import { DevSettings } from 'react-native'

/** Starts the app anew, from its first screen. */
export async function restartApp() {
  if (__DEV__) DevSettings.reload()
  else await reloadAsync()
}
