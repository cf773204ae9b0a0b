import { historyDepth } from './historyGuard'

/** Goes back in the browser history. Returns `false` if the app has no earlier entry there. */
export function browserBack(): boolean {
  if (!historyDepth()) return false
  window.history.back()
  return true
}
