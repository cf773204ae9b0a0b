import { pageScreensConfig } from '@/base/pagePaths'

import { screens } from './screens'
import { stackRoutes } from './stackRoutes'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

const routes: string[] = stackRoutes.map(({ name }) => name)

test('every route opens a screen, and every address a route', () => {
  expect(routes.filter((name) => name !== 'MainTabs' && !screens[name])).toEqual([])
  const unrouted = Object.keys(pageScreensConfig).filter((name) => !routes.includes(name))
  expect(unrouted).toEqual([])
  expect(new Set(routes).size).toBe(routes.length)
})
