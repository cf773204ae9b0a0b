import { reloadAppAsync } from 'expo'

/** Starts the app anew, from its first screen. */
export const restartApp = () => reloadAppAsync()
