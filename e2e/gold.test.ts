/*
 * Checks the exchange between balance and gold, the recharge by bank transfer, and the bank
 * accounts on both sides. Since money is involved, many steps are made to fail: `/dev/fault` loses
 * a request before it takes effect (`before`), loses only the response (`after`), or answers with
 * an error. Double clicks add impatient members. The tests then compare the balances on the screen
 * and the recorded requests, because either one alone could hide an amount that was moved twice.
 * The order within a test matters, as each balance builds on the one before.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a member converts balance to gold and back, each amount exactly once, also when responses are lost', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/mall/recharge/gold')
  await page.getByText('≈5247(TWD)').waitFor()
  const submit = page.getByRole('button', { name: 'Submit' })
  const confirm = page.getByRole('button', { name: 'Confirm' })

  await page.getByText('Balance recharge gold').click()
  const amount = page.getByLabel('Please enter the consolidation balance')
  // The second amount is 0.01 above the balance of 6507.6, so it tests the upper limit at its
  // edge.
  for (const [typed, error] of [
    ['1', 'Input collection balance is too small'],
    ['6507.61', 'Insufficient collection balance for conversion'],
  ]) {
    await amount.fill(typed)
    await submit.click()
    await page.getByText(error).waitFor()
    await page.getByRole('button', { name: 'OK' }).click()
  }
  await amount.fill('100')
  // Two double clicks, but the list of requests below must contain one conversion. At 4.5 per
  // gold, 100 become 22.22 gold, which gives 1188.19.
  await submit.dblclick()
  await confirm.dblclick()
  await page.getByText('1188.19', { exact: true }).waitFor()
  const sent = await dev('/dev/calls?path=handleQz2App')
  assert.deepEqual(
    sent.map(({ body }: any) => body),
    [{ param: { changeAmount: 100, orderDetailRemark: '' } }],
  )

  // The form has to be closed before the opposite direction is opened, because both use a "Submit"
  // button.
  await submit.waitFor({ state: 'hidden' })

  // The money has moved, but the response is lost, and a refund has arrived since the screen was opened: the member
  // sees a success and the current balances.
  await page.getByText('Gold to Balance').click()
  await page.getByText('Collection Balance $6407.6').waitFor()
  await page.getByLabel('Please enter the shopping coins').fill('88.19')
  // The refund of 100 raises the gold from 1188.19 to 1288.19 behind the app's back. After 88.19
  // are converted, 1200 must be shown; an app that calculated from its old figure would show 1100.
  await dev('/dev/data', { account: 'demo01', goldFunds: [{ paymentAmount: 1288.19 }] })
  await dev('/dev/fault', { path: 'handleApp2Qz', drop: 'after' })
  await submit.click()
  await confirm.click()
  await page.getByText('The amount has been converted').waitFor()
  await page.getByText('1200', { exact: true }).waitFor()
  await submit.waitFor({ state: 'hidden' })

  // The request is lost: no money has moved, and the same form sends it again.
  await page.getByText('Gold to Balance').click()
  // 88.19 gold x 4.5 = 396.86, added to 6407.6.
  await page.getByText('Collection Balance $6804.46').waitFor()
  await page.getByLabel('Please enter the shopping coins').fill('100')
  await dev('/dev/fault', { path: 'handleApp2Qz', drop: 'before' })
  await submit.click()
  await confirm.click()
  // The app waits for ten seconds, in which the lost request could still arrive.
  await page.getByText(/Network error/).waitFor({ timeout: 30_000 })
  await page.getByRole('button', { name: 'OK' }).click()
  // The lost request must not count: 1200 - 100 = 1100. If both attempts had been carried out,
  // 1000 would be left.
  await submit.click()
  await confirm.last().click()
  await page.getByText('1100', { exact: true }).waitFor()
})

test('gold is not converted at a new rate before the member has seen it', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/mall/recharge/gold')
  await page.getByText('Gold to Balance').click()
  await page.getByLabel('Please enter the shopping coins').fill('100')
  await page.getByRole('button', { name: 'Submit' }).click()
  const confirm = page.getByRole('button', { name: 'Confirm' })
  await confirm.waitFor()
  // The rate changes while the member is looking at the confirmation with the old one.
  await dev('/dev/data', { rates: [{ id: 1, exchangeRate: 3 }] })
  await confirm.click()
  await page.getByRole('alertdialog').getByText('1 Gold = 3 Collection Balance').waitFor()
  // The first confirmation must not have sent anything, as it was given for another rate.
  assert.deepEqual(await dev('/dev/calls?path=handleApp2Qz'), [])
  await confirm.last().click()
  // 6507.6 + 100 x 3 = 6807.6, so the conversion used the rate that was confirmed last.
  await page.getByText('6807.6').first().waitFor()
})

test('a member submits a bank transfer for gold, and corrects a rejected one until it is credited', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/mall/recharge/gold')
  await page.getByText('Offline payment').click()
  const amount = page.getByLabel('Please enter or select recharge amount')
  const next = page.getByRole('button', { name: 'Next Step' })
  // Zero can be typed and is even converted, but it must not lead to the next step.
  await amount.fill('0')
  await page.getByText('=0¥').waitFor()
  await next.click()
  await page.getByRole('alertdialog').getByText('Please enter or select recharge amount').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  await amount.fill('1000')
  // The converted amount appears more than once; waiting for the second one ensures that both have
  // been updated. 1000 x 0.2235 = 223.5.
  await page.getByText('=223.5¥').nth(1).waitFor()
  // An amount can't be submitted before its conversion has loaded.
  await dev('/dev/fault', { path: 'rateConf/calculate', status: 500 })
  await amount.fill('2000')
  // The dash replaces the old result, so that 223.5 is not shown for an amount of 2000.
  await page.getByText('=-¥').waitFor()
  await next.click()
  await page.getByText('Retry').click()
  await page.getByText('=447¥').nth(1).waitFor()
  await amount.fill('1000')
  await page.getByText('=223.5¥').nth(1).waitFor()
  await next.click()

  const confirm = page.getByRole('button', { name: 'Confirm' })
  const attach = async () => {
    // The wait starts before the click, because the event could otherwise fire before anybody
    // listens.
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Add Image' }).click()
    await (await chooser).setFiles('public/assets/theme/pyk/gold.png')
    await page.getByRole('button', { name: 'Delete' }).last().waitFor()
  }
  await page.getByText('Please select time').click()
  await confirm.last().click()
  await attach()
  // The recharge is stored, but its response is lost. Together with the double click this gives
  // two reasons to send it again, and still only one record may be created.
  await dev('/dev/fault', { path: 'rechargeRecord/create', drop: 'after' })
  await confirm.dblclick()
  await page.getByText('NT$1000=223.5¥').waitFor()
  const created = await dev('/dev/calls?path=rechargeRecord/create')
  assert.equal(created.length, 1)
  const { denomination, rmb, fromCurrencyCode, currencyCode } = created[0].body.param
  assert.deepEqual([denomination, rmb, fromCurrencyCode, currencyCode], [1000, '223.5', 'TWD', 'CNY'])

  await page.getByRole('button', { name: 'Record' }).last().click()
  await page.getByRole('tab', { name: 'Recharge Failed' }).click()
  // The list still shows other records until the filter has been applied, so a click before that
  // could hit a moving entry.
  await page.getByText('5000NT$').waitFor({ state: 'detached' })
  await page.getByText('3000NT$').click()
  await page.getByText('Resubmit').click()
  const corrected = page.getByLabel('Recharge Amount')
  await corrected.fill('')
  // Typing key by key passes through "1.", which must not be turned back into "1", or the result
  // would be "15".
  await corrected.pressSequentially('1.5')
  assert.equal(await corrected.inputValue(), '1.5')
  // 1.5 x 0.2235 = 0.335, rounded to 0.34.
  await page.getByText('NT$=0.34¥').waitFor()
  await page.getByText('Sync to personal bank card').click()
  await confirm.dblclick()
  await page.getByText('NT$1.5=0.34¥').waitFor()
  // Earlier amounts were converted as well, so only the last request is compared.
  const [conversion] = (await dev('/dev/calls?path=rateConf/calculate')).slice(-1)
  assert.deepEqual(conversion.body, {
    param: { currentValue: 1.5, fromCurrencyCode: 'TWD', currencyCode: 'RMB' },
  })
  // The double click must send one correction, and `more` collects any others. The corrected
  // record goes out with status 0 and the new amount.
  const [modified, ...more] = await dev('/dev/calls?path=rechargeRecord/modify')
  assert.deepEqual([modified.body.param.status, modified.body.param.denomination, more.length], [0, 1.5, 0])
  const [synced] = await dev('/dev/calls?path=fundInfo/modify')
  // Saving the card must send exactly these fields; any other field in the request would fail the
  // comparison.
  assert.deepEqual(Object.keys(synced.body.param).sort(), [
    'id',
    'userBankAccount',
    'userBankName',
    'userBankingInstitutionName',
    'userId',
  ])

  await confirm.click()
  await page.getByText('No data currently').waitFor()
  await dev('/dev/review', { id: 'GR642', approve: true })
  await open('/pages/mall/recharge/gold')
  // The approval credits 0.34 gold: 1165.97 + 0.34 = 1166.31.
  await page.getByText('1166.31', { exact: true }).waitFor()
})

test('a returning member sees the current bank account of the shop, never a former one', async () => {
  const { page, open, dev, signIn } = await visit()
  const path = 'AppstoreConfig'
  const transfer = page.getByText('Offline payment').first()
  await signIn()
  await open('/pages/mall/recharge/gold')
  await transfer.click()
  await page.getByText('808-1234567890').waitFor()

  // The account changes between two openings of the screen, so anything kept from the first one is
  // out of date.
  await dev('/dev/fault', { path, times: 2, body: { data: { bankName: 'New Bank', bankNo: '700-1' } } })
  await open('/pages/mall/recharge/gold')
  await transfer.click()
  await page.getByText('700-1').waitFor()
  await page.getByRole('button', { name: 'Close' }).click()
  // The number has to be gone from the page first, or the check after the error could find the
  // closing dialog.
  await page.getByText('700-1').waitFor({ state: 'detached' })

  await dev('/dev/fault', { path, status: 500 })
  await transfer.click()
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  // With a failed request, no account may be shown, neither the first nor the second one: a
  // transfer to a former account would be lost to the member.
  assert.equal(await page.getByText(/700-1|808-/).count(), 0)
  // Without a remote configuration, the account is in the shop's settings.
  await dev('/dev/fault', { path, status: 404 })
  // Unlike the error 500, a 404 means that there is no such configuration, so the retry has to
  // fall back to the shop's settings.
  await dev('/dev/shop', { appOfflineConfig: { bankName: 'Shop Bank', bankNo: '700-2' } })
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('700-2').waitFor()
})

test('a member without a bank card is asked for one, and can then continue', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn('demo02')
  await open('/pages/mall/recharge/gold')
  await page.getByText('Offline payment').click()
  await page.getByRole('radio', { name: 'NT$500' }).click()
  // 500 x 0.2235 = 111.75.
  await page.getByText('=111.75¥').nth(1).waitFor()
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()

  await page.getByLabel('Account Holder').fill('Chen Mei')
  await page.getByLabel('Account Number').fill('700-123')
  await page.getByRole('button', { name: 'Front Photo' }).click()
  await page.getByRole('button', { name: 'I acknowledge and confirm' }).click()
  // Each image is awaited before the next one is chosen: the first pass waits for one "Delete"
  // button, the second for two.
  for (const count of [1, 2]) {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Add Image' }).first().click()
    await (await chooser).setFiles('public/assets/theme/pyk/gold.png')
    await page
      .getByRole('button', { name: 'Delete' })
      .nth(count - 1)
      .waitFor()
  }
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByRole('button', { name: 'Agree and Continue' }).click()
  await page.getByText('Please select method').waitFor()
  // The card must have been saved once before the member can go on with the payment.
  assert.equal((await dev('/dev/calls?path=fundInfo/modify')).length, 1)
  await page.getByText('Offline payment').click()
  await page.getByText(/700-123/).waitFor()

  // After a change of the card, the former one must not be used, although the current one fails to load.
  await page.getByText(/700-123/).click()
  await page.getByLabel('Account Number').fill('700-456')
  await page.getByRole('button', { name: 'Confirm' }).click()
  // The failure covers four requests, so that automatic repetitions, if there are any, fail as
  // well.
  await dev('/dev/fault', { path: 'fundInfo/queryByUserId', status: 500, times: 4 })
  await page.getByText('Please select method').waitFor()
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  await page.getByText('Offline payment').click()
  // The app asks for an account instead of showing 700-123, which the member has just replaced.
  await page.getByText('Add Recharge Account').waitFor()
})
