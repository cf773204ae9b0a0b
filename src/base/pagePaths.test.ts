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
])('the route of the path %p is %p', (path, route) => expect(getPageName(path)).toBe(route))

test('has a different path for each route', () => {
  expect(new Set(Object.values(pageMap)).size).toBe(Object.keys(pageMap).length)
  expect(Object.keys(pageMap).every((path) => path.startsWith('/'))).toBe(true)
  expect(pageScreensConfig.Login).toBe('apph5/pages/loginSon/qzlogin')
})
