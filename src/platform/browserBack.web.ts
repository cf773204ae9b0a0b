import { historyDepth } from './historyGuard'

/** Goes back in the browser history. Returns `false` if the history has no earlier entry of the app. */
export function browserBack(): boolean {
  if (!historyDepth()) return false
  window.history.back()
  return true
}
