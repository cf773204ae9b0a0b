/**
 * Checks the return URLs on the web, changing the mocked user agent between calls to compare an
 * ordinary browser with WeChat's.
 */
const agent = jest.spyOn(window.navigator, 'userAgent', 'get')

const { ecpayOrderReturnUrl, ecpayRechargeReturnUrl, jkopayReturnUrl } =
  jest.requireActual<typeof import('./returnPages')>('./returnPages')

test('on the web, providers return to the app by URLs without a session', () => {
  const page = `${window.location.origin}/apph5`
  const order = `${page}/pages/collectiveTransport/ParcelOrderDetail?id=7&backindex=true`
  agent.mockReturnValue('Chrome')
  expect(jkopayReturnUrl()).toBe(`${page}/static/html/ok_jkopay_callback.html?type=recharge&pay=true`)
  expect(ecpayOrderReturnUrl(7)).toBe(order)
  agent.mockReturnValue('MicroMessenger')
  // The order address already has a query, so `urlToken` is joined with `&`; the income address
  // has none and gets `?`.
  expect(ecpayOrderReturnUrl(7)).toBe(`${order}&urlToken=`)
  expect(ecpayRechargeReturnUrl()).toBe(`${page}/pages/userPages/income?urlToken=`)
})
