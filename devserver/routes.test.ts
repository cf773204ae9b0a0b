import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import { features } from './features'

interface Row {
  path: string | ((input: object) => string)
}

/** Replaces `get` and `post`: keeps only the path of an operation. */
const mockRow = (path: Row['path']): Row => ({ path })
jest.mock('@/services/operation', () => ({ createOperations: () => ({ get: mockRow, post: mockRow }) }))

const source = join(__dirname, '../src')
const code = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.') && !file.startsWith('services'))
  .map((file) => readFileSync(join(source, file), 'utf8'))
  .join()

/**
 * Operations without a route in the mock server: native sign-ins, live streams, and `isCollect`, which no screen sends
 * (they only use a field of that name).
 */
const unsupported = ['lineLogin', 'wechatLogin', 'queryDealerShopLiveInfoList', 'isCollect']

test('the mock server has a route for every request that the screens send', () => {
  const routes = features.flatMap(({ main, mall }) => Object.keys({ ...main, ...mall }))
  const hasRoute = (url: string) =>
    routes.some((route) => {
      const path = route.replace('GET ', '')
      return path.endsWith('/') ? url.startsWith(path) : url === path
    })
  const { mainApi } = jest.requireActual('@/services/mainApi')
  const { mallApi } = jest.requireActual('@/services/mallApi')
  const calls = Object.entries({ ...mainApi, ...mallApi } as Record<string, Row>)
    .filter(([name, { path }]) => path && new RegExp(`\\.${name}\\b`).test(code))
    .map(([name, { path }]) => ({ name, url: typeof path === 'function' ? path({ id: 1 }) : path }))
  expect(calls.length).toBeGreaterThan(100)
  const missing = calls.filter(
    ({ url }) => !hasRoute(url.replace(/^https?:\/\/[^/]+\/api/, '').split('?')[0]),
  )
  expect(missing.map(({ name }) => name)).toEqual(unsupported)
})
