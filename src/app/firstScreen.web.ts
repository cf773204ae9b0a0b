import { linking } from './linking'

/** The route with which this start opens: the address of the page names it. */
export function firstRoute(): string {
  const { pathname, search } = window.location
  return linking?.getStateFromPath?.(pathname + search, linking.config)?.routes.at(-1)?.name ?? 'MainTabs'
}
