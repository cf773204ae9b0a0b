/*
 * Drives the sign-in, registration, password and settings screens as a member would, and checks
 * both what appears and what reached the back end. Each test opens its own visit, wraps it with
 * `actionsOn`, and steers the back end through `/dev/...` paths, which set faults and list
 * received calls. A fault has to be set before the step that is meant to meet it. The recorded
 * request bodies show whether input was sent untrimmed, twice or too early.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const signInPage = '/pages/loginSon/qzlogin'
const settingsPage = '/pages/personalSon/SetInfo'

/** Actions of a member on the account screens. */
function actionsOn({ page, dev }: Visit) {
  // A string has to equal the whole accessible name, so 'Login' does not match 'Login Now'.
  // Playwright ignores `exact` for a regular expression, which the tests use where the name also
  // holds a changing value.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  return {
    button,
    see: (text: string) => page.getByText(text, { exact: true }).first().waitFor(),
    fill: (field: string, text: string) =>
      page.getByRole('textbox', { name: `Please input ${field}`, exact: true }).fill(text),
    // Without an answer the alert must have exactly one button, as Playwright rejects a click that
    // matches several. Waiting until the alert is hidden keeps the next step from meeting the old
    // one.
    async closeAlert(text: string, answer?: string) {
      const alert = page.getByRole('alertdialog')
      await alert.getByText(text, { exact: true }).waitFor()
      await (answer ? alert.getByRole('button', { name: answer }) : alert.getByRole('button')).click()
      await alert.waitFor({ state: 'hidden' })
    },
    // Gives the request bodies for a path, oldest first. Earlier attempts may be listed too, so a
    // test with a failure before a success looks at the last entry.
    sent: async (path: string) =>
      ((await dev(`/dev/calls?path=${path}`)) as { body: any }[]).map(({ body }) => body),
  }
}

test('a member signs in with a code sent by e-mail, after giving consent', async () => {
  const visitor = await visit()
  const { page, open, dev } = visitor
  const { button, see, fill, closeAlert, sent } = actionsOn(visitor)
  await dev('/dev/shop', { isEmailReg: true })
  await open(signInPage)
  // With `isEmailReg`, accounts are e-mail addresses, which can be long.
  const address = 'margarethe.hohenberger@example-company.com'
  await page.getByRole('tab', { name: 'Account Password' }).click()
  await fill('Account', address)
  // Reading the value back shows that the field keeps all 42 characters; a shorter length limit
  // would cut the address off.
  assert.equal(await page.getByRole('textbox', { name: 'Please input Account' }).inputValue(), address)
  await page.getByRole('tab', { name: 'Email Verification Code' }).click()
  await button('Send verification code').click()
  await closeAlert('Please input Email')
  await fill('Email', ' demo01@example.com ')
  await button('Send verification code').click()
  // Three values are accepted because the countdown may have moved on before the test looks. While
  // it runs, the button must not allow another request.
  const countdown = button(/^(60|59|58)s$/)
  await countdown.waitFor()
  assert.ok(await countdown.isDisabled())

  await fill('Verification Code', '000000')
  // Consent has not been given, so this click opens a dialog instead of signing in. Confirming it
  // sends nothing yet: the list of logins is still empty, and it takes another click on Login to
  // send one.
  await button('Login').click()
  await page.getByRole('dialog', { name: 'Warm Tips' }).getByRole('button', { name: 'Confirm' }).click()
  assert.deepEqual(await sent('loginWithEmail'), [])
  await dev('/dev/fault', { path: 'loginWithEmail', body: { success: false, msg: 'Wrong code' } })
  await button('Login').click()
  await closeAlert('Wrong code')
  await fill('Verification Code', ' 123 456')
  // No button is clicked for this attempt. The second Enter goes to whatever has the focus after
  // the first, so the keyboard alone must lead from the Email field to a submitted form.
  await page.getByRole('textbox', { name: 'Please input Email' }).press('Enter')
  await page.keyboard.press('Enter')
  await page.getByRole('tab', { name: 'My' }).click()
  await see('王小明')
  assert.deepEqual((await sent('loginWithEmail')).at(-1), {
    param: { email: 'demo01@example.com', code: '123456', shopId: '1001' },
  })
})

test('a visitor registers by e-mail with a code for the corrected address, and returns to the screen they came from', async () => {
  const visitor = await visit()
  const { page, open, dev } = visitor
  const { button, see, fill, closeAlert, sent } = actionsOn(visitor)
  await dev('/dev/shop', { isEmailReg: true })
  await open('/pages/collectiveTransport/ParcelList')
  await button('Login').click()
  await page.getByRole('checkbox').click()
  await page.getByRole('tab', { name: 'Register' }).click()
  await fill('Email', 'typo@example.com')
  // A password of 21 characters is refused before a code is sent: the list of codes below starts
  // with the attempt after it.
  await fill('Password', 'x'.repeat(21))
  await page.getByRole('textbox', { name: 'Confirm Password' }).fill(' secret1 ')
  // An invitation code of blanks counts as none: the expected registration body has no field for
  // it, and the strict comparison would fail on an extra key.
  await page.getByRole('textbox', { name: /^Invitation code/ }).fill('  ')
  await button('Register').click()
  await closeAlert('Password too simple')
  await fill('Password', 'secret1')

  const dialog = page.getByRole('dialog', { name: 'Verification Code' })
  await button('Register').click()
  await dialog.getByText('Verification code has been sent to email: typo@example.com').waitFor()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await fill('Email', 'newbie@example.com')
  await button('Register').click()
  await dialog.getByText('Verification code has been sent to email: newbie@example.com').waitFor()
  assert.deepEqual(
    (await sent('sendEmailVerificationCode')).map(({ param }) => param.email),
    ['typo@example.com', 'newbie@example.com'],
  )

  await dialog.getByRole('textbox').fill('123456')
  // The second click of the double click must not register twice; the comparison below expects a
  // single request.
  await dialog.getByRole('button', { name: 'Confirm' }).dblclick()
  await see('Congratulations on successful registration')
  await see('newbie@example.com')
  assert.deepEqual(await sent('memberwithemail'), [
    {
      param: {
        account: 'newbie@example.com',
        email: 'newbie@example.com',
        emailCode: '123456',
        shopId: '1001',
        passwd: 'secret1',
        confirmPasswd: 'secret1',
        source: 'EMAIL',
      },
    },
  ])
  // The success screen knows the address, yet neither it nor the password may be in the URL, which
  // the browser keeps in its history.
  assert.doesNotMatch(page.url(), /newbie|secret1/)
  await button('Login Now').click()
  const prompt = page.getByRole('dialog', { name: 'Image Verification Code' })
  await prompt.getByRole('textbox').fill('8888')
  await prompt.getByRole('button', { name: 'Confirm' }).click()
  await page.waitForURL(/ParcelList/)
})

test('a member resets a forgotten password once, and signs in with the new one', async () => {
  const visitor = await visit()
  const { page, open, dev } = visitor
  const { button, see, fill, sent } = actionsOn(visitor)
  await open(signInPage)
  await page.getByRole('checkbox').click()
  await page.getByRole('link', { name: 'Forgot Password?' }).click()
  // Unlike `fill`, a click waits until the screen has slid in.
  await page.getByRole('textbox', { name: 'Please input Email' }).click()
  await fill('Email', 'demo01@example.com')
  await button('Get Code').click()
  await button(/^(60|59|58)s$/).waitFor()
  await fill('Verification Code', '123456')
  await fill('New Password', ' abcdef ')
  await fill('Confirm Password', 'abcdef')
  // The delay of 600 milliseconds keeps the first request open while the second click of the
  // double click arrives. Checking the code and resetting the password must still happen once.
  await dev('/dev/fault', { path: 'restPasswordByEmail', delay: 600 })
  await button('Reset Password').dblclick()
  await see('Password reset successfully')
  assert.equal((await sent('verifyEmailCode')).length, 1)
  assert.deepEqual(
    (await sent('restPasswordByEmail')).map(({ param }) => param.newPassword),
    ['abcdef'],
  )

  await button('Login').waitFor()
  assert.equal(await page.getByRole('alertdialog').count(), 0)
  await fill('Account', 'demo01')
  await fill('Password', 'abcdef')
  await button('Login').click()
  const prompt = page.getByRole('dialog', { name: 'Image Verification Code' })
  await prompt.getByRole('textbox').fill('8888')
  await prompt.getByRole('button', { name: 'Confirm' }).click()
  await page.getByRole('tab', { name: 'My' }).waitFor()
})

test('a member changes name, picture, e-mail address, password, currency and language', async () => {
  const visitor = await visit()
  const { page, open, dev, signIn } = visitor
  const { button, see, fill, closeAlert, sent } = actionsOn(visitor)
  await signIn()
  await open(settingsPage)

  await button(/^Nickname/).click()
  await fill('Nickname', ' Amy ')
  // The refused name stays in the field: Confirm is clicked again below without filling it in.
  await dev('/dev/fault', { path: 'user/update', body: { success: false, msg: 'Name is taken' } })
  await button('Confirm').click()
  await closeAlert('Name is taken')
  // The new name is shown although the member's record fails to reload.
  await dev('/dev/fault', { path: 'queryCurrentUser', status: 500 })
  await button('Confirm').click()
  await button(/^Nickname\s*Amy/).waitFor()

  await button(/^Avatar/).click()
  // The wait has to start before the click, as the event would be missed if it fired first. It is
  // awaited once the click is done.
  const picking = page.waitForEvent('filechooser')
  await page.getByRole('dialog', { name: 'Set Avatar' }).getByRole('button').last().click()
  await (
    await picking
  ).setFiles({
    name: 'me.png',
    mimeType: 'image/png',
    buffer: Buffer.from(
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
      'base64',
    ),
  })
  await page.getByRole('dialog', { name: 'Set Avatar' }).waitFor({ state: 'hidden' })
  // The name changes went to the same path, so the picture is in the last call. It is sent as an
  // http address, not as image data.
  assert.match((await sent('user/update')).at(-1).param.avatarUrl, /^http.*image_/)

  await button(/^Email/).click()
  const binding = page.getByRole('dialog', { name: 'Bind email' })
  const address = binding.getByRole('textbox', { name: 'Please input Email' })
  await address.waitFor()
  assert.equal(await address.inputValue(), 'demo01@example.com')
  await address.fill('new@example.com')
  await binding.getByRole('button', { name: 'Get verification code' }).click()
  await binding.getByRole('button', { name: /^(60|59|58)Second$/ }).waitFor()
  await binding.getByRole('textbox', { name: 'Please input Verification Code' }).fill('123456')
  // The code is accepted, but the response is lost.
  await dev('/dev/fault', { path: 'bindUserEmail', drop: 'after' })
  await binding.getByRole('button', { name: 'OK' }).click()
  await see('Bound successfully')
  // One call in the list means that the app did not send the binding again after the lost
  // response, although it reports success.
  assert.deepEqual(await sent('bindUserEmail'), [{ email: 'new@example.com', emailCode: '123456' }])
  await binding.waitFor({ state: 'hidden' })
  await button(/^Email\s*new@example.com/).click()
  await address.waitFor()
  assert.equal(await address.inputValue(), 'new@example.com')
  await binding.getByRole('button', { name: 'Close' }).click()
  await binding.waitFor({ state: 'hidden' })

  await button(/^Change Password/).click()
  await fill('Password', 'pass123')
  await fill('New Password', ' word456 ')
  await fill('Confirm Password', 'word456')
  await button('Confirm').click()
  // This click waits for the settings screen to be usable again, so the password request is not
  // looked up too early.
  await button(/^Select currency/).click()
  assert.deepEqual(await sent('pwd/modify'), [
    { param: { password: 'pass123', pwd1: 'word456', pwd2: 'word456', id: 501 } },
  ])

  await button('USD (1 TWD = 0.0309 USD)').click()
  await button(/^Select currency\s*USD/).waitFor()
  await button(/^Switch Language/).click()
  await button('日本語').click()
  await see('言語を切り替えました')
  // From here the texts are Japanese, so the row is recognised by the `ja ›` at its end instead of
  // by its label.
  await button(/ja\s*›$/).waitFor()
})

test('clearing the cache only reports success if it has worked', async () => {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  const { button, see, closeAlert } = actionsOn(visitor)
  await signIn()
  await open(settingsPage)
  const question = 'Are you sure you want to clear all cache data?'
  // Makes the first call of `clear` fail. The replacement puts the original back before it throws,
  // so the second attempt below works without further setup.
  await page.evaluate(() => {
    const { clear } = Storage.prototype
    Storage.prototype.clear = function () {
      Storage.prototype.clear = clear
      throw new Error('denied')
    }
  })
  await button(/^Clear Cache/).click()
  await closeAlert(question, 'Confirm')
  await see('Operation Failed')
  assert.equal(await page.getByText('Cache cleared successfully').count(), 0)
  await button(/^Clear Cache/).click()
  await closeAlert(question, 'Confirm')
  await see('Cache cleared successfully')
  assert.equal(await page.evaluate(() => window.localStorage.getItem('h5-token')), null)
})

test('an account is only cancelled with the password and a final confirmation', async () => {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  const { button, fill, closeAlert } = actionsOn(visitor)
  await signIn()
  await open(settingsPage)
  await button(/^Log out of user/).click()
  await button("I've read the logout instructions").click()
  await fill('Password', 'wrong')
  await button('Login').click()
  await closeAlert('Wrong account or password')
  await fill('Password', 'pass123')
  await button('Login').click()
  const last = 'Permanent cancellation confirmation'
  // Cancelling at the last question must leave the session alone, so the token is still stored.
  // The password stays in the form, and Login asks the same question again.
  await closeAlert(last, 'Cancel')
  assert.ok(await page.evaluate(() => window.localStorage.getItem('h5-token')))
  await button('Login').click()
  await closeAlert(last, 'Confirm')
  await page.getByRole('tab', { name: 'My' }).waitFor()
  assert.equal(await page.evaluate(() => window.localStorage.getItem('h5-token')), null)
})
