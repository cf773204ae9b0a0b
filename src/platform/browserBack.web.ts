import { pagesBefore } from './historyFloor'

/** Goes back in the browser and tells whether there was a page to go back to. */
export function browserBack(): boolean {
  if (!pagesBefore()) return false
  window.history.back()
  return true
}
