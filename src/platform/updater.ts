import type { NativeModule } from 'react-native'

import { updatePublicKey } from '@/config/site'

import { findBridge, listenTo } from './bridges'
import { fileAt } from './fileAt'

interface Progress {
  received: number | string
  total: number | string
}

/** What the native side offers for packages that replace the running one. */
interface BundleUpdater extends NativeModule {
  /** Resolves with the path of the package, and sends `onBundleProgress` on the way. */
  download(url: string): Promise<string>
  install(file: string, version: string, options: { restartAfterInstall: boolean }): Promise<void>
}

interface BundleUpdate {
  url: string
  version: number | string
  /** Ed25519 over the version, a line break and the package, in Base64: an old package keeps its number. */
  signature?: string
  onProgress: (progress: Progress) => void
}

/** Nothing was installed, and the member should know. */
export class UpdateRefused extends Error {}

const bytesOf = (base64: string) => Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))

async function isSigned(file: string, version: string, signature: string) {
  const [{ ed25519 }, bytes] = await Promise.all([import('@noble/curves/ed25519.js'), fileAt(file).bytes()])
  const head = new TextEncoder().encode(`${version}\n`)
  const signed = new Uint8Array(head.length + bytes.length)
  signed.set(head)
  signed.set(bytes, head.length)
  try {
    return ed25519.verify(bytesOf(signature), signed, bytesOf(updatePublicKey))
  } catch {
    return false
  }
}

/** Downloads a package, checks who made it, installs it and restarts the app on it. */
export async function installUpdate({ url, version, signature, onProgress }: BundleUpdate) {
  const updater = findBridge<BundleUpdater>('BundleUpdater')
  if (!updater) throw new UpdateRefused('this build has no updater')
  if (!updatePublicKey || !signature) throw new UpdateRefused('only signed packages are installed')
  if (!url.startsWith('https://')) throw new UpdateRefused('packages come over https only')
  const progress = listenTo(updater, 'onBundleProgress', onProgress)
  const file = await updater.download(url).finally(() => progress.remove())
  // The check stops everything for a moment. First the member reads that it runs.
  await new Promise((resolve) => setTimeout(resolve, 30))
  if (!(await isSigned(file, String(version), signature)))
    throw new UpdateRefused('the signature does not fit the package')
  await updater.install(file, String(version), { restartAfterInstall: true })
}
