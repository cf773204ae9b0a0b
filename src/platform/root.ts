import { registerRootComponent } from 'expo'

/** Native: React Native renders the root component as soon as it is registered. */
export const renderRoot = registerRootComponent
