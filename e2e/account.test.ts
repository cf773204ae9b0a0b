/*
 * Drives the registration and sign-in screens in a browser, as a visitor would use them. Each test
 * starts its own visit and takes its steps from `actionsOn`, which ties them to that visit's page.
 * Through `dev` a test changes shop settings, makes chosen calls fail and reads back the calls
 * that were sent. The steps depend on their order, since each dialog or alert has to be gone
 * before the next one is awaited.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const signInPage = '/pages/loginSon/qzlogin'

/** Actions of a member on the account screens. */
function actionsOn({ page, dev }: Visit) {
  // The exact match keeps 'Login' apart from 'Login Now'.
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  // Takes the first match, because Playwright refuses to wait for a locator that fits several
  // elements.
  const see = (text: string) => page.getByText(text, { exact: true }).first().waitFor()
  return {
    button,
    see,
    fill: (field: string, text: string) =>
      page.getByRole('textbox', { name: `Please input ${field}` }).fill(text),
    // A click toggles the box, so a second call would withdraw the consent.
    agree: () => page.getByRole('checkbox').click(),
    async enterImageCode() {
      const prompt = page.getByRole('dialog', { name: 'Image Verification Code' })
      await prompt.getByRole('textbox').fill('8888')
      await prompt.getByRole('button', { name: 'Confirm' }).click()
    },
    // Types the option into the list's search field before picking it, then waits until the list
    // is gone so that it can't cover the next control.
    async choose(picker: string, option: string) {
      await page.getByRole('combobox', { name: picker }).click()
      const list = page.getByRole('dialog', { name: picker })
      await list.getByRole('textbox').fill(option)
      await list.getByRole('radio', { name: option }).click()
      await list.waitFor({ state: 'hidden' })
    },
    // Waiting for the alert to disappear matters when the same text comes twice in a row, as
    // 'Login failed' does below: otherwise the next call could find the old alert.
    async closeAlert(text: string) {
      const alert = page.getByRole('alertdialog')
      await alert.getByText(text, { exact: true }).waitFor()
      await alert.getByRole('button').click()
      await alert.waitFor({ state: 'hidden' })
    },
    // Gives the recorded calls for a path; an empty list shows that nothing was sent.
    sent: async (path: string) => (await dev(`/dev/calls?path=${path}`)) as { body: any }[],
  }
}

test('a visitor registers, signs in from the success screen, signs out and in again', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const { button, see, fill, agree, enterImageCode, choose, closeAlert, sent } = actionsOn(visitor)
  await open(signInPage)
  await page.getByRole('tab', { name: 'Register' }).click()
  await fill('Account', 'newbie')
  await fill('Password', ' secret1 ')
  await fill('Phone Number', '0987654321')
  await fill('Email', 'newbie@example.com')
  await choose('Destination', 'Taiwan')
  await choose('Source', 'A friend')

  // Without consent nothing is sent, and the form keeps its input.
  await button('Register').click()
  // Confirming here also gives the consent: the next click on Register goes through without
  // `agree`.
  await page.getByRole('dialog', { name: 'Warm Tips' }).getByRole('button', { name: 'Confirm' }).click()
  assert.deepEqual(await sent('regist/member'), [])
  await button('Register').click()

  await see('Congratulations on successful registration')
  await see('newbie')
  // The form, which contains the password, is removed once it has slid out.
  await page
    .getByRole('textbox', { name: 'Please input Password', includeHidden: true })
    .waitFor({ state: 'detached' })
  assert.ok(!page.url().includes('secret1'))
  assert.ok(!(await page.content()).includes('secret1'))
  // Leads straight to the image code, with no account or password typed again.
  await button('Login Now').click()
  await enterImageCode()
  await closeAlert('Login successful')
  await page.getByRole('tab', { name: 'My' }).click()
  await see('newbie')

  await button('Sign out').click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click()
  // Signing out has cleared the consent. Waiting for the empty box makes sure that `agree` sets
  // it.
  await page.getByRole('checkbox', { checked: false }).waitFor()
  await fill('Account', 'newbie')
  await fill('Password', 'secret1')
  await agree()
  await button('Login').click()
  await enterImageCode()
  await page.getByRole('tab', { name: 'My' }).click()
  await see('newbie')
})

test('a failed sign-in shows the reason, keeps the input and can be repeated', async () => {
  const visitor = await visit()
  const { page, open, dev } = visitor
  const { button, fill, agree, enterImageCode, closeAlert, sent } = actionsOn(visitor)
  await open(signInPage)
  await agree()
  await button('Login').click()
  await closeAlert('Please input Account')
  await fill('Account', 'demo01')
  await fill('Password', 'wrong')

  await button('Login').click()
  // Cancelling the image code must stop the sign-in before any request is made.
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click()
  await button('Login').waitFor()
  assert.deepEqual(await sent('auth/login'), [])

  // Pairs a fault with the alert it should cause. Without a message from the server, the general
  // text appears.
  const failures: [object, string][] = [
    [{ body: { success: false, msg: 'Wrong password' } }, 'Wrong password'],
    [{ body: { success: false } }, 'Login failed'],
    [{ status: 500 }, 'Login failed'],
  ]
  for (const [fault, text] of failures) {
    // Nothing clears a fault afterwards, so the successful sign-in at the end relies on each one
    // being used up by a single call.
    await dev('/dev/fault', { path: 'auth/login', ...fault })
    await button('Login').click()
    await enterImageCode()
    await closeAlert(text)
  }
  // Aborts one request in the browser, so the server gives no answer at all, unlike with status
  // 500. The attempt after it goes through.
  await page.route('**/auth/login', (route) => route.abort(), { times: 1 })
  await button('Login').click()
  await enterImageCode()
  await closeAlert('Network error, please check if network data is disabled in settings')

  // Only the password is replaced: the account must have survived all the failures.
  await fill('Password', ' pass123 ')
  await button('Login').click()
  await enterImageCode()
  await page.getByRole('tab', { name: 'My' }).waitFor()
})

test('a visitor verifies a phone number by SMS and registers with the selected country codes', async () => {
  const visitor = await visit()
  const { page, open, dev } = visitor
  const { button, see, fill, agree, enterImageCode, choose, sent } = actionsOn(visitor)
  // Has to come before the page opens. The default prefix differs from the one chosen below, so
  // the number sent shows which of them was used.
  await dev('/dev/shop', { openSmsVerify: 1, defaultPhoneFix: '886' })
  await open(signInPage)
  await agree()
  await page.getByRole('tab', { name: 'Register' }).click()
  await choose('Phone Number', '(+81) Japan')
  await choose('Destination', 'Thailand')
  await choose('Source', 'A friend')
  await fill('Account', 'newbie')
  await fill('Password', 'secret1')
  await fill('Phone Number', '03-1234-5678')
  await fill('Email', 'newbie@example.com')

  await dev('/dev/fault', {
    path: 'verifyMemberPhoneExists',
    body: { success: false, msg: 'Number is taken' },
  })
  await button('Get Code').click()
  await see('Number is taken')
  await dev('/dev/fault', {
    path: 'getImgCode',
    body: { success: true, data: { imageUrl: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=', ttl: 30 } },
  })
  await button('Get Code').click()
  await enterImageCode()
  // Accepts three values, so that a second or two may pass before the button is found.
  const countdown = page.getByRole('button', { name: /^(30|29|28)s$/ })
  await countdown.waitFor()
  assert.ok(await countdown.isDisabled())

  await fill('SMS Code', '123 456')
  await button('Register').click()
  await see('Congratulations on successful registration')
  const [{ body }] = await sent('regist/member')
  // The prefix 81 is put before 03-1234-5678 without its hyphens, and the leading zero stays. The
  // SMS code loses its space, and the country code comes from the destination, not from the phone
  // prefix.
  assert.equal(body.param.phoneNo, '810312345678')
  assert.equal(body.param.smsCode, '123456')
  assert.equal(body.param.defaultCountryCode, 'TH')
  assert.equal((await sent('sendSmsCode'))[0].body.param.phoneNo, '810312345678')
})
