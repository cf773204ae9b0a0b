import { historyDepth } from './historyGuard'

/** Goes back in the browser and tells whether there was a page to go back to. */
export function browserBack(): boolean {
  if (!historyDepth()) return false
  window.history.back()
  return true
}
