import { parseList } from '@/base/json'
import { isAnyInFlight } from '@/base/pendingRequests'

// Loads the chunks of screens, page-design elements, languages and libraries.
// If a chunk is missing because the server has a new release, the browser tab must be reloaded.
// The tab reloads automatically if no input gets lost. Otherwise the member decides.

declare global {
  /** Called by the bundler's `import()` to load a chunk. */
  var __loadBundleAsync: (url: string) => Promise<void>
}

/**
 * Returns the name that identifies a release: the first script lists all chunks, so the hash in its name changes with
 * every release.
 */
const parseRelease = (text: string) => /__expo-metro-runtime-\w+/.exec(text)?.[0]
const currentRelease = parseRelease(Array.from(document.scripts, ({ src }) => src).join())
let newRelease: string | undefined

/** Whether a chunk failed to load because the server has another release. */
export const isOutdated = () => Boolean(newRelease)

export const reloadPage = () => window.location.reload()

const checkTimeoutMs = 10_000

async function checkForNewRelease() {
  // Loads the app's HTML again, to find out which release the server has now.
  const reply = await fetch(window.location.href, { cache: 'no-cache', headers: { Accept: 'text/html' } })
  const release = reply.ok ? parseRelease(await reply.text()) : undefined
  newRelease = release === currentRelease ? undefined : release
}

/**
 * Matches inputs that a reload would clear, also on covered screens. Search fields don't count, since they are quickly
 * filled in again.
 */
const unsavedInput =
  'textarea, input:not([enterkeyhint="search"]), [aria-checked="true"], [role="alertdialog"]'
const hasUnsavedInput = () => Boolean(document.querySelector(unsavedInput)) || isAnyInFlight()

/**
 * Whether the tab has not been reloaded for this release yet. Prevents endless reloads if a cache or an outdated server
 * still returns the old release.
 */
function isFirstReload(release: string) {
  const key = 'versionsTried'
  try {
    const triedReleases = parseList<string>(window.sessionStorage.getItem(key))
    window.sessionStorage.setItem(key, JSON.stringify([...triedReleases, release]))
    return !triedReleases.includes(release)
  } catch {
    return false
  }
}

let isReloading = false

async function reloadIfOutdated() {
  await Promise.race([
    checkForNewRelease().catch(() => {}),
    new Promise((resolve) => setTimeout(resolve, checkTimeoutMs)),
  ])
  if (!isReloading && newRelease && !hasUnsavedInput() && isFirstReload(newRelease)) {
    isReloading = true
    reloadPage()
  }
  // The promise never resolves, so that no error is shown while the tab reloads.
  if (isReloading) await new Promise(() => {})
}

function loadScript(url: string) {
  const script = document.createElement('script')
  script.src = url
  return new Promise<void>((resolve, reject) => {
    // Some servers return an HTML page for a missing script. The page loads, but causes a syntax error.
    let isBroken = false
    const handleError = ({ filename }: ErrorEvent) => {
      isBroken ||= filename === script.src
    }
    const settle = (isLoaded: boolean) => {
      window.removeEventListener('error', handleError)
      script.remove()
      if (isLoaded) resolve()
      else reject(new Error(`${url} did not load`))
    }
    window.addEventListener('error', handleError)
    script.onload = () => settle(!isBroken)
    script.onerror = () => settle(false)
    document.head.append(script)
  })
}

const chunks = new Map<string, Promise<void>>()

async function loadChunk(url: string) {
  try {
    // The retry bypasses caches, which may contain an error page for this URL.
    await loadScript(url).catch(() => loadScript(`${url}?${Date.now()}`))
  } catch (error) {
    chunks.delete(url)
    await reloadIfOutdated()
    throw error
  }
}

/** Replaces the bundler's chunk loader. Call it after the bundler has installed its own loader. */
export function installChunkLoader() {
  // The development server needs the bundler's own loader.
  if (__DEV__) return
  globalThis.__loadBundleAsync = (url) => {
    const chunk = chunks.get(url) ?? loadChunk(url)
    chunks.set(url, chunk)
    return chunk
  }
}
