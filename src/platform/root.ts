import { registerRootComponent } from 'expo'

/** Native: React Native renders the root itself, as soon as it is registered. */
export const drawRoot = registerRootComponent
