/*
 * Checks screens that the shop designs itself, from the home screen and the malls to single pages.
 * A test stores a design under a key with `/dev/design` and then loads the screen that belongs to
 * this key. Elements are plain data with a `type` and a `config`, which may contain links, bound
 * figures, scripts and placeholders. The tests look at the result on the page, and at where a
 * click on it leads.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a member reads the shop’s notices on the home screen, and returns from an article', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  await open()
  await page.getByRole('button', { name: 'Air freight to Taiwan is on time again' }).click()
  const notice = page.getByRole('dialog')
  await notice.getByText('takes 3 to 5 days again').waitFor()
  await notice.getByRole('button', { name: 'Next' }).click()
  // One step leads to 3/3, so the notice that was clicked had opened in its own place, the second
  // of three. At the last one, there must be no "Next" any more.
  await notice.getByText('3/3').waitFor()
  assert.equal(await notice.getByRole('button', { name: 'Next' }).count(), 0)
  await notice.getByRole('button', { name: 'Close' }).click()

  const link = { type: 'appPage', value: '/pages/active/detail?url=no-pay-guide' }
  const shortcut = { title: 'Lessons', link, bindDataKey: 'index.totalData.arrived' }
  await dev('/dev/design', {
    key: 'home',
    design: [
      {
        info: {},
        elements: [{ type: 'gridCategory', config: { columnNum: 4, categoryConfigs: [shortcut] } }],
      },
    ],
  })
  // The home screen is already open with the former design, so it has to load again to get the new
  // one.
  await page.reload()
  // The digits after the title come from `bindDataKey`. Without a bound figure, the button would
  // have the title alone and not match.
  await page.getByRole('button', { name: /Lessons\s*\d+/ }).click()
  await page.getByRole('heading', { name: 'How it works' }).waitFor()
  await page.getByRole('button', { name: 'Back' }).click()
  await page.getByRole('button', { name: /Lessons/ }).waitFor()
})

test('a mall opens with the shop’s page design, and Back leaves it', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  // Maps the path of a mall to its key. The key names the design and also the object in `bindData`
  // that the script reads.
  const malls = { 'tbGlobal/index': 'tbGlobalReactIndex', 'Purchase1688/index': 'purchase1688Index' }
  for (const [path, key] of Object.entries(malls)) {
    // For the first mall, the script reads `bindData.tbGlobalReactIndex.totalData.arrived`. It
    // changes `config` before the text is shown, so "Arrived: 10" proves that both the script and
    // its data work.
    const filterScript = `config.text = "Arrived: " + bindData.${key}.totalData.arrived`
    const design = [{ info: {}, elements: [{ type: 'textItem', config: { filterScript } }] }]
    await dev('/dev/design', { key, design })
    // The list of pages fails on purpose: the design must appear regardless.
    await dev('/dev/fault', { path: 'activePageList', body: { success: false, msg: 'Busy' } })
    await open(`/pages/mall/${path}`)
    await page.getByText('Arrived: 10').waitFor()
    await page.getByRole('button', { name: 'Back' }).click()
    // The mall has a "Cart" tab, so its disappearance shows that Back has really left the mall.
    await page.getByRole('tab', { name: 'Cart' }).waitFor({ state: 'detached' })
  }
})

test('a pinned element stays visible and clickable while scrolling, also inside a layout', async () => {
  const { page, dev, open } = await visit()
  const text = (words: string, config = {}) => ({ type: 'textItem', config: { text: words, ...config } })
  // The callers use different distances from the bottom, 40 and 90, so that the two pinned
  // elements don't cover each other.
  const pinned = (words: string, bottom: number, value: string) =>
    text(words, {
      position: 'fixed',
      positionVal: { right: 20, bottom },
      clickAction: { type: 'appPage', value },
    })
  // This layout goes into a `diyDesign` element as a JSON string, which tests a pinned element one
  // level deeper than "Shop front". The 80 lines after them make the page long enough to scroll.
  const layout = [{ info: {}, elements: [pinned('Help', 40, '/pages/active/detail?url=no-pay-guide')] }]
  const elements = [
    { type: 'diyDesign', config: { id: 1, staticData: JSON.stringify(layout) } },
    pinned('Shop front', 90, '/pages/tabBar/mall/index'),
    ...Array.from({ length: 80 }, (_, index) => text(`Line ${index}`)),
  ]
  await dev('/dev/design', { key: 'pinned', design: [{ info: {}, elements }] })
  await open('/pages/active/detail?url=pinned')
  // Wheel events go to the element under the mouse, so the mouse has to be over the page content
  // first.
  await page.getByText('Line 9', { exact: true }).hover()
  await page.mouse.wheel(0, 600)
  await page.getByText('Help').click()
  await page.getByRole('heading', { name: 'How it works' }).waitFor()
  await page.getByRole('button', { name: 'Back' }).click()
  // After coming back, the other pinned element must still react to a click.
  await page.getByText('Shop front').click()
  await page.getByRole('tab', { name: 'Home' }).waitFor()
})

test('an embedded site gets the values in its URL, and a script URL is not embedded', async () => {
  const { page, dev, open } = await visit()
  const webView = (url: string) => ({ type: 'webView', config: { url } })
  // Two embedded sites are stored, but only the second one may become a frame. The first would
  // change the title of the page if its URL were run.
  await dev('/dev/design', {
    key: 'pages',
    design: [
      {
        info: { title: 'Pages' },
        elements: [
          webView('javascript:parent.document.title = "broken into"'),
          webView('/apph5/assets/designs/avatar.png?page={{ initPageKey }}'),
        ],
      },
    ],
  })
  await open('/pages/active/detail?url=pages')
  const frames = page.locator('iframe')
  // This wait fails if the locator matches more than one frame, so it also proves that the script
  // URL got none.
  await frames.waitFor()
  // The placeholder in the query must be replaced by its value, `activePage`.
  assert.match((await frames.getAttribute('src'))!, /avatar\.png\?page=activePage$/)
  assert.doesNotMatch(await page.title(), /broken/)
})
