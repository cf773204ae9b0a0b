import type { AxiosAdapter } from 'axios'

import type { Events } from '@/base/events'

/** A simulated browser: its tabs share storage and locks. */
export const createBrowser = () => ({ records: new Map<string, string>(), locks: new Map<string, Tab>() })
export type Browser = ReturnType<typeof createBrowser>

export interface Tab {
  client: typeof import('./client')
  browser: Browser
  /** The simulated network and the simulated member. `undefined` after the tab was closed. */
  handlers?: { send: AxiosAdapter; showMessage: (message: Events['PAGE_ALERT_SHOW']) => void }
}

/** Closes a tab: its requests in flight never return. */
export const closeTab = (tab: Tab) =>
  void Object.assign(tab, { handlers: undefined, browser: createBrowser() })

/** Loads a copy of the client, which is used for one scenario after another. */
export async function loadTab(): Promise<Tab> {
  const tab = { browser: createBrowser() } as Tab
  const localStorage: typeof import('@/base/storage').localStorage = {
    getItem: (key) => tab.browser.records.get(key) ?? null,
    setItem: (key, text) => void tab.browser.records.set(key, text),
    removeItem: (key) => void tab.browser.records.delete(key),
    clear: () => (tab.browser.records.clear(), true),
  }
  /** Replaces `withTabLock.web.ts`. Like a browser, it releases the locks of closed tabs. */
  async function withTabLock(names: string[], work: () => Promise<unknown>) {
    const { locks } = tab.browser
    if (names.some((name) => locks.get(name)?.handlers)) return undefined
    names.forEach((name) => locks.set(name, tab))
    return work().finally(() => names.forEach((name) => locks.delete(name)))
  }
  jest.isolateModules(() => {
    jest.doMock('@/base/storage', () => ({ localStorage }))
    jest.doMock('@/platform/withTabLock', () => ({ withTabLock }))
    // This copy of Axios sends the requests to both back ends.
    const axios = jest.requireActual<typeof import('axios')>('axios')
    axios.default.defaults.adapter = (request) => tab.handlers?.send(request) ?? new Promise(() => {})
    tab.client = jest.requireActual('./client')
  })
  const { initLanguage, $on } = tab.client
  await initLanguage('en')
  $on('PAGE_TOAST_SHOW', (toast) => tab.handlers?.showMessage({ title: toast!.text }))
  $on('PAGE_ALERT_SHOW', (alert) => tab.handlers?.showMessage(alert!))
  return tab
}
