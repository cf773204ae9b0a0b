/*
 * Follows members through invoices and support tickets and checks that slow or lost responses
 * neither repeat a request nor leave a stale screen. Double clicks and faults provoke such cases,
 * and the recorded calls show what was sent. The approval of an invoice is given through `dev` and
 * appears after a reload.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
)

test('a member applies for an invoice once, follows it and opens the PDF', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/invoice/InvoiceIssue')
  await page.getByText('NT$8000').waitFor()
  await page.getByText('Next', { exact: true }).click()

  // The form starts with the default buyer. Changes by the member must survive a visit to another screen.
  await page.getByRole('radio', { name: 'Individual / Non-business' }).click()
  await page.getByLabel('Invoice Title', { exact: true }).fill('Wang')
  await page.getByLabel('Email', { exact: true }).fill('wang@example.com')
  await page.getByText('View Details').click()
  await page.getByText('Invoice Order Details').waitFor()
  await page.goBack()
  await page.getByText('Submit Application').waitFor()

  // The application is filed although its response gets lost. Together with the double click this
  // could send it twice, but a single call must be recorded.
  await dev('/dev/fault', { path: 'invoiceApplyRecord/create', drop: 'after' })
  await page.getByText('Submit Application').dblclick()
  await page.getByText('No data currently').waitFor()
  const filed = await dev('/dev/calls?path=invoiceApplyRecord/create')
  assert.equal(filed.length, 1)
  assert.equal(filed[0].body.applyAmount, 8000)
  assert.equal(filed[0].body.titleSnapshot.titleName, 'Wang')
  assert.equal(filed[0].body.titleSnapshot.taxNumber, '')

  await page.getByText('Invoice History').click()
  await page.getByText('Pending Review').click()
  await page.getByText('5orders').waitFor()
  // The approval and the name of the PDF both need the id, which the test takes from the URL.
  const id = new URL(page.url()).searchParams.get('id')
  await dev('/dev/review', { id, approve: true })
  await page.reload()
  // Listening starts before the click, or a quick download would be missed.
  const download = page.waitForEvent('download')
  await page.getByText('View Invoice').click()
  assert.equal((await download).suggestedFilename(), `invoice-${id}.pdf`)
})

test('a ticket is sent with its images, and each thread shows its own messages', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/feedback/Feedback')
  await page.getByText('create', { exact: true }).click()
  await page.getByLabel('Please enter title').fill(' Wet box ')
  // Waits for as many Delete buttons as there are images: index 0 after the first, index 1 after
  // the second. The second upload thus starts when the first image is in the form.
  for (const count of [1, 2]) {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Add' }).click()
    await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: png })
    await page
      .getByRole('button', { name: 'Delete' })
      .nth(count - 1)
      .waitFor()
  }
  await page.getByRole('button', { name: 'Delete' }).first().click()
  await page.getByText('Submit', { exact: true }).dblclick()
  await page.getByText('Wet box').waitFor()
  const [created, ...more] = await dev('/dev/calls?path=feedback/create')
  assert.deepEqual(more, [])
  const { picUrls, appType, ...ticket } = created.body
  assert.deepEqual(ticket, { title: 'Wet box', memberCode: 'HT501', shopId: '1001' })
  // Of two images one was deleted, so a single URL must be left. A comma would mean a second one.
  assert.match(picUrls, /^https?:[^,]+$/)

  await page.getByText('The outer box was damaged').click()
  await page.getByText('Could you pack the next one more firmly?').waitFor()
  await page.getByRole('button', { name: 'Close', exact: true }).click()
  // While the messages of the second thread are loading, those of the first must already be gone.
  // Without the delay, the count could be taken after the new messages had replaced them.
  await dev('/dev/fault', { path: 'message/list', delay: 800 })
  await page.getByText('Wet box').click()
  await page.getByLabel('Type a message...').fill(' Any news? ')
  assert.equal(await page.getByText('Could you pack the next one more firmly?').count(), 0)
  await page.getByText('Send', { exact: true }).dblclick()
  await page.getByText('Any news?', { exact: true }).waitFor()
  const sent = await dev('/dev/calls?path=message/create')
  assert.deepEqual(
    sent.map(({ body }: any) => body.message),
    ['Any news?'],
  )
})

test('a deleted buyer disappears from the list although the member left the form before the response', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/invoice/InvoiceTitleList')
  const title = page.getByText('Default Title', { exact: true })
  await title.click()
  const remove = page.getByRole('button', { name: 'Delete' })
  await remove.waitFor()
  await dev('/dev/fault', { path: '/invoiceTitle/', delay: 1000 })
  await remove.click()
  await page.goBack()
  // The deletion is still under way, so the list shows the buyer at first and has to drop it when
  // the response comes.
  await title.waitFor()
  await page.getByText('Deleted successfully').waitFor()
  await title.waitFor({ state: 'detached' })
})
