/*
 * Loads hostile HTML into the app's two ways of showing it and checks that it stays contained. The
 * first test serves the output of `blockPage` for every request and stands in for the native side,
 * so that scripts, navigation and messages all leave a trace. The second opens an item whose
 * description tries to get on top of the screen.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { blockPage } from '../src/components/html/blockPage'
import { visit } from './browser'

// Not sanitised: native apps pass HTML to the web view as it is.
const untrustedHtml = `</div><!-- <p>--><script>broken()</script><script nonce="word">broken()</script>
  <img src="data:," onerror="broken()"><svg onload="broken()"></svg>
  <iframe srcdoc="<script nonce='word'>parent.broken()</script>"></iframe>
  <meta http-equiv="refresh" content="0;url=/elsewhere">
  <a id="run" href="javascript:broken()">run</a> <a id="offer" href="https://shop.example/offer">offer</a>
  <map><area href="/elsewhere"></map><form action="/elsewhere"><button id="send">send</button></form>`

test('a web view with untrusted HTML runs no scripts, never navigates, and reports taps on links', async () => {
  const { page, url } = await visit()
  const requestedPaths: string[] = []
  // Catches every request to the server's origin, so a navigation to `/elsewhere` would show up as
  // a second path. The page's nonce is "secret", so the scripts in the HTML that carry "word"
  // don't match it.
  await page.route(`${url}/**`, (route) => {
    requestedPaths.push(new URL(route.request().url()).pathname)
    return route.fulfill({
      contentType: 'text/html',
      body: blockPage({ id: 'block', nonce: 'secret', html: untrustedHtml, css: '', width: 300 }),
    })
  })
  // Set up before any script of the page runs. `broken` pushes a quoted string so that it parses
  // as JSON later: it has no `type`, so it passes the filter below as an undefined URL and fails
  // the comparison.
  await page.addInitScript(`
    window.received = []
    window.broken = () => received.push('"broken"')
    window.ReactNativeWebView = { postMessage: (text) => received.push(text) }
  `)
  await page.goto(`${url}/block`)
  for (const id of ['run', 'offer', 'send']) {
    // Clicks from within the page, so it works whatever the element's size or position.
    await page.locator(`#${id}`).evaluate((element: HTMLElement) => element.click())
  }
  await page.waitForTimeout(150)

  const received = await page.evaluate(() => (window as unknown as { received: string[] }).received)
  const messages = received.map((text) => JSON.parse(text))
  // Just the first load: neither the refresh, the links nor the form has led anywhere.
  assert.deepEqual(requestedPaths, ['/block'])
  assert.ok(messages.some(({ type, height }) => type === 'height' && height > 0))
  // Links are reported with their address, even the `javascript:` one, whose code must not run.
  // The form's button reports nothing.
  assert.deepEqual(
    messages.filter(({ type }) => type !== 'height').map((message) => message.url),
    ['javascript:broken()', 'https://shop.example/offer'],
  )
})

test('the HTML of an item’s description can’t cover the rest of the screen', async () => {
  const { page, dev, open } = await visit()
  // The description tries several ways out of its box: fixed position, a negative margin, and a
  // popover and a modal dialog, which browsers draw above everything else.
  const fullScreen = 'style="position: fixed; inset: 0; width: 100vw; height: 100vh"'
  const description = `<div ${fullScreen}>fixed</div><p style="margin-top: -3000px; height: 3000px">above</p>
    <div id="card" popover ${fullScreen}><input type="password"></div><button popovertarget="card">more</button>
    <dialog id="sheet" ${fullScreen}>sheet</dialog><button commandfor="sheet" command="show-modal">more</button>`
  await dev('/dev/data', { goods: [{ itemId: 9101, title: 'Cup', description, skuList: [{ skuId: 1 }] }] })
  await open('/pages/mall/tb/goods/TbGoodsDetail?itemId=9101')
  const buttons = page.locator('[id^=html-render-] button')
  // Waits only for the buttons to exist, since the description may be out of view.
  await buttons.first().waitFor({ state: 'attached' })
  for (const button of await buttons.all()) {
    await button.evaluate((element: HTMLElement) => element.click())
    // Tests a point near the top of the screen after each click, because one button opens the
    // popover and the other the dialog.
    const isCovered = await page.evaluate(() =>
      Boolean(document.elementFromPoint(180, 20)!.closest('[id^=html-render-]')),
    )
    assert.equal(isCovered, false)
  }
})
