import { registerRootComponent } from 'expo'

/** A phone asks for its root view by itself, as soon as the code runs. */
export const drawRoot = registerRootComponent
