import { serviceAgreement } from '@/config/site'

import { linking } from './linking.web'

const { getStateFromPath, getPathFromState, config } = linking

test.each([
  ['/apph5/pages/collectiveTransport/ParcelList?status=120', 'PackageList'],
  // Tabs that this client does not show, and pages that have moved.
  ['/apph5/pages/tabBar/parcel/index', 'PackageList', '/apph5/pages/collectiveTransport/ParcelList'],
  [
    '/apph5/pages/tabBar/parcel/OrderList?a=1',
    'OrderPage',
    '/apph5/pages/collectiveTransport/ParcelOrderList?a=1',
  ],
  [
    '/apph5/pages/userPages/collectiveTransport/ShippingQuotes',
    'Calculation',
    '/apph5/pages/collectiveTransport/ShippingQuotes',
  ],
  ['/apph5/pages/tabBar/user/index', 'MainTabs'],
  ['/apph5/OfflineApplyRecord', 'OfflineApplyRecord'],
  ['/apph5/', 'MainTabs', '/apph5'],
  ['/apph5/NoticesList', 'NoticesList'],
])('%s opens %s and leaves a whole address behind', (address, route, shown = address) => {
  const state = getStateFromPath!(address, config as never)!
  expect(state.routes.at(-1)!.name).toBe(route)
  expect(getPathFromState!(state, config as never)).toBe(shown)
})

test.each([
  [serviceAgreement, 'WebView'],
  ['https://elsewhere.example/static/agreement.html', 'MainTabs'],
  [`https://elsewhere.example/?${serviceAgreement}`, 'MainTabs'],
])('an address shows only pages of the client’s own: %s', (url, route) => {
  const state = getStateFromPath!(`/apph5/WebView?url=${encodeURIComponent(url)}`, config as never)!
  expect(state.routes.at(-1)!.name).toBe(route)
})
