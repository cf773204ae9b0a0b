/*
 * Drives the web app in a browser through sign-in, session expiry, sign-out and account changes in
 * a second tab, and checks double taps on a payment sheet. Each test starts from a fresh
 * `visit()`, whose helpers open app routes, sign in and call `/dev/...` endpoints that set faults,
 * end sessions or list the requests received. The order of steps matters: a fault is set before
 * the action whose request it should hit. A text, control or URL that shows a step has finished is
 * awaited before anything that reads the state just once, such as the stored token.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { visit, type Visit } from './browser'

/**
 * `visit()` is called inside the test callback, so registering a test opens nothing and a failed
 * start counts against the test that needed it.
 */
const testVisit = (name: string, run: (visitor: Visit) => Promise<void>) =>
  test(name, async () => run(await visit()))

/**
 * Without `exact`, a name also matches as a case-insensitive substring, so "Pay" could find a
 * longer label.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Gives null if no token is stored. It throws where reading `localStorage` is denied, so it can't
 * be used in the test that blocks storage.
 */
const tokenOf = (page: Page) => page.evaluate(() => window.localStorage.getItem('h5-token'))
const parcelList = '/pages/collectiveTransport/ParcelList'

/** Fills in and submits the sign-in form, which must be open. */
async function enterAccount(page: Page, account: string) {
  await page.getByRole('textbox', { name: 'Please input Account' }).fill(account)
  await page.getByRole('textbox', { name: 'Please input Password' }).fill('pass123')
  await page.getByRole('checkbox').last().click()
  await button(page, 'Login').click()
  // The code field is looked up inside the dialog, because the sign-in form behind it has text
  // boxes of its own.
  const prompt = page.getByRole('dialog', { name: 'Image Verification Code' })
  await prompt.getByRole('textbox').fill('8888')
  await prompt.getByRole('button', { name: 'Confirm' }).click()
}

/**
 * Taps a button twice. Returns `false` if a busy machine has delayed the second tap too long: the app doesn't get it
 * then.
 */
async function tapTwice(page: Page, name: string, pause: number): Promise<boolean> {
  // The position is measured once and both taps go to these coordinates. The second one thus hits
  // whatever lies there by then, as a finger would, whereas a locator click would wait for the
  // button itself. The button must be visible, or there is no box to read.
  const { x, y, width, height } = (await button(page, name).boundingBox())!
  // A handle keeps the listener object alive in the page, so that the last step can read its state
  // and remove the very same object.
  const taps = await page.evaluateHandle((maxPause) => {
    const listener = {
      steps: ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click'],
      times: [] as number[],
      isLate: false,
      handleEvent(event: Event) {
        if (event.type === 'pointerdown') this.times.push(event.timeStamp)
        // With a pause of 320 the limit is 420 ms: pointerdowns at 1000 and 1430 are 430 ms apart,
        // so the second tap is late. The flag then stays set for the remaining events of that tap,
        // so none of its five steps gets through. During the first tap there is only one time, so
        // nothing is stopped.
        this.isLate = this.times.length > 1 && this.times[1] - this.times[0] > maxPause
        if (this.isLate) event.stopImmediatePropagation()
      },
    }
    // Capturing on `window` comes first on an event's path, so a stopped event doesn't get to the
    // document or the elements below.
    for (const step of listener.steps) window.addEventListener(step, listener, true)
    return listener
  }, pause + 100)
  await page.mouse.click(x + width / 2, y + height / 2)
  await page.waitForTimeout(pause)
  await page.mouse.click(x + width / 2, y + height / 2)
  return taps.evaluate((listener) => {
    // A listener left behind would go on measuring from its old times and stop the taps of the
    // next attempt.
    for (const step of listener.steps) window.removeEventListener(step, listener, true)
    return !listener.isLate
  })
}

testVisit(
  'a double tap neither pays on an opening sheet nor reaches the screen below a closing alert',
  async (visitor) => {
    const { page, open, signIn, dev } = visitor
    await signIn()
    await open(parcelList)
    await page.getByRole('checkbox', { name: /SF1528839904415/ }).click()
    await button(page, 'Submit').click()
    await page.getByText(/^Total 1 packages, Total NT\$\d/).waitFor()
    await button(page, 'Pay').click()
    await page.getByText('Please input declared item name').waitFor()
    await page.waitForTimeout(600)
    // Read after the pause, because a box measured while the alert is still moving would give
    // coordinates that no longer fit.
    const { x, y } = (await button(page, 'OK').boundingBox())!
    // Climbs from the "Pay" button to its largest ancestor that doesn't also contain the alert,
    // which is the part of the page below it. The alert must be open at this point: without it no
    // ancestor matches, and the climb fails at the root.
    const form = await page.evaluateHandle(() => {
      const dialog = document.querySelector('[role=alertdialog]')
      let view = Array.from(document.querySelectorAll('[role=button]')).find(
        (one) => one.textContent === 'Pay',
      )!
      while (!view.parentElement!.contains(dialog)) view = view.parentElement!
      return view
    })
    // Resolves to whether the second half of a double tap could reach the form while the alert closes.
    const reached = await form.evaluateHandle((screens) => ({
      result: new Promise<boolean>((resolve) =>
        document.addEventListener(
          'mouseup',
          ({ clientX, clientY, timeStamp }) => {
            // Looks every 20 ms at what lies under the released pointer. It resolves to true as
            // soon as that is part of the form, and to false once 300 ms have passed without it.
            // Event times and `performance.now()` run on the same clock, so they can be
            // subtracted.
            const timer = setInterval(() => {
              const isReached = screens.contains(document.elementFromPoint(clientX, clientY))
              if (!isReached && performance.now() - timeStamp < 300) return
              clearInterval(timer)
              resolve(isReached)
            }, 20)
          },
          { once: true },
        ),
      ),
    }))
    await page.mouse.click(x + 9, y + 9)
    assert.equal(await reached.evaluate(({ result }) => result), false)

    await button(page, 'One-click Fill').click()
    for (const pause of [100, 320, 420]) {
      // A round whose second tap came too late proves nothing about double taps, so it is repeated
      // with the same pause until both taps have reached the app.
      let isDone = false
      while (!isDone) {
        await page.waitForTimeout(600)
        isDone = await tapTwice(page, 'Pay', pause)
        await page.getByRole('radio', { name: 'Balance' }).waitFor()
        await page.waitForTimeout(600)
        // The sheet is open by now, so an order request here could only come from the second tap
        // landing on the sheet's own button.
        assert.deepEqual(await dev('/dev/calls?path=createOrder'), [], `${pause} ms`)
        await page.keyboard.press('Escape')
        // The sheet has to be gone before the next round, whose first tap must open it again.
        await page.getByRole('radio', { name: 'Balance' }).waitFor({ state: 'detached' })
      }
    }
  },
)

testVisit('a member whose session has expired signs in and continues where they were', async (visitor) => {
  const { page, open, signIn, dev } = visitor
  await signIn()
  await open('/pages/parcel/forecast')
  await page.getByLabel('Domestic Waybill No').fill('SF1001')
  await page.getByLabel('Goods Name').fill('Cable')
  await page.getByLabel('Product Quantity').fill('1')
  // The session ends only after the form is filled in, so it is the submit that runs into the
  // expiry with input at stake.
  await dev('/dev/expire', { account: 'demo01' })
  await button(page, 'Submit').click()
  await page
    .getByRole('alertdialog', { name: 'Please login again' })
    .getByRole('button', { name: 'Login' })
    .click()
  await enterAccount(page, 'demo01')
  await page.waitForURL(/forecast/)
  // The number typed before the expiry must still be there, so that the second submit needs no new
  // input.
  assert.equal(await page.getByLabel('Domestic Waybill No').inputValue(), 'SF1001')
  await button(page, 'Submit').click()
  await button(page, 'Copy SF1001').waitFor()

  // The app also prompts for a sign-in if the session has expired before it starts.
  await dev('/dev/expire', { account: 'demo01' })
  await page.reload()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Login' }).click()
  await page.getByRole('textbox', { name: 'Please input Account' }).waitFor()
})

testVisit('a member whose record fails to load can still shop, and load it again', async (visitor) => {
  const { page, open, signIn, dev } = visitor
  await signIn()
  // The first two requests for the record fail and the next one is answered normally, which is why
  // "Retry" can succeed later on.
  await dev('/dev/fault', { path: 'queryCurrentUser', status: 500, times: 2 })
  await open('/pages/mall/CartList')
  // The pattern wants a count that starts with 1 to 9, so a cart that shows 0 doesn't pass.
  await page.getByText(/Shopping Cart \([1-9]/).waitFor()
  await button(page, 'Back').click()
  await button(page, 'Retry').click()
  await page.getByText('Your account details did not load').waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: 'My' }).click()
  await page.getByText('王小明').waitFor()
})

testVisit('a visitor who opens a list by its URL signs in and returns to it', async ({ page, open }) => {
  await open(parcelList)
  await button(page, 'Login').click()
  await enterAccount(page, 'demo01')
  // Waiting for a parcel of the list comes first, because `page.url()` is read once and doesn't
  // wait for the redirect.
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).waitFor()
  assert.ok(page.url().includes(parcelList))
})

testVisit('without browser storage, a sign-in lasts until the tab is closed', async ({ page, open }) => {
  // Runs in every new document before the app's own scripts. Even reading the `localStorage`
  // property throws, so code that only guards `getItem` would still fail.
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('Access is denied for this document.', 'SecurityError')
      },
    }),
  )
  await open(parcelList)
  await button(page, 'Login').click()
  await enterAccount(page, 'demo01')
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).waitFor()

  // Without storage, a sign-in link works as well, even if a chat app has added a parameter to it.
  await open(`/?shopId=1001&username=demo01&validUserId=valid501&reUrl=/apph5${parcelList}&fbclid=1`)
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).waitFor()
})

testVisit(
  'a member who goes back during a slow sign-in is signed in all the same',
  async ({ page, open, dev }) => {
    await open('/pages/tabBar/user/index')
    await button(page, 'Sign in / Register').click()
    // Set once the form is open, so that `goBack` below leaves the screen while the login response
    // is still 1.5 s away.
    await dev('/dev/fault', { path: 'auth/login', delay: 1500 })
    await enterAccount(page, 'demo01')
    await page.goBack()
    // The balance has to appear on the earlier screen without a reload.
    await page.getByText('NT$6507.6').waitFor()
  },
)

testVisit(
  'a response that arrives after the sign-out does not restore the session',
  async ({ page, open, signIn, dev }) => {
    await signIn()
    await open()
    await page.getByRole('tab', { name: 'My' }).click()
    await page.getByText('王小明').first().waitFor()
    // Gives requests from the first visit time to finish, so that the delay set next applies to
    // new ones.
    await page.waitForTimeout(3000)
    await dev('/dev/fault', { path: 'queryCurrentUser', times: 4, delay: 2500 })
    // Leaving the tab and coming back makes the app ask for the record again. That response is
    // still held back when the sign-out happens.
    await page.getByRole('tab', { name: 'Home' }).click()
    await page.getByRole('tab', { name: 'My' }).click()
    await button(page, 'Sign out').click()
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click()
    await page.waitForURL(/qzlogin/)
    // Longer than the delay of 2.5 s: if the token were read sooner, a late response could still
    // bring it back unnoticed.
    await page.waitForTimeout(3500)
    assert.equal(await tokenOf(page), null)
    await open()
    await button(page, 'Sign in / Register').waitFor()
  },
)

testVisit('after a sign-out, Back does not show the member’s data', async ({ page, open, signIn, url }) => {
  await signIn()
  await page.addInitScript(() =>
    window.addEventListener('pageshow', ({ persisted }) => {
      // `persisted` is true only if the page comes out of the back/forward cache. The height is
      // taken at that moment, before a reload could hide what was on show.
      if (persisted) window.sessionStorage.setItem('height seen', String(document.body.offsetHeight))
    }),
  )
  const profile = '/pages/tabBar/user/index'
  // Some browsers keep no page in the back/forward cache that has requests in flight.
  const lastResponse = page.waitForResponse(/order-statistics/)
  await open(profile)
  await page.getByText('王小明').first().waitFor()
  await lastResponse
  // Leaves the web app for any other page, such as that of a payment provider.
  await open('/static/html/app_pay_cancel.html')
  // Tabs of one context share their storage, so this sign-out also ends the session of the first
  // page, which is out of view and can't react until it returns.
  const other = await page.context().newPage()
  await other.goto(`${url}/apph5${profile}`)
  await button(other, 'Sign out').click()
  await other.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click()
  await other.waitForURL(/qzlogin/)
  await page.goBack()
  await button(page, 'Sign in / Register').waitFor()
  // "0" means that the restored page had an empty body. If it didn't come from the cache, nothing
  // is stored and the comparison with null fails, so the test can't pass by accident.
  assert.equal(await page.evaluate(() => window.sessionStorage.getItem('height seen')), '0')
})

testVisit(
  'a sign-in link only switches the account if the member agrees',
  async ({ page, open, signIn, dev, url }) => {
    await signIn()
    await open()
    await page.getByRole('tab', { name: 'My' }).waitFor()
    const before = await tokenOf(page)
    // The target is given without its leading slash and encoded, as in
    // `pages%2FcollectiveTransport%2FParcelList`. The link in the storage test has the plain form
    // with the `/apph5` prefix, so both spellings are covered.
    const link = (password: string) =>
      `/?shopId=1001&username=demo02&validUserId=${password}&reUrl=${encodeURIComponent(parcelList.slice(1))}`

    // A wrong password must leave the current session as it is.
    await open(link('nonsense'))
    await page.getByRole('tab', { name: 'My' }).waitFor()
    assert.equal(await tokenOf(page), before)

    // The member is also asked if the record of the signed-in account fails to load.
    await dev('/dev/fault', { path: 'queryCurrentUser', body: { success: false } })
    await open(link('valid502'))
    await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click()
    await page.getByRole('tab', { name: 'My' }).waitFor()
    assert.equal(await tokenOf(page), before)
    // The password must leave the address even if the member declines.
    assert.ok(!page.url().includes('validUserId'))

    await open(link('valid502'))
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click()
    // A string has to match the whole URL, so this also fails if any parameter of the link
    // remains.
    await page.waitForURL(url + '/apph5' + parcelList)
    assert.notEqual(await tokenOf(page), before)
    // Back must not use the sign-in link again.
    await page.goBack()
    assert.ok(!page.url().includes('validUserId'))
  },
)

testVisit(
  'after another member signs in in another tab, this tab shows their account',
  async ({ page, open, signIn, url }) => {
    await signIn()
    await open('/pages/parcel/forecast')
    await page.getByLabel('Domestic Waybill No').fill('SF1001')
    const other = await page.context().newPage()
    await other.goto(`${url}/apph5/pages/loginSon/qzlogin`)
    await enterAccount(other, 'demo02')
    // The first tab isn't reloaded by the test: it has to notice the other account itself, even
    // with a half-filled form open.
    await page.getByRole('tab', { name: 'My' }).click()
    await page.getByText('林美玲').first().waitFor()
  },
)

testVisit('a visitor who signs in in another tab is signed in here, too', async ({ page, open, url }) => {
  await open('/pages/tabBar/user/index')
  // Makes sure that this tab has settled as signed out before the other one signs in. Otherwise it
  // might simply load with the new session.
  await button(page, 'Sign in / Register').waitFor()
  const other = await page.context().newPage()
  await other.goto(`${url}/apph5/pages/loginSon/qzlogin`)
  await enterAccount(other, 'demo01')
  await page.getByText('王小明').first().waitFor()
  await page.getByText('NT$6507.6').waitFor()
})
