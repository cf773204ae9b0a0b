import type { ScreenLoader } from '@/components/screenMap'

/** Views of the features that page designs may place by name. `app/` fills this when the client starts. */
const views: Record<string, ScreenLoader> = {}

export const registerFeatureViews = (given: Record<string, ScreenLoader>) => void Object.assign(views, given)

export const featureView = (name: string): ScreenLoader | undefined =>
  Object.hasOwn(views, name) ? views[name] : undefined
