import { updatePublicKey } from '@/config/site'

import { findBridge, listenTo, type EventBridge } from './bridges'
import { fileAt } from './fileAt'

interface Progress {
  received: number | string
  total: number | string
}

/** Native module that replaces the JavaScript code of the app. */
interface BundleUpdater extends EventBridge {
  /** Resolves to the path of the downloaded package. Emits `onBundleProgress` during the download. */
  download(url: string): Promise<string>
  install(file: string, version: string, options: { restartAfterInstall: boolean }): Promise<void>
}

interface BundleUpdate {
  url: string
  version: number | string
  /**
   * Ed25519 signature in Base64 of the version, a line break and the package. The version is signed, too, so that an
   * old package can't be passed off as a new one.
   */
  signature?: string
  onProgress: (progress: Progress) => void
}

/**
 * Thrown if the build or the package doesn't allow the update: retrying is useless, unlike after a connection error.
 */
export class UpdateError extends Error {}

const decodeBase64 = (base64: string) => Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))

async function isSigned(file: string, version: string, signature: string) {
  const [{ ed25519 }, bytes] = await Promise.all([import('@noble/curves/ed25519.js'), fileAt(file).bytes()])
  const versionLine = new TextEncoder().encode(`${version}\n`)
  const signed = new Uint8Array(versionLine.length + bytes.length)
  signed.set(versionLine)
  signed.set(bytes, versionLine.length)
  try {
    return ed25519.verify(decodeBase64(signature), signed, decodeBase64(updatePublicKey))
  } catch {
    return false
  }
}

/** Downloads an update, checks its signature, installs it and restarts the app. */
export async function installUpdate({ url, version, signature, onProgress }: BundleUpdate) {
  const updater = findBridge<BundleUpdater>('BundleUpdater')
  if (!updater) throw new UpdateError('this build has no updater')
  if (!updatePublicKey || !signature) throw new UpdateError('only signed packages are installed')
  if (!url.startsWith('https://')) throw new UpdateError('packages are only downloaded by HTTPS')
  const progress = listenTo(updater, 'onBundleProgress', onProgress)
  const file = await updater.download(url).finally(() => progress.remove())
  // The signature check blocks rendering, so the screen gets time to show the progress first.
  await new Promise((resolve) => setTimeout(resolve, 30))
  if (!(await isSigned(file, String(version), signature))) throw new UpdateError('the signature is invalid')
  await updater.install(file, String(version), { restartAfterInstall: true })
}
