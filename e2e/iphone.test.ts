import assert from 'node:assert/strict'
import { test } from 'node:test'
import { setTimeout } from 'node:timers/promises'

import { serve } from '../devserver/main'
import { findWebKit, noWebKit } from '../scripts/browser.mjs'
import { createControl } from './browser'
import { startWebKit } from './webkit'

const skip = findWebKit() ? false : noWebKit

test(
  'in WebKit, Back leads home from a linked screen, and an order is paid once despite a reload',
  { skip },
  async () => {
    const { url, stop } = await serve(0)
    const dev = createControl(url)
    const { open, run, reload, see, waitUntilGone, press, type, end } = await startWebKit()
    const parcels = `${url}/apph5/pages/collectiveTransport/ParcelList`

    // Opens the URL like a link in a chat app: in a new window.
    await open(parcels)
    await press('Login')
    await type('Please input Account', 'demo01')
    await type('Please input Password', 'pass123')
    await press('Please read and agree first')
    await press('Login')
    await type('Please enter the graphic verification code', '8888')
    await press('Confirm')
    await press('Add')
    await see('Domestic Waybill No')
    await run('history.back()')
    await waitUntilGone('Domestic Waybill No')
    await press('Back')
    await see('Forecast')

    await open(parcels)
    await press('SF1528839904415')
    await press('Submit')
    await press('One-click Fill')
    await press('Pay')
    await dev('/dev/fault', { path: 'qzUserOrder/pay', delay: 8000 })
    const payments = () => dev('/dev/calls?path=qzUserOrder/pay')
    await press('Next Step')
    while (!(await payments()).length) await setTimeout(50)
    await reload()
    await press('Pay Order')
    await see('Payment successful')
    assert.equal((await payments()).length, 1)
    end()
    stop()
  },
)
