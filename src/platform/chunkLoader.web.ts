import { parseList } from '@/base/json'
import { isAnyInFlight } from '@/base/pendingRequests'

// Screens, elements of page designs, languages and libraries are files that the page fetches when they are wanted. It may
// be open for weeks: by then a new version may have taken the place of its files. Then the page is loaded anew, at once
// where nothing is lost by it, else when the member says so.

declare global {
  /** By which the bundler's `import()` fetches a file. */
  var __loadBundleAsync: (address: string) => Promise<void>
}

/** The first script names all others, so that its own name is another one in each version. */
const versionIn = (text: string) => /__expo-metro-runtime-\w+/.exec(text)?.[0]
const ownVersion = versionIn(Array.from(document.scripts, ({ src }) => src).join())
let newVersion: string | undefined

/** The server has another version, and no longer what this page would still need. */
export const isOutdated = () => Boolean(newVersion)

export const reloadPage = () => window.location.reload()

const longestLook = 10_000

async function lookForNewVersion() {
  // What is there at the present address is what loading the page anew would bring.
  const reply = await fetch(window.location.href, { cache: 'no-cache', headers: { Accept: 'text/html' } })
  const version = reply.ok ? versionIn(await reply.text()) : undefined
  newVersion = version === ownVersion ? undefined : version
}

/** What is typed and picked, on screens beneath too, and what a dialog says. A search is soon typed again. */
const unfinished = 'textarea, input:not([enterkeyhint="search"]), [aria-checked="true"], [role="alertdialog"]'
const wouldLoseSomething = () => Boolean(document.querySelector(unfinished)) || isAnyInFlight()

/** Caches may go on giving the former version, and of several servers some may be late: no page must load for ever. */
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
  // Nobody needs to read that something failed while the new version is on its way.
  if (leaving) await new Promise(() => {})
}

function run(address: string) {
  const script = document.createElement('script')
  script.src = address
  return new Promise<void>((resolve, reject) => {
    // Some servers send the page in place of a missing file. That is no script.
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
    // The second try goes past what a cache may hold in place of the file.
    await run(address).catch(() => run(`${address}?${Date.now()}`))
  } catch (error) {
    files.delete(address)
    await leaveIfOutdated()
    throw error
  }
}

/** From now on all imports lead through here: after the bundler's own way has been set up. */
export function installChunkLoader() {
  // The development server has ways of its own.
  if (__DEV__) return
  globalThis.__loadBundleAsync = (address) => {
    const file = files.get(address) ?? fetchFile(address)
    files.set(address, file)
    return file
  }
}
