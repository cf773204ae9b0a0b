/*
 * Plays whole journeys of a member, from registration or sign-in to a shipment that is paid, and
 * in the first one also received. `actionsOf` binds the steps to one visitor, and the journeys
 * string them together, so each step has to leave the app where the next one can begin. The work
 * of the warehouse is done by `/dev/...` endpoints between the steps. After each stage,
 * `seeFigures` compares the counters and the balance on two tabs, which ties what the member did
 * to what the app displays.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const waybills = ['SF8800112233', 'YT7700445566']

/**
 * A figure that is left out is expected to be zero and not ignored. Each call therefore checks all
 * five, and also notices a counter that should have gone down.
 */
interface Figures {
  onTheWay?: number
  ready?: number
  toPay?: number
  shipments?: number
  balance?: string
}

/** Actions of a member, from the first visit to the delivered parcels. */
function actionsOf(visitor: Visit) {
  const { page, dev, open } = visitor
  // Text has to match the whole name, so "Pay" doesn't match "Payment"; a pattern may match a part
  // of it.
  const button = (name: string | RegExp) =>
    page.getByRole('button', { name, exact: typeof name === 'string' })
  const type = (field: string, text: string) => page.getByLabel(field, { exact: true }).fill(text)
  const answerAlert = (name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click()
  const choose = async (picker: string, option: string) => {
    await page.getByRole('combobox', { name: picker }).click()
    const list = page.getByRole('dialog', { name: picker })
    await list.getByRole('radio', { name: option }).click()
    // While the list is closing it could still catch the next click, so the step ends only when it
    // is hidden.
    await list.waitFor({ state: 'hidden' })
  }
  // Screens that were left can stay in the document, hidden. The filter skips their texts, and
  // `first` allows for several visible matches.
  const see = (text: string | RegExp) => page.getByText(text).filter({ visible: true }).first().waitFor()
  const tab = (name: string | RegExp) => page.getByRole('tab', { name })

  return {
    button,
    type,
    answerAlert,
    see,
    tab,

    async register(account: string) {
      await open('/')
      await tab('My').click()
      await page.getByText('Sign in / Register').filter({ visible: true }).click()
      await tab('Register').click()
      for (const [field, text] of Object.entries({
        Account: account,
        Password: 'secret1',
        'Phone Number': '0987654321',
        Email: `${account}@example.com`,
      })) {
        await page.getByRole('textbox', { name: `Please input ${field}` }).fill(text)
      }
      await choose('Destination', 'Taiwan')
      await choose('Source', 'A friend')
      await page.getByRole('checkbox').click()
      await button('Register').click()
      // Registering does not sign the member in. The sign-in follows here and asks for the code
      // from an image.
      await button('Login Now').click()
      const prompt = page.getByRole('dialog', { name: 'Image Verification Code' })
      await prompt.getByRole('textbox').fill('8888')
      await prompt.getByRole('button', { name: 'Confirm' }).click()
      await answerAlert('OK')
    },

    /** Checks the figures on the home screen and on the profile. They must update without a reload. */
    async seeFigures({ onTheWay = 0, ready = 0, toPay = 0, shipments = 0, balance = '0' }: Figures) {
      // The order of the entries is part of the check, because the texts are joined to one pattern
      // in this order.
      const named = Object.entries({
        'On the way': onTheWay,
        'Ready to ship': ready,
        'To pay': toPay,
        Shipments: shipments,
      })
      // The home screen has the figure before its name, the profile after it. With two parcels on
      // the way, the pattern for the home screen starts with `2\s+On the way\s+0\s+Ready to ship`.
      // On the profile, `[^]*` skips whatever stands between the balance and the counters.
      const tabs = {
        Home: named.map(([name, figure]) => `${figure}\\s+${name}`),
        My: [`NT\\$${balance}\\s+Balance[^]*`, ...named.map(([name, figure]) => `${name}\\s+${figure}`)],
      }
      for (const [name, texts] of Object.entries(tabs)) {
        await tab(name).click()
        // Checks the text repeatedly until it matches, since the figures can arrive after the tab
        // has opened. A timeout alone would not tell what was expected, so it is turned into a
        // message with the figures.
        await page
          .waitForFunction((text) => new RegExp(text).test(document.body.innerText), texts.join('\\s+'))
          .catch(() =>
            assert.fail(`${name} does not show ${JSON.stringify(named)} and a balance of ${balance}`),
          )
      }
    },

    async forecast() {
      await tab('Home').click()
      await page.getByText('Forecast', { exact: true }).click()
      // One number per line, in lower case, whereas the warehouse and the later steps use upper
      // case.
      await type('Domestic Waybill No', waybills.join('\n').toLowerCase())
      await type('Goods Name', 'Cable\nShoes')
      await button('Submit').click()
      await button('View Packages').click()
      await page.getByRole('tab', { name: 'Not arrived(2)' }).waitFor()
      // Returns from the parcel list, so that the tabs can be reached by the next step.
      await page.goBack()
    },

    /** Simulates the work of the warehouse by control endpoints, then opens the app again. */
    async returnAfter(path: string, ...bodies: object[]) {
      // The requests run one after the other, because they change the same data. Opening the app
      // afterwards loads the new state.
      for (const body of bodies) await dev(path, body)
      await open('/')
    },

    async pickParcels() {
      await tab('Home').click()
      await page.getByText('Ready to ship', { exact: true }).first().click()
      await tab('Arrived(2)').waitFor()
      for (const waybill of waybills) await page.getByRole('checkbox', { name: waybill }).click()
      await button('Submit').click()
    },

    async addAddress() {
      await page.getByText('Fill in address first, then confirm order information').click()
      await page.getByText('Add Address').click()
      await type('Recipient', '林美玲')
      await type('Mobile Number', '0955666777')
      await page.getByText('Please select Location').click()
      // 高雄市 is chosen on two levels in a row: the entry that is already checked is skipped, and
      // the newest level is taken.
      for (const name of ['臺灣', '高雄市', '高雄市', '苓雅區']) {
        await page.getByRole('radio', { name, exact: true, checked: false }).last().click()
      }
      await page.getByText('Finish').click()
      await type('Detailed Address', '四維三路2號')
      await type('Zip Code', '802')
      await type('Certificate Number', 'A223456789')
      await button('Save').click()
      // Chooses the saved address for the order, which leads back to the form.
      await page.getByText('中國臺灣 高雄市 高雄市 苓雅區 四維三路2號').click()
    },

    /** Recharges the smallest amount on offer. */
    async topUp() {
      // No amount is selected here. The journey below relies on the preselected one being 500.
      await page.getByRole('link', { name: 'Recharge' }).click()
      await page.getByRole('radio', { name: 'Alipay' }).last().click()
      await button('Confirm Recharge').click()
      await answerAlert('Done')
    },

    async back(times = 1) {
      for (let step = 0; step < times; step++) {
        // The URL is kept before the click and has to change before the next one. Otherwise two
        // quick clicks could hit the same screen, and `back(2)` would go back only once.
        const previousUrl = page.url()
        await button('Back').first().click()
        await page.waitForURL((url) => url.href !== previousUrl)
      }
    },
  }
}

/**
 * Both parts share one visitor, so a journey can mix the prepared actions with direct steps on
 * `page` and `dev`.
 */
const testJourney = (
  name: string,
  run: (visitor: Visit, actions: ReturnType<typeof actionsOf>) => Promise<void>,
) =>
  test(name, async () => {
    const visitor = await visit()
    await run(visitor, actionsOf(visitor))
  })

testJourney('a new member forecasts, ships and receives two parcels', async ({ page, dev }, actions) => {
  const { button, see, tab } = actions
  await actions.register('meiling')
  // A new member starts with zero everywhere, including the balance.
  await actions.seeFigures({})

  await actions.forecast()
  await actions.seeFigures({ onTheWay: 2 })
  await tab('Home').click()
  await page.getByText('On the way', { exact: true }).first().click()
  await tab('Not arrived(2)').waitFor()
  for (const waybill of waybills) await see(waybill)

  const [cable, shoes] = waybills
  await actions.returnAfter(
    '/dev/parcels/arrive',
    { waybill: cable, weight: 1234 },
    { waybill: shoes, weight: 2000 },
  )
  await actions.seeFigures({ ready: 2 })
  await actions.pickParcels()
  await actions.addAddress()
  // 1234 g and 2000 g make 3.234 kg, the weight that costs 332.5 in the consolidation tests.
  await see('Total 2 packages, Total NT$332.5')
  await button('One-click Fill').click()
  await button('Pay').click()

  // The balance is empty: the order has to wait for a recharge.
  await button('Next Step').click()
  await see('Your balance is too low, please top it up first')
  await actions.answerAlert('OK')
  await actions.topUp()
  // The pattern is anchored, so that an amount such as "NT$500" on the same screen is not taken
  // for the new balance.
  await see(/^500$/)
  await actions.back()
  await see('NT$500')
  // The form is still open with everything filled in: the member continues the same order after
  // the recharge.
  await button('Next Step').click()
  await page.waitForURL(/ParcelOrderDetail/)
  await see('Paid')
  await see('332.5NT$')
  // A single request in total means that the attempt with the empty balance was stopped before it
  // reached the back end.
  assert.equal((await dev('/dev/calls?path=createOrder/v2')).length, 1)
  // The code is created by the back end, so it has to be read from the screen to let the warehouse
  // ship this order.
  const orderCode = (await page
    .getByText(/^JY\d+$/)
    .first()
    .textContent())!

  await actions.back()
  // The shipped parcels must have left the selection of the list.
  await see('0 Piece')
  await actions.back()
  // 500 - 332.5 = 167.5. The parcels no longer count as ready, because the omitted figures must be
  // zero.
  await actions.seeFigures({ shipments: 1, balance: '167.5' })

  await actions.returnAfter('/dev/orders/ship', { orderCode, tailWaybillNo: 'TW900100200' })
  await page.getByText('Shipments', { exact: true }).first().click()
  await tab('All(1)').waitFor()
  await see('Packed and left the warehouse')
  await button('Details').click()
  await button(/TW900100200/).click()
  await see('Packed and left the warehouse')
  await actions.back()
  await button('Confirm Receipt').click()
  await actions.answerAlert('Confirm')
  await see('Completed')
  // A receipt can be confirmed only once, so the button must be gone.
  assert.equal(await button('Confirm Receipt').count(), 0)

  await actions.back(2)
  await tab('My').click()
  await page.getByText('Balance', { exact: true }).last().click()
  // The history of the balance must show both movements, the order and the recharge, and the
  // balance that results from them.
  await see('-332.5')
  await see('+500')
  await see(/Account Balance: 167\.5/)
})

testJourney('an order that is weighed first is paid later from the order list', async (visitor, actions) => {
  const { page, dev, signIn } = visitor
  const { button, see, tab } = actions
  // The back end sends numbers and booleans as strings. The test above covers the usual format.
  await dev('/dev/texts', {})
  // The parcels already have declared items. They are stored after the sign-in but before the app
  // is opened again.
  const parcels = waybills.map((firstWaybillNo, index) => ({
    id: 800 + index,
    firstWaybillNo,
    packageStatus: '120',
    warehouseCode: 'QVYT-SZ',
    grossWeight: 1000,
    memberPackageDetailList: [{ itemName: 'Cable', itemEnName: 'Cable', itemQty: '1', itemPrice: '10' }],
  }))
  await signIn('demo02')
  await actions.returnAfter('/dev/data', { account: 'demo02', parcels, funds: [{ fundBalance: 500 }] })
  await actions.seeFigures({ ready: 2, balance: '500' })
  await actions.pickParcels()
  await actions.addAddress()
  await page.getByRole('radio', { name: /Remove outer boxes/ }).click()
  await button('One-click Fill').click()
  await button('Next Step').click()
  await page.waitForURL(/InitiationOfConsolidationStepUnPay3/)
  const orderCode = (await page.getByText(/^JY\d+$/).textContent())!
  await actions.back(2)
  // The unpaid order counts as a shipment and as one to pay, while the balance is still the full
  // 500.
  await actions.seeFigures({ toPay: 1, shipments: 1, balance: '500' })

  // The warehouse sets the weight, and only then is there an amount to pay. 3.1 kg cost 332.5 like
  // 3.234 kg, as both count as 3.5 kg.
  await actions.returnAfter('/dev/orders/payable', { orderCode, weight: 3100 })
  await page.getByText('To pay', { exact: true }).first().click()
  await tab('All(1)').waitFor()
  await button('Pay').click()
  // The balance appears before the payment is confirmed, so the second "Pay" belongs to the
  // payment and not to the list.
  await see('NT$500')
  await button('Pay').click()
  await see('Payment successful')
  await actions.answerAlert('OK')
  await page.getByRole('tab', { name: 'Order', exact: true }).click()
  await button('Details').waitFor()
  assert.equal(await button('Pay').count(), 0)
  await actions.back(2)
  // Nothing is left to pay, and the balance has gone down by 332.5 exactly once.
  await actions.seeFigures({ shipments: 1, balance: '167.5' })
})
