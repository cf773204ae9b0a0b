/*
 * Checks that the mock server knows the paths which the app's code requests. With the operation
 * factory mocked, an entry of the API tables is reduced to its path, and it counts as used if its
 * name follows a dot somewhere in the source outside `services`. The used paths are then compared
 * with the route keys of the features, whatever the method.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import { features } from './features'

interface Row {
  path: string | ((given: object) => string)
}

/** Stands for `get` and `post`: keeps only the path of an operation. */
const mockRow = (path: Row['path']): Row => ({ path })
jest.mock('@/services/operation', () => ({ createOperations: () => ({ get: mockRow, post: mockRow }) }))

const source = join(__dirname, '../src')
const code = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.') && !file.startsWith('services'))
  .map((file) => readFileSync(join(source, file), 'utf8'))
  .join()

/** Without a route: native sign-ins, live streams, and `isCollect`, which the screens only use as a field name. */
const unanswered = ['lineLogin', 'wechatLogin', 'queryDealerShopLiveInfoList', 'isCollect']

test('the mock server has a route for every request that the screens send', () => {
  const answers = features.flatMap(({ main, mall }) => Object.keys({ ...main, ...mall }))
  const isAnswered = (address: string) =>
    answers.some((answer) => {
      // `GET /a/` becomes `/a/`, which then matches `/a/1`.
      const known = answer.replace('GET ', '')
      return known.endsWith('/') ? address.startsWith(known) : address === known
    })
  const { mainApi } = jest.requireActual('@/services/mainApi')
  const { mallApi } = jest.requireActual('@/services/mallApi')
  const calls = Object.entries({ ...mainApi, ...mallApi } as Record<string, Row>)
    .filter(([name, { path }]) => path && new RegExp(`\\.${name}\\b`).test(code))
    .map(([name, { path }]) => ({ name, address: typeof path === 'function' ? path({ id: 1 }) : path }))
  expect(calls.length).toBeGreaterThan(100)
  const lost = calls.filter(
    ({ address }) => !isAnswered(address.replace(/^https?:\/\/[^/]+\/api/, '').split('?')[0]),
  )
  // The order counts too: names from `mainApi` come before those that only `mallApi` has. An
  // operation that gets a route must leave `unanswered`, or the test fails.
  expect(lost.map(({ name }) => name)).toEqual(unanswered)
})
