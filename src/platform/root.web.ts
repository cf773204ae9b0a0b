import { registerRootComponent } from 'expo'
import { flushSync } from 'react-dom'

/** Draws at once: replies and scripts that come in now would go first otherwise. */
export const drawRoot = (Root: Parameters<typeof registerRootComponent>[0]) =>
  flushSync(() => registerRootComponent(Root))
