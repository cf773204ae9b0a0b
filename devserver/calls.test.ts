import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import { features } from './features'

interface Row {
  path: string | ((given: object) => string)
}

/** In place of an operation: only what its table says of its address. */
const mockRow = (path: Row['path']): Row => ({ path })
jest.mock('@/services/operation', () => ({ createOperations: () => ({ get: mockRow, post: mockRow }) }))

const source = join(__dirname, '../src')
const code = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.') && !file.startsWith('services'))
  .map((file) => readFileSync(join(source, file), 'utf8'))
  .join()

/** Calls without an answer: sign-ins of phones alone, and what no screen of this client shows. */
const unanswered = ['lineLogin', 'wechatLogin', 'queryDealerShopLiveInfoList', 'isCollect']

test('what screens ask for is answered here under the same address', () => {
  const answers = features.flatMap(({ main, mall }) => Object.keys({ ...main, ...mall }))
  const isAnswered = (address: string) =>
    answers.some((answer) => {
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
  expect(lost.map(({ name }) => name)).toEqual(unanswered)
})
