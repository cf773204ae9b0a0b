/*
 * Loads a page built by `blockPage` from HTML full of scripts, redirects and links, and checks
 * what comes out of it. The route records every path requested from the site, while the stubs in
 * the page record messages and any call of `broken`. Both records are compared after the clicks.
 */
import assert from 'node:assert/strict'
import { after, test } from 'node:test'

import { blockPage } from '../src/components/html/blockPage'
import { closeBrowser, visit } from './browser'

after(closeBrowser)

// As phones show it: nothing has cleaned the HTML before it comes to the page.
const hostile = `</div><!-- <p>--><script>broken()</script><script nonce="word">broken()</script>
  <img src="data:," onerror="broken()"><svg onload="broken()"></svg>
  <iframe srcdoc="<script nonce='word'>parent.broken()</script>"></iframe>
  <meta http-equiv="refresh" content="0;url=/elsewhere">
  <a id="run" href="javascript:broken()">run</a> <a id="offer" href="https://shop.example/offer">offer</a>
  <map><area href="/elsewhere"></map><form action="/elsewhere"><button id="send">send</button></form>`

test('a page of foreign HTML runs nothing of it, stays where it is and reports the taps on links', async () => {
  const { page, url, close } = await visit()
  const went: string[] = []
  // Any path gets the same page, so a redirect to `/elsewhere` would succeed and show up in
  // `went`. The nonce in the HTML, "word", differs from the one of the page.
  await page.route(`${url}/**`, (route) => {
    went.push(new URL(route.request().url()).pathname)
    return route.fulfill({
      contentType: 'text/html',
      body: blockPage({ id: 'block', nonce: 'secret', html: hostile, css: '', width: 300 }),
    })
  })
  // Has to be in place before the page loads. `broken` adds valid JSON, which is parsed to a plain
  // string without a `type`; it would thus appear as an extra entry in the list of URLs.
  await page.addInitScript(`
    window.heard = []
    window.broken = () => heard.push('"broken"')
    window.ReactNativeWebView = { postMessage: (text) => heard.push(text) }
  `)
  await page.goto(`${url}/block`)
  for (const id of ['run', 'offer', 'send']) {
    // Clicks within the page, because an ordinary click waits for the element to be visible.
    await page.locator(`#${id}`).evaluate((element: HTMLElement) => element.click())
  }
  // Leaves time for the refresh and for late messages.
  await page.waitForTimeout(150)

  const heard = await page.evaluate(() => (window as unknown as { heard: string[] }).heard)
  const messages = heard.map((text) => JSON.parse(text))
  assert.deepEqual(went, ['/block'])
  assert.ok(messages.some(({ type, height }) => type === 'height' && height > 0))
  assert.deepEqual(
    messages.filter(({ type }) => type !== 'height').map((message) => message.url),
    ['javascript:broken()', 'https://shop.example/offer'],
  )
  await close()
})
