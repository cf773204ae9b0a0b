import { hasPageBefore } from './historyFloor'

/** Goes back in the browser and tells whether there was a page to go back to. */
export function browserBack(): boolean {
  if (!hasPageBefore()) return false
  window.history.back()
  return true
}
