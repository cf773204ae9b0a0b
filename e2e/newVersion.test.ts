/*
 * Checks that the app recovers when its script files vanish or fail to load. The first test serves
 * a private copy of the build and renames its scripts while a tab is open, so that the names known
 * to the tab no longer exist. The second keeps the build and spoils single requests by means of
 * `page.route`. Counting `load` events tells a real page reload from a change of screen.
 */
import assert from 'node:assert/strict'
import fs from 'node:fs/promises'
import os from 'node:os'
import path from 'node:path'
import { after, test } from 'node:test'

import { visit } from './browser'

const folders: string[] = []
after(async () => {
  for (const folder of folders) await fs.rm(folder, { recursive: true })
})

/**
 * Copies the build to a new folder. `publishNext` replaces the copy by a new release: the same files with other names.
 */
async function publish() {
  const folder = await fs.mkdtemp(path.join(os.tmpdir(), 'page-'))
  folders.push(folder)
  await fs.cp('dist', folder, { recursive: true })
  const scripts = path.join(folder, '_expo/static/js/web')
  // Appends an "a" to a run of ten or more hex digits, so `x-0123456789.js` becomes
  // `x-0123456789a.js`. As "a" is a hex digit too, the result matches again and a second release
  // gets new names once more.
  const rename = (text: string) => text.replace(/([-"][0-9a-f]{10,})(?=\.js|")/g, '$1a')
  const rewrite = async (file: string) => fs.writeFile(file, rename(await fs.readFile(file, 'utf8')))
  return {
    folder,
    async publishNext() {
      for (const name of await fs.readdir(scripts)) {
        const file = path.join(scripts, name)
        // The runtime script contains the names of all other scripts.
        const isFirst = name.includes('runtime')
        if (isFirst && name.endsWith('.js')) await rewrite(file)
        // The compressed runtime still lists the old names, so it is deleted instead of renamed.
        // The `else` belongs to this `if` alone: the rewritten runtime script is renamed as well.
        if (isFirst && name.endsWith('.br')) await fs.rm(file)
        else await fs.rename(file, path.join(scripts, rename(name)))
      }
      await rewrite(path.join(folder, 'index.html'))
    },
  }
}

test('an open browser tab still shows all screens after new releases have replaced its files', async () => {
  const { folder, publishNext } = await publish()
  const { page, open, signIn } = await visit({ folder })
  const details = page.getByText('Details', { exact: true })
  let loads = 0
  page.on('load', () => loads++)
  await signIn()
  await open('/pages/userPages/recharge/index')
  const amount = page.getByRole('textbox').first()
  await amount.fill('1234')
  await publishNext()

  // The member is asked before a reload discards their input.
  await details.click()
  await page.getByText(/^This page has been updated/).waitFor()
  await page.getByRole('button', { name: 'back' }).last().click()
  assert.equal(await amount.inputValue(), '1234')
  // Declining the reload keeps the page, and with it the input.
  assert.equal(loads, 1)
  await details.click()
  await page.getByRole('button', { name: 'refresh' }).click()
  await page.getByText('Balance Record').first().waitFor()
  assert.equal(loads, 2)

  await open()
  await page.getByText('My', { exact: true }).click()
  // Waits until some chunks have been prefetched in the background.
  await page.waitForFunction(() =>
    performance.getEntriesByType('resource').some(({ name }) => name.includes('ClipboardMonitor')),
  )
  await page.waitForLoadState('networkidle')
  await publishNext()
  await page.getByText('Feedback', { exact: true }).first().click()
  await page.getByText('The outer box was damaged').waitFor()
  // One load comes from `open`, the other from the click after the second release. No question is
  // asked this time, as nothing has been typed.
  assert.equal(loads, 4)
})

test('a chunk that failed to load, or came as an HTML page, is loaded by a retry', async () => {
  const { page, open, signIn } = await visit()
  await page.route(/\/start-/, (route) => route.abort(), { times: 1 })
  let isOffline = true
  // The handler reads `isOffline` at each request, so the same route first fails and later
  // answers.
  await page.route(/BalanceRecord-/, (route) => {
    if (isOffline) return route.abort()
    // Some servers send index.html instead of a missing file, and caches store it under that name.
    const isCached = !route.request().url().includes('?')
    // A retry under the same URL would get the HTML page again. Only a URL with a query string
    // reaches the real script.
    return isCached ? route.fulfill({ contentType: 'text/html', body: '<!DOCTYPE html>' }) : route.continue()
  })
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByText('Details', { exact: true }).click()
  await page.getByText(/^Network error/).waitFor()
  isOffline = false
  await page.getByRole('button', { name: 'refresh' }).click()
  await page.getByText('Balance Record').first().waitFor()
})
