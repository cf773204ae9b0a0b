import { createContext } from 'react'

/** An overlay ends above the keyboard, so what it holds needs no room of its own. */
export const InOverlayContext = createContext(false)
