import type { ComponentType } from 'react'

export type ScreenLoader = () => Promise<{ default: ComponentType<any> }>

/** Route name to the code of its screen. */
export type ScreenMap = Record<string, ScreenLoader>
