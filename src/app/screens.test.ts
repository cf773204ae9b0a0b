/*
 * Compares the names of the routes and the screens in both directions.
 */
import { screens } from './screens'
import { stackRoutes } from './stackRoutes'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

test('every route has a screen, and every screen a route', () => {
  const routes = stackRoutes.map(({ name }) => name).filter((name) => name !== 'MainTabs')
  // Both lists are sorted, so only names count, and a route listed twice fails, too.
  expect(routes.sort()).toEqual(Object.keys(screens).sort())
})
