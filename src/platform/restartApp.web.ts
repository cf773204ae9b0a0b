/*
 * Leaves the current page for the root under `h5Prefix`, through the browser itself.
 */
import { h5Prefix } from '@/base/pagePaths'

export async function restartApp() {
  window.location.assign(`${h5Prefix}/`)
}
