import { after, afterEach } from 'node:test'

import { chromium, type Browser, type Page } from 'playwright-core'

import { serve } from '../devserver/main'
import { findBrowser } from '../scripts/browser.mjs'

export interface Visit {
  page: Page
  url: string
  /** Calls a control endpoint of the mock server. */
  dev(path: string, body?: object): Promise<any>
  /** Opens a screen by its path. */
  open(path?: string): Promise<void>
  /** Stores a session in the browser, like a sign-in. */
  signIn(account?: string): Promise<void>
}

let browser: Browser | undefined
/** Cleanup functions of the running test. */
const cleanups: (() => Promise<void>)[] = []

afterEach(async () => {
  for (const cleanup of cleanups.splice(0)) await cleanup()
})
after(() => browser?.close())

/** Returns a function that calls the control endpoints of a mock server. */
export const createControl =
  (url: string) =>
  async (path: string, body?: object): Promise<any> => {
    const response = await fetch(url + path, body && { method: 'POST', body: JSON.stringify(body) })
    if (!response.ok) throw new Error(`${path}: ${await response.text()}`)
    return response.json()
  }

/**
 * Opens a new browser profile with its own mock server, and closes both after the test. `folder` replaces the build in
 * `dist`.
 */
export async function visit({
  language = 'en',
  width = 375,
  height = 760,
  folder,
}: { language?: string; width?: number; height?: number; folder?: string } = {}): Promise<Visit> {
  const { url, stop } = await serve(0, folder)
  browser ??= await chromium.launch({
    executablePath: findBrowser(),
    // Playwright's own Chromium, which starts if `executablePath` is `undefined`.
    channel: 'chromium',
    // Enables the back/forward cache, as in normal use.
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
  })
  const context = await browser.newContext({ viewport: { width, height }, locale: language, hasTouch: true })
  cleanups.push(async () => {
    await context.close()
    stop()
  })
  await context.grantPermissions(['clipboard-read', 'clipboard-write'], { origin: url })
  await context.addInitScript((code) => {
    if (!window.localStorage.getItem('appLanguage')) window.localStorage.setItem('appLanguage', code)
  }, language)
  const page = await context.newPage()
  page.setDefaultTimeout(15_000)

  const open = async (path = '/') => void (await page.goto(`${url}/apph5${path}`))

  return {
    page,
    url,
    dev: createControl(url),
    open,
    async signIn(account = 'demo01') {
      const response = await fetch(`${url}/api/mall/portal/auth/login`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ username: account, password: 'pass123', terminal: 'app' }),
      })
      const token = response.headers.get('authorization')!
      const { data: member } = await response.json()
      const records = {
        'h5-token': token,
        'h5-qz-token': token,
        uid: String(member.id),
        ucode: member.memberCode,
      }
      await context.addInitScript((session) => {
        if (window.sessionStorage.getItem('signed-in')) return
        window.sessionStorage.setItem('signed-in', '1')
        for (const [key, text] of Object.entries(session)) window.localStorage.setItem(key, text)
      }, records)
    },
  }
}
