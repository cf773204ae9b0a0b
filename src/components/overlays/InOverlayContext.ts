import { createContext } from 'react'

/** Whether a component is inside an overlay. Overlays end above the keyboard, so their content needn't avoid it. */
export const InOverlayContext = createContext(false)
