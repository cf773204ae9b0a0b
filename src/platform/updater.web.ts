import type { BundleUpdate } from './updater'

export class UpdateRefused extends Error {}

/** A page is always the newest one. */
export async function installUpdate(_: BundleUpdate) {
  throw new UpdateRefused('pages need no packages')
}
