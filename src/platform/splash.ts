/*
 * Rejections are swallowed, so a failing splash screen causes no unhandled errors.
 */
import * as SplashScreen from 'expo-splash-screen'

export const holdSplash = () => void SplashScreen.preventAutoHideAsync().catch(() => {})
export const hideSplash = () => void SplashScreen.hideAsync().catch(() => {})
