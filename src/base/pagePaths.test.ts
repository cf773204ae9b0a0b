import { getPageName, pageMap, pageScreensConfig } from './pagePaths'

test.each([
  ['/', 'Home'],
  ['/pages/tabBar/user/index', 'Profile'],
  ['/pages/tabBar/parcel/OrderList', 'Order'],
  ['/pages/mall/cartlist', 'CartList'],
  ['/PAGES/ACTIVE/DETAIL', 'ActiveDetailPage'],
  ['/pages/userPages/recharge/index', 'Recharge1'],
  ['', undefined],
  ['/apph5/pages/mall/CartList', undefined],
  ['pages/mall/CartList', undefined],
  ['/pages/mall/CartList/', undefined],
  ['/pages/mall/CartList?id=1', undefined],
])('%s leads to %s', (path, route) => expect(getPageName(path)).toBe(route))

test('every route of the table has its own path', () => {
  expect(Object.keys(pageMap)).toHaveLength(112)
  expect(new Set(Object.values(pageMap)).size).toBe(112)
  expect(Object.keys(pageMap).every((path) => path.startsWith('/'))).toBe(true)
  expect(Object.keys(pageScreensConfig)).toHaveLength(108)
  expect(pageScreensConfig.Login).toBe('apph5/pages/loginSon/qzlogin')
})
