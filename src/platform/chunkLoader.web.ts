import { parseList } from '@/base/json'
import { isAnyInFlight } from '@/base/pendingRequests'

// Loads the chunks of screens, page-design elements, languages and libraries. If one is missing because the server has
// a new release, the browser tab must be reloaded: automatically if no input gets lost, otherwise by the member.

declare global {
  /** Called by the bundler's `import()` to load a chunk. */
  var __loadBundleAsync: (address: string) => Promise<void>
}

/** Identifies a release: the first script lists all chunks, so the hash in its name changes with every release. */
const versionIn = (text: string) => /__expo-metro-runtime-\w+/.exec(text)?.[0]
const ownVersion = versionIn(Array.from(document.scripts, ({ src }) => src).join())
let newVersion: string | undefined

/** Whether a chunk failed to load because the server has another release. */
export const isOutdated = () => Boolean(newVersion)

export const reloadPage = () => window.location.reload()

const longestLook = 10_000

async function lookForNewVersion() {
  // This URL returns the release that a reload would load.
  const reply = await fetch(window.location.href, { cache: 'no-cache', headers: { Accept: 'text/html' } })
  const version = reply.ok ? versionIn(await reply.text()) : undefined
  newVersion = version === ownVersion ? undefined : version
}

/**
 * Input that a reload would lose, also on covered screens. Search fields don't count: they are quickly filled in again.
 */
const unfinished = 'textarea, input:not([enterkeyhint="search"]), [aria-checked="true"], [role="alertdialog"]'
const wouldLoseSomething = () => Boolean(document.querySelector(unfinished)) || isAnyInFlight()

/** Prevents endless reloads: caches and outdated servers may still return the old release. */
function isFirstTry(version: string) {
  const key = 'versionsTried'
  try {
    const tried = parseList<string>(window.sessionStorage.getItem(key))
    window.sessionStorage.setItem(key, JSON.stringify([...tried, version]))
    return !tried.includes(version)
  } catch {
    return false
  }
}

let leaving = false

async function leaveIfOutdated() {
  await Promise.race([
    lookForNewVersion().catch(() => {}),
    new Promise((giveUp) => setTimeout(giveUp, longestLook)),
  ])
  if (!leaving && newVersion && !wouldLoseSomething() && isFirstTry(newVersion)) {
    leaving = true
    reloadPage()
  }
  // Never resolves, so that no error is shown while the tab reloads.
  if (leaving) await new Promise(() => {})
}

function run(address: string) {
  const script = document.createElement('script')
  script.src = address
  return new Promise<void>((resolve, reject) => {
    // Some servers return an HTML page for a missing file. It loads, but causes a syntax error.
    let isBroken = false
    const noteError = ({ filename }: ErrorEvent) => {
      isBroken ||= filename === script.src
    }
    const settle = (isThere: boolean) => {
      window.removeEventListener('error', noteError)
      script.remove()
      if (isThere) resolve()
      else reject(new Error(`${address} did not come`))
    }
    window.addEventListener('error', noteError)
    script.onload = () => settle(!isBroken)
    script.onerror = () => settle(false)
    document.head.append(script)
  })
}

const files = new Map<string, Promise<void>>()

async function fetchFile(address: string) {
  try {
    // The retry bypasses caches, which may contain an error page for this URL.
    await run(address).catch(() => run(`${address}?${Date.now()}`))
  } catch (error) {
    files.delete(address)
    await leaveIfOutdated()
    throw error
  }
}

/** Replaces the bundler's chunk loader. Must be called after the bundler has installed its own. */
export function installChunkLoader() {
  // The development server needs the bundler's own loader.
  if (__DEV__) return
  globalThis.__loadBundleAsync = (address) => {
    const file = files.get(address) ?? fetchFile(address)
    files.set(address, file)
    return file
  }
}
