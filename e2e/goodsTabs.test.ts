/*
 * Covers lists of goods and services inside tabs: searching with paging, returning to a scrolled
 * list, and switching destinations quickly. The scroll test compares the positions of all scrolled
 * elements before and after a visit to an item, and repeats this with a browser that reports size
 * changes late. The destination test holds back one response and checks that it can't overwrite
 * the newer selection. None of the tests signs in.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a visitor searches wholesale goods and scrolls through the results', async () => {
  const { page, dev, open } = await visit()
  await open('/pages/active/detail?url=market')
  await page.getByRole('tab', { name: 'Wholesale' }).click()
  // The `$` keeps "1-1" from matching "1-10" and the like. These goods are what the tab shows
  // before a search.
  await page.getByText(/收纳 1-1$/).waitFor()
  const box = page.getByPlaceholder(/product keywords/)
  // The spaces around the keyword must be trimmed, since the request is expected to contain "cup".
  await box.fill(' cup ')
  await box.press('Enter')
  const first = page.getByText(/cup 1-1$/)
  await first.waitFor()
  assert.equal(await page.getByText('收纳 1-').count(), 0)

  // Scrolling loads the next page of the same search.
  await first.hover()
  await page.mouse.wheel(0, 2600)
  await page.getByText(/cup 2-1$/).waitFor()
  // Takes the last call, because the log also contains the earlier searches.
  const [{ body }] = (await dev('/dev/calls?path=productSearchKeywordQuery')).slice(-1)
  assert.deepEqual([body.param.keyword, body.param.beginPage], ['cup', 2])

  await page.getByRole('tab', { name: 'Shoes' }).click()
  await page.getByText(/鞋 1-1$/).waitFor()
})

test('going back from an item restores the scroll position of the list', async () => {
  const { page, open } = await visit()
  /** Waits until smooth scrolling has ended. */
  async function scrollPositions(last = ''): Promise<number[]> {
    // Collects the nonzero scroll offsets of all elements and repeats until two readings 100 ms
    // apart agree. If nothing is scrolled, the empty list equals the initial empty string and is
    // returned at once.
    const now: number[] = await page.evaluate(() =>
      Array.from(document.querySelectorAll('*'), (one) => one.scrollTop).filter(Boolean),
    )
    if (String(now) === last) return now
    await page.waitForTimeout(100)
    return scrollPositions(String(now))
  }
  async function check(path: string) {
    await open(path)
    await page.getByText('Ceramic mug, plain').first().hover()
    await page.mouse.wheel(0, 900)
    const goods = page.getByText('Ceramic mug, new').first()
    await goods.hover()
    const before = await scrollPositions()
    // Without this check, a list that never scrolled would pass the comparison below. With no
    // offsets at all, `Math.max` gives -Infinity, which fails too.
    assert.ok(Math.max(...before) > 600, `The list should be scrolled down, but is at ${before}`)
    await goods.click()
    await page.waitForURL(/GoodsDetail/)
    // The list is hidden once the item's screen has slid over it.
    await goods.waitFor({ state: 'hidden' })
    await page.goBack()
    await goods.waitFor()
    assert.deepEqual(await scrollPositions(), before)
  }
  await check('/pages/mall/tbGlobal/index')
  await check('/pages/active/detail?url=market')

  // A busy browser reports late that the list is hidden.
  await page.addInitScript(() => {
    // The init script runs before the app's scripts on the next page load, so the app gets this
    // class. The native class is read for `extends` before the assignment replaces it. A height of
    // 0 means hidden and is reported after a second, by which time the list's offset may already
    // be lost.
    window.ResizeObserver = class extends ResizeObserver {
      constructor(report: ResizeObserverCallback) {
        super((changes, observer) => {
          const isHidden = !changes[0].contentRect.height
          setTimeout(() => report(changes, observer), isHidden ? 1000 : 0)
        })
      }
    }
  })
  await check('/pages/active/detail?url=market')
})

test('shipping services belong to the destination that was selected last, also if an earlier response arrives later', async () => {
  const { page, dev, open } = await visit()
  const design = [
    { info: {}, elements: [{ type: 'originalComponentsItem', config: { name: 'ProductTabs' } }] },
  ]
  // The design has to be stored before the screen with the same key opens.
  await dev('/dev/design', { key: 'services', design })
  await open('/pages/active/detail?url=services')
  await page.getByText('Taiwan air, general cargo').waitFor()
  assert.deepEqual((await page.getByRole('tab').allTextContents()).slice(0, 3), [
    'Taiwan',
    'Hong Kong',
    'Japan',
  ])

  // Holds back the services of Hong Kong, so that those of Japan are displayed first.
  await dev('/dev/fault', { path: 'queryProductList', delay: 1200 })
  // The wait starts before the click so that the response can't be missed. The request's body
  // tells the Hong Kong request from those of other destinations.
  const late = page.waitForResponse(
    (response) =>
      response.url().includes('queryProductList') && /香港/.test(response.request().postData() ?? ''),
  )
  await page.getByRole('tab', { name: 'Hong Kong' }).click()
  // The services of the former destination must disappear at once.
  await page.getByText('Taiwan air, general cargo').waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: 'Japan' }).click()
  const japan = page.getByRole('button', { name: /^Japan/ }).first()
  await japan.waitFor()
  // The check makes sense after the late response has arrived completely; before that, the absence
  // of Hong Kong would prove nothing.
  await (await late).finished()
  // Waits long enough for a change by the late response to be rendered.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))))
  assert.equal(await page.getByRole('button', { name: /^Hong Kong/ }).count(), 0)

  // A visitor who picks a service is asked to sign in, which the password field shows.
  await japan.click()
  await page
    .getByPlaceholder(/password/i)
    .first()
    .waitFor()
})
