import { linking } from './linking'

/** Returns the route that the app opens with, which depends on the URL. */
export function firstRoute(): string {
  const { pathname, search } = window.location
  return linking?.getStateFromPath?.(pathname + search, linking.config)?.routes.at(-1)?.name ?? 'MainTabs'
}
