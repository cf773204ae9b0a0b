/*
 * Covers the member's money: a recharge by bank transfer, the conversion of a foreign amount, and
 * the lists of coupons and points. The first test plays both sides, filling in the form as the
 * member and approving the application through a control endpoint as the shop. The others compare
 * what the screens show with the requests they send.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a member submits a bank transfer with a voucher and follows it until it is credited', async () => {
  const { page, open, dev, signIn } = await visit()
  const submit = page.getByRole('button', { name: 'Submit Recharge' })
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByRole('radio', { name: /2000/ }).click()
  await page.getByRole('radio', { name: 'Bank card payment' }).click()
  await page.getByText('Confirm Recharge').click()

  // Submitting too early, first without a voucher and then without an e-mail address, shows that
  // the form asks for the voucher first.
  await submit.click()
  await page.getByText('Please upload payment voucher').waitFor()
  // The promise is created before the click that opens the file chooser and awaited after it,
  // otherwise the event could be missed.
  const dialog = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: /^Add/ }).click()
  await (await dialog).setFiles('public/assets/designs/avatar.png')
  await page.getByRole('button', { name: 'Delete' }).waitFor()
  await submit.click()
  await page.getByText('Please input E-mail').waitFor()
  await page.getByLabel('E-mail').fill('demo01@example.com')

  // The application arrives, but its response is lost.
  await dev('/dev/fault', { path: 'offlineRecharge/apply', drop: 'after' })
  // The double click and the lost reply are two separate reasons why the application could be sent
  // twice. Exactly one may be logged.
  await submit.dblclick()
  await page.getByText('Submit Success').waitFor()
  const applications = await dev('/dev/calls?path=offlineRecharge/apply')
  assert.equal(applications.length, 1)
  const { rechargeAmount, toCurrentValue, email, rechargeImageUrl } = applications[0].body.param
  assert.deepEqual([rechargeAmount, toCurrentValue, email], ['2000', 2000, 'demo01@example.com'])
  // The shop opens the voucher to check it: the file must be a JPEG, as its name says.
  const voucher = Buffer.from(await (await fetch(rechargeImageUrl)).arrayBuffer())
  // A JPEG starts with the bytes ff d8 ff and a PNG does not, so giving a PNG a new name would not
  // pass.
  assert.equal(voucher.toString('hex', 0, 3), 'ffd8ff')
  await page.getByRole('button', { name: 'Confirm', exact: true }).click()

  await page.getByText('Confirm Recharge').click()
  await page.getByText('Submit Records').click()
  await page.getByText('Pending').waitFor()
  // Takes the part after the colon: 'Order No.: 123' gives '123', the id that the approval below
  // needs.
  const number = (await page
    .getByText(/Order No\.: /)
    .first()
    .textContent())!.split(': ')[1]
  await dev('/dev/review', { id: number, approve: true })
  await page.reload()
  await page.getByText('Pending').waitFor({ state: 'detached' })
  await page.getByText('Approved').nth(1).waitFor()
  await open('/pages/userPages/recharge/index')
  await page.getByText('8507.6').waitFor()
})

test('an amount entered in US dollars is converted to the shop’s currency', async () => {
  const { page, open, signIn } = await visit()
  // Init scripts run before the scripts of each page loaded afterwards, so the currency is already
  // chosen when the app starts.
  await page.addInitScript(() => localStorage.setItem('selected_currency_code', 'USD'))
  await signIn()
  await open('/pages/userPages/recharge/offline')
  await page.getByText('USD').waitFor()
  const calculated = page.waitForRequest(/dealerShopCurrencyRate\/calculate/)
  await page.getByLabel('Enter Recharge Amount').fill('100')
  // 100 dollars leave the page as 3239.74, so the app itself converts the amount, here at 32.3974
  // per dollar, before it asks the server to calculate.
  assert.equal((await calculated).postDataJSON().param.fromCurrentValue, 3239.74)
})

test('coupons are listed by state, and points with their changes', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/coupons/index')
  await page.getByText('Welcome shipping coupon').waitFor()
  await page.getByRole('tab', { name: 'Expired' }).click()
  await page.getByText('Spring shipping coupon').waitFor()
  assert.equal(await page.getByText('Welcome shipping coupon').count(), 0)
  const bodies = (await dev('/dev/calls?path=userCoupon')).map(({ body }: any) => [
    body.status,
    'expireTimeBegin' in body,
  ])
  // Usable coupons are requested with status 1 and a lower bound for the expiry time, expired ones
  // with status 2 and no such bound.
  assert.deepEqual(bodies, [
    [1, true],
    [2, false],
  ])
  await page.getByRole('tab', { name: 'To Use' }).click()
  await page.getByText('Welcome shipping coupon').click()
  await page.getByRole('tab', { name: /^Arrived/ }).waitFor()

  await open('/pages/userPages/points/index')
  await page.getByText('= 1500$').waitFor()
  await page.getByText('-200').waitFor()
})
