/*
 * Checks the links that lead to the payment pages and back to the app, with `openURL` mocked so
 * that nothing really opens.
 */
import { Linking } from 'react-native'

import { getFetchConfigFromHtml } from './ecpayForm'
import { ecpayAppPay, jkopayAppPay } from './payProviders'
import { ecpayOrderReturnUrl, jkopayReturnUrl } from './returnPages'

// The providers only need the module to load here; a call to any API method would throw.
jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
jest.mock('@/utils/messages')

/**
 * Covers three cases at once: B has its value before its name and C has an empty value, so both
 * are left out, and the second A overwrites the first. The data is therefore just A with "3".
 */
const html = `<form method="post" action='https://pay.example/x'><input name="A" value="1">
  <input value="2" name="B"><input name="C" value=""><input type="hidden" name="A" value="3"></form>`
const site = 'http://localhost:8081/h5/static/html'

test('passes the form of ECPay to the page that posts it', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue()
  await ecpayAppPay.pay({ html })
  expect(open).toHaveBeenCalledWith(
    `${site}/ecpay.html?fetchConfig=%7B%22url%22%3A%22https%3A%2F%2Fpay.example%2Fx%22%2C%22method%22%3A%22post%22%2C%22data%22%3A%7B%22A%22%3A%223%22%7D%7D`,
  )
  // This form has an action but no method, so there is nothing to post.
  expect(getFetchConfigFromHtml('<form action="https://pay.example">')).toBeUndefined()
})

test('fails if the payment page does not open, or has an unsafe URL', async () => {
  // Drops the call recorded by the previous test, which would break the check below that nothing
  // was opened.
  const open = jest.spyOn(Linking, 'openURL').mockClear()
  expect(await jkopayAppPay.pay({})).toMatchObject({ success: false })
  expect(await jkopayAppPay.pay({ redirectUrl: 'javascript:alert(1)' })).toMatchObject({ success: false })
  expect(open).not.toHaveBeenCalled()
  // Rejects a single call, so only the next payment meets the failure.
  open.mockRejectedValueOnce(new Error('No app takes this'))
  expect(await jkopayAppPay.pay({ redirectUrl: 'jkos://pay' })).toMatchObject({ success: false })
})

test('providers return the member to the app', () => {
  // The app link is percent-encoded because it is itself a query value.
  const query = 'type=recharge&appScheme=zidevazuvizived%3A%2F%2Fto_launch%3A8080%2FopenApp&pay=true'
  expect(jkopayReturnUrl()).toBe(`${site}/ok_jkopay_callback.html?${query}`)
  expect(ecpayOrderReturnUrl(123)).toBe(`${site}/ok_ecpay_callback.html?${query}`)
})
