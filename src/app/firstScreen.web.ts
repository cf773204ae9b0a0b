import { linking } from './linking'

/** The route that the app opens with, from the URL. */
export function firstRoute(): string {
  const { pathname, search } = window.location
  return linking?.getStateFromPath?.(pathname + search, linking.config)?.routes.at(-1)?.name ?? 'MainTabs'
}
