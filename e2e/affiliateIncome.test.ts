/*
 * Checks the screens where members earn and withdraw money: linking a withdrawal account, income
 * history, orders, commission and invitation posters. The focus is on amounts being moved once and
 * reported truthfully, so requests or responses are dropped on purpose and the balance is followed
 * from step to step. In the agent's test each amount builds on the one before, which makes the
 * order of the steps binding. The poster test compares pixels of the downloaded picture instead of
 * requests.
 */
import assert from 'node:assert/strict'
import { readFile } from 'node:fs/promises'
import { test } from 'node:test'

import type { Page } from 'playwright-core'

import { visit } from './browser'

const mall = '/pages/mall/distributionMall'
const pathsOf = (calls: { path: string }[]) => calls.map(({ path }) => path.split('/').pop())
const bodiesOf = (calls: { body: any }[]) => calls.map(({ body }) => body)

/** Waits for an alert and closes it. */
async function closeAlert(page: Page, text: string | RegExp) {
  // Filtering by text keeps the click away from another alert; if the expected one does not
  // appear, the click times out and the test fails.
  const alert = page.getByRole('alertdialog').filter({ hasText: text })
  await alert.getByRole('button', { name: 'OK' }).click()
  await alert.waitFor({ state: 'detached' })
}

test('a member links one withdrawal account by SMS code, and a failed withdrawal is not shown as approved', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn('demo02')
  await open(`${mall}/income/IncomeIndex`)
  const confirm = page.getByRole('button', { name: 'OK' })
  await page.getByText('0¥', { exact: true }).waitFor()
  await page.getByText('Withdraw Immediately').click()
  // No account is linked yet, so the withdrawal opens the form for one, and confirming it empty is
  // refused.
  await confirm.click()
  await page.getByText('Please enter your name', { exact: true }).waitFor()
  await page.getByLabel('Name', { exact: true }).fill('陳美玲')
  // Turns the name 陳美玲 into 陈美玲, which is the form expected in the saved account below.
  await page.getByText('Convert to simplified Chinese').click()
  await page.getByLabel('Account', { exact: true }).fill('mei@example.com')
  await confirm.click()

  const code = page.getByLabel('Please enter the graphic verification code')
  const send = page.getByRole('button', { name: 'Get verification code' })
  await code.fill('1111')
  await send.click()
  await page.getByText('Image verification code verification is incorrect').waitFor()
  await code.fill('8888')
  await send.dblclick()
  const message = page.getByLabel('Please enter the verification code')
  await message.fill('000000')
  await confirm.click()
  await page.getByText('Verification code verification failed').waitFor()
  // Only the latest image code is valid: the app must not request a new one between checking the code and sending the
  // SMS.
  const requests = pathsOf(await dev('/dev/calls?path=portal/auth/'))
  // The last three requests belong to the accepted image code; the failed check of 1111 comes
  // before them.
  assert.deepEqual(requests.slice(-3), ['validateImgCode', 'sendSmsCode', 'validateSmsCode'])

  await message.fill('123456')
  await dev('/dev/fault', { path: 'saveUserWithdrawal', drop: 'after' })
  await confirm.dblclick()
  await page.getByText('Update successfully').waitFor()
  await page.getByText('mei@example.com').waitFor()
  // The response was lost and the button clicked twice, yet one request is allowed in total. The
  // path matches saving and updating alike, so a follow-up update would be found too.
  assert.deepEqual(bodiesOf(await dev('/dev/calls?path=UserWithdrawal')), [
    {
      account: 'mei@example.com',
      realName: '陈美玲',
      accountType: 0,
      mobileNo: '0912345002',
      smsCode: '123456',
    },
  ])

  await dev('/dev/data', { account: 'demo02', goldFunds: [{ fundBalance: 128.5 }] })
  // If the mall does not respond, the account must not be shown as missing.
  await dev('/dev/fault', { path: '/mallapi/portal/user/queryCurrentUser', drop: 'before', times: 4 })
  await page.reload()
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  assert.equal(await page.getByText('Not bound').count(), 0)
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('mei@example.com').waitFor()
  await page.getByText('128.5¥').waitFor()
  await page.getByText('Withdraw Immediately').click()
  const amount = page.getByLabel('Please enter withdrawal amount')
  const withdraw = page.getByRole('button', { name: 'Withdraw', exact: true })
  // The balance is 128.5: 128.51 is refused for being 0.01 above it, whereas 100 passes the checks
  // on the amount and then fails. The failed amount must stay in the field.
  for (const [typed, expected] of [
    ['1', 'Please enter correct withdrawal amount'],
    ['128.51', 'Available balance is incorrect'],
    ['100', 'Operation Failed'],
  ]) {
    await amount.fill(typed)
    await withdraw.click()
    await page.getByText(expected).waitFor()
  }
  assert.equal(await amount.inputValue(), '100')
  assert.equal(await page.getByText('Review Approved').count(), 0)
})

test('a member views income by day, month and year, and filters orders', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open(`${mall}/income/history`)
  await page.getByText('No more data').waitFor()
  await page.getByRole('button', { name: 'Select a date' }).click()
  await page.getByRole('radio', { name: '2023年' }).click()
  await page.getByRole('radio', { name: '3月', exact: true }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByText('2023-03').waitFor()
  await page.getByText('No data').waitFor()
  await page.getByText('Monthly Overview').click()
  await page.getByText('all', { exact: true }).waitFor()
  const params = bodiesOf(await dev('/dev/calls?path=queryUserProfitHistory')).map(({ param }) => param)
  // The screen has sent requests before these, so the last two are compared: the month view with
  // `queryMonth`, then the yearly one with `queryYear`. The chosen month stays in both.
  assert.deepEqual(params.slice(-2), [
    { period: '0', userId: 501, month: '03', queryMonth: '2023-03' },
    { period: '1', userId: 501, month: '03', queryYear: '2023' },
  ])

  await open(`${mall}/order/OrderList?index=2`)
  await page.getByText('Settled Time').first().waitFor()
  await page.getByLabel('Filter Conditions').click()
  await page.getByRole('tab', { name: 'Me' }).click()
  await page.getByRole('tab', { name: 'JD.com' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Order User:Me,Source:JD.com').waitFor()
  await page.getByLabel('Search').click()
  await page.getByLabel('Enter search keyword').fill('123')
  await page.getByLabel('Enter search keyword').press('Enter')
  await page.getByText('Order No:123,Order User:Me,Source:JD.com').waitFor()
  await page.getByText('No profit orders yet').waitFor()
  await page.getByText('Clear Filter').click()
  await page.getByText('Settled Time').first().waitFor()
  const bodies = bodiesOf(await dev('/dev/calls?path=orderPageList'))
  const paging = { pageNo: 0, pageSize: 20 }
  const allOrders = { orderByKey: '', orderSource: '', orderCategory: '', settledStatus: '22', ...paging }
  // The four bodies are the opening of the list, the filters, the keyword on top of them, and the
  // cleared state, which equals the first. Picking a tab in the filter panel sends nothing until
  // OK, and each request starts at page 0.
  assert.deepEqual(bodies, [
    allOrders,
    { ...allOrders, orderSource: '2', orderCategory: '1' },
    { ...allOrders, orderSource: '2', orderCategory: '1', orderByKey: '123' },
    allOrders,
  ])
})

test('an agent withdraws commission exactly once, to the balance or to Alipay, also when responses are lost', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/proxy/index/ProxyCenter')
  // Waiting for the commission on the centre before moving on shows that it is up to date, which
  // matters after `goBack`: 100 has become 95 there.
  const fromCentre = async (commission: string) => {
    await page.getByText(commission, { exact: true }).waitFor()
    await page.getByRole('button', { name: 'Proxy Withdrawal' }).click()
  }
  await fromCentre('100')
  await page.getByText('NT$100', { exact: true }).waitFor()
  const amount = page.getByLabel('Enter withdrawal amount')
  const withdraw = page.getByRole('button', { name: 'Withdraw Now' })
  const expectAlert = (text: string | RegExp) => closeAlert(page, text)
  const sent = async (path: string) => bodiesOf(await dev(`/dev/calls?path=withdrawalManage/${path}`))

  // Neither '.' nor '1.2.3' is a number, and 100.01 is 0.01 more than the commission of 100.
  for (const [typed, expected] of [
    ['.', 'Please enter or select correct amount'],
    ['1.2.3', 'Please enter or select correct amount'],
    ['100.01', 'Entered amount exceeds withdrawable balance'],
  ]) {
    await amount.fill(typed)
    await withdraw.click()
    await expectAlert(expected)
  }
  // The field drops the minus sign, so 5 is withdrawn, and one time in spite of the double click:
  // 100 - 5 = 95.
  await amount.fill('-5')
  assert.equal(await amount.inputValue(), '5')
  await withdraw.dblclick()
  await expectAlert('Submit successfully')
  await page.getByText('NT$95', { exact: true }).waitFor()
  assert.deepEqual(await sent('applyToBalance'), [{ param: { extractAmount: 5 } }])
  await page.goBack()
  await fromCentre('95')

  // The money has moved, but the response is lost: the member sees a success, and nothing is sent again.
  await amount.fill('10')
  await dev('/dev/fault', { path: 'applyToBalance', drop: 'after' })
  await withdraw.click()
  await expectAlert('Submit successfully')
  // 95 - 10 = 85. Sending the request again would have taken another 10 and left 75.
  await page.getByText('NT$85', { exact: true }).waitFor()
  // The request is lost: no money has moved, and the field keeps the amount.
  await amount.fill('20')
  await dev('/dev/fault', { path: 'applyToBalance', drop: 'before' })
  await withdraw.click()
  // The app waits for ten seconds, in which the lost request could still arrive.
  await page.getByText(/Network error/).waitFor({ timeout: 30_000 })
  await expectAlert(/Network error/)
  await page.getByText('NT$85', { exact: true }).waitFor()
  // The same amount is sent again without typing it: 85 - 20 = 65. If the lost request had counted
  // as well, 45 would be left.
  await withdraw.click()
  await expectAlert('Submit successfully')
  await page.getByText('NT$65', { exact: true }).waitFor()

  await page.getByRole('radio', { name: 'Transfer to Alipay' }).click()
  await amount.fill('30')
  await dev('/dev/fault', { path: 'api/mall/user/withdrawalManage/apply', drop: 'after' })
  await withdraw.click()
  await expectAlert('Submit successfully')
  // The application for 30 is still waiting for its review, so a second one is turned down; its
  // request is in the list all the same.
  await amount.fill('5')
  await withdraw.click()
  await expectAlert('A withdrawal is being reviewed already')
  const application = { extractType: '1', extractServiceFeeAmount: '', extractRemarks: '' }
  // The path `apply` also matches `applyToBalance`, whose bodies have no `extractType`; the filter
  // leaves the two for Alipay.
  assert.deepEqual(
    (await sent('apply')).filter(({ param }) => param.extractType),
    [
      { param: { ...application, extractAmount: 30, extractRealAmount: 30 } },
      { param: { ...application, extractAmount: 5, extractRealAmount: 5 } },
    ],
  )

  await page.getByText('Withdrawal Details').click()
  await page.getByText('Pending Review').waitFor()
  await page.getByText('- NT$5.00').waitFor()
  // The first order code is taken, so the pending application has to be at the top of the details.
  const orderCode = await page.getByText(/^TX/).first().textContent()
  await dev('/dev/review', { id: orderCode, approve: false, reason: 'Wrong name' })
  await page.reload()
  await page.getByText('Wrong name').waitFor()
  await open('/ProxyWithdrawal')
  // The balance is the 65 from before the application, so the rejected 30 has not been lost.
  await page.getByText('NT$65', { exact: true }).waitFor()
})

test('an agent without an Alipay account is asked to link one first', async () => {
  const { page, open, dev, signIn } = await visit()
  await dev('/dev/data', { account: 'demo02', funds: [{ commission: 50 }] })
  await signIn('demo02')
  await open('/ProxyWithdrawal')
  await page.getByText('NT$50', { exact: true }).waitFor()
  await page.getByRole('radio', { name: 'Transfer to Alipay' }).click()
  await page.getByLabel('Enter withdrawal amount').fill('50')
  await page.getByRole('button', { name: 'Withdraw Now' }).click()
  await closeAlert(page, 'Please complete Alipay information')
  await page.getByLabel('Name', { exact: true }).fill('Lin')
  await page.getByLabel('Account', { exact: true }).fill('lin@example.com')
  // The double click must save the account once, which the count below checks. The amount of 50
  // stays in the form for the next attempt.
  await page.getByRole('button', { name: 'OK' }).dblclick()
  await closeAlert(page, 'Update successfully')
  await page.getByRole('button', { name: 'Withdraw Now' }).click()
  await closeAlert(page, 'The withdrawal has been applied for')
  assert.equal((await dev('/dev/calls?path=saveUserWithdrawal')).length, 1)

  // The account has been changed in another tab: correcting the name must not restore the former account.
  const userWithdrawalList = [{ id: 1, accountType: 0, realName: 'Lin', account: 'new@example.com' }]
  await dev('/dev/data', { members: [{ id: 502, userWithdrawalList }] })
  await page.getByText('Set Alipay').click()
  await page.getByLabel('Name', { exact: true }).fill('Lin Mei')
  await page.getByRole('button', { name: 'OK' }).click()
  await closeAlert(page, 'Update successfully')
  const [update] = bodiesOf(await dev('/dev/calls?path=updateUserWithdrawal'))
  assert.deepEqual([update.realName, update.account], ['Lin Mei', 'new@example.com'])
})

test('the saved poster is the visible one, with the QR code of the member', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open(`${mall}/invite/invite`)
  await page.getByText('ID:INV501').first().waitFor()
  await page.getByRole('button', { name: '2 / 2' }).click()
  // `aria-current` marks the poster in view. Saving before it has moved could catch the first one.
  await page
    .getByRole('button', { name: '2 / 2', exact: true })
    .and(page.locator('[aria-current=true]'))
    .waitFor()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'download' }).click()
  const file = await readFile(await (await download).path())
  await closeAlert(page, 'Saved successfully')

  // Pixels of the background, of the white box around the QR code, and of the QR code itself.
  const [ground, box, code] = await page.evaluate(async (data) => {
    const picture = new Image()
    picture.src = `data:image/png;base64,${data}`
    await picture.decode()
    const canvas = document.createElement('canvas')
    // Scaling to 330 by 480 lets the fixed coordinates below hold whatever the resolution of the
    // saved file.
    Object.assign(canvas, { width: 330, height: 480 })
    const context = canvas.getContext('2d')!
    context.drawImage(picture, 0, 0, 330, 480)
    return [
      [20, 20, 1, 1],
      [132, 377, 1, 1],
      [139, 380, 52, 50],
    ].map(([x, y, width, height]) => Array.from(context.getImageData(x, y, width, height).data))
  }, file.toString('base64'))
  // Each pixel is four values: red, green, blue and opacity. Much red with little green rules out
  // a white or grey ground.
  assert.ok(ground[0] > 200 && ground[1] < 120, `The second poster should be red: ${ground.slice(0, 3)}`)
  assert.ok(Math.min(...box.slice(0, 3)) > 240, `The QR code should be on white: ${box.slice(0, 3)}`)
  // Takes the red value of each pixel and gives the share of dark ones. The area has 52 × 50 =
  // 2600 pixels, so 1300 dark ones would give 0.5. An empty white box comes to 0 and a black one
  // to 1, both outside the limits.
  const dark = code.filter((value, index) => index % 4 === 0 && value < 128).length / (code.length / 4)
  assert.ok(dark > 0.3 && dark < 0.7, `The QR code should be visible: ${dark}`)

  await page.getByRole('button', { name: 'Copy' }).click()
  const text = await page.evaluate(() => navigator.clipboard.readText())
  // The link is the third line of the copied text; `new URL` throws if that line is not a URL, and
  // `searchParams` decodes the name.
  const link = new URL(text.split('\n')[2])
  assert.deepEqual(
    [link.pathname, link.searchParams.get('inviteCode'), link.searchParams.get('userInviteName')],
    ['/h5/pages/mall/loginSon/AppDownload', 'INV501', '王小明'],
  )
})
