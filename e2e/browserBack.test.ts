import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('the browser’s Back button first closes a sheet, and only then leaves the screen', async () => {
  const { page, open, signIn, url } = await visit()
  await signIn()
  await open('/')
  const path = () => page.url().slice(url.length)
  const forecast = page.getByRole('button', { name: 'Forecast', exact: true })
  await forecast.click()
  await page.getByRole('tab', { name: 'Home' }).waitFor({ state: 'hidden' })
  const form = path()
  const sheet = page.getByRole('alertdialog').or(page.getByRole('dialog'))
  const openSheet = () => page.getByText('What is manual addition').click()

  await openSheet()
  await sheet.waitFor()
  await page.goBack()
  await sheet.waitFor({ state: 'detached' })
  assert.equal(path(), form)

  // If the sheet was closed by its own button, Back leaves the screen at once.
  await openSheet()
  await sheet.getByRole('button').last().click()
  await sheet.waitFor({ state: 'detached' })
  await page.goBack()
  await page.getByRole('tab', { name: 'Home' }).waitFor()

  // Back also closes the sheet on the first screen of a visit, instead of leaving the web app.
  await open(form.replace('/apph5', ''))
  await openSheet()
  await sheet.waitFor()
  await page.goBack()
  await sheet.waitFor({ state: 'detached' })
  assert.equal(path(), form)
  await page.goBack()
  await page.getByRole('tab', { name: 'Home' }).waitFor()

  // In a new tab there is no previous screen: the screen's own back button leads home.
  const visitor = await page.context().newPage()
  await visitor.goto(url + form)
  await visitor.getByText('What is manual addition').click()
  await visitor.getByRole('alertdialog').or(visitor.getByRole('dialog')).getByRole('button').last().click()
  await visitor.getByRole('button', { name: 'Back' }).click()
  await visitor.getByRole('tab', { name: 'Home' }).waitFor()

  // The screen's own back button also leads home after Back, when the browser still keeps a forward entry.
  await visitor.goto(`${url}/apph5/pages/collectiveTransport/ParcelList`)
  await visitor.getByRole('button', { name: 'Add' }).click()
  await visitor.getByLabel('Domestic Waybill No').waitFor()
  await visitor.goBack()
  await visitor.getByRole('button', { name: 'Add' }).waitFor()
  await visitor.getByRole('button', { name: 'Back' }).click()
  await visitor.getByRole('tab', { name: 'Home' }).waitFor()
})
