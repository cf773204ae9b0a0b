import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { initLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallCartAddItem } from '@/services/mallApi/types'

import { importedLines, importIntoCart } from './intoCart'

jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.useFakeTimers()

const line = (itemId: string, quantity = 1): MallCartAddItem => ({
  itemId,
  itemSkuId: '0',
  quantity,
  origin: 1,
})
const keys = (...ids: string[]) => ids.map((id) => `${id}:0`)
const lost = new RequestError('Network Error', 0, '/')

/** The app's cart in the back end: quantity by item. */
let cart: Record<string, number>
let sent: string[]
let backend: { rejectedId: string; addsOthers?: boolean; losesResponses?: boolean; hidesCart?: boolean }
let isCartVisible: boolean

beforeAll(() => initLanguage('en'))
beforeEach(() => {
  localStorage.clear()
  cart = { tea: 2 }
  sent = []
  backend = { rejectedId: 'gone' }
  isCartVisible = true
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
mallApi.tbGlobalItemsToCartList = async () => {
  if (!isCartVisible) throw lost
  const dataList = Object.entries(cart).map(([itemId, quantity]) => ({ ...line(itemId, quantity) }))
  return { success: true, data: { dataList, totalRecord: dataList.length } }
}
mallApi.tbGlobalAddItemsToCart = async (input) => {
  const lines = input?.param ?? []
  sent.push(lines.map(({ itemId }) => itemId).join(' '))
  const rejectedIndex = lines.findIndex(
    ({ itemId }) => backend.rejectedId && String(itemId).includes(backend.rejectedId),
  )
  const added = rejectedIndex < 0 ? lines : backend.addsOthers ? lines.slice(0, rejectedIndex) : []
  for (const { itemId, quantity } of added) cart[itemId] = (cart[itemId] ?? 0) + quantity
  isCartVisible = !backend.hidesCart
  if (backend.losesResponses) throw lost
  return rejectedIndex < 0 ? { success: true } : { success: false, msg: 'Not sold' }
}
const runImport = (...lines: MallCartAddItem[]) => runTimersUntil(importIntoCart(lines))

test.each([
  [
    'the back end adds no line of the request',
    false,
    ['tea cup gone hat', 'tea cup', 'gone hat', 'gone', 'hat'],
  ],
  [
    'the back end adds the lines before the unavailable one',
    true,
    ['tea cup gone hat', 'gone hat', 'gone', 'hat'],
  ],
])('adds the other lines if one is unavailable: %s', async (_, addsOthers, requests) => {
  backend.addsOthers = addsOthers
  const { rejected, stoppedBy } = await runImport(line('tea'), line('cup', 3), line('gone'), line('hat'))
  expect(cart).toEqual({ tea: 3, cup: 3, hat: 1 })
  expect(importedLines().sort()).toEqual(keys('cup', 'hat', 'tea'))
  expect(rejected.map(({ line: { itemId }, reply }) => [itemId, reply.msg])).toEqual([['gone', 'Not sold']])
  expect([sent, stoppedBy]).toEqual([requests, undefined])
})

test('adds no line twice after lost responses, whichever lines are selected next', async () => {
  backend.losesResponses = true
  expect(await runImport(line('tea'), line('cup'))).toEqual({ rejected: [] })
  backend.hidesCart = true
  expect(await runImport(line('hat'), line('bag'))).toMatchObject({ stoppedBy: { outcome: 'unknown' } })
  expect(importedLines()).toEqual(keys('tea', 'cup'))
  backend = { rejectedId: '' }
  isCartVisible = true
  expect(await runImport(line('bag'), line('pen'))).toEqual({ rejected: [] })
  expect(importedLines()).toEqual(keys('tea', 'cup', 'hat', 'bag', 'pen'))
  expect(cart).toEqual({ tea: 3, cup: 1, hat: 1, bag: 1, pen: 1 })
})

test('adds no line twice if an import is reopened and repeated while it is still running', async () => {
  const lines = [line('gone'), line('cup'), line('hat')]
  await runTimersUntil(Promise.all([importIntoCart(lines), importIntoCart(lines)]))
  expect(cart).toEqual({ tea: 2, cup: 1, hat: 1 })
})

test.each([
  ['the first nine lines are unavailable', (place: number) => place < 9],
  ['every other line is unavailable', (place: number) => place % 2 === 0],
])('adds the available lines of a long cart and reports the others: %s', async (_, isGone) => {
  const lines = Array.from({ length: 40 }, (_, place) => line(`${isGone(place) ? 'gone' : 'tea'} ${place}`))
  const gone = lines.filter((_, place) => isGone(place))
  const { rejected, stoppedBy } = await runImport(...lines)
  expect([Object.keys(cart).length, stoppedBy]).toEqual([1 + lines.length - gone.length, undefined])
  expect(rejected.map(({ line }) => line)).toEqual(gone)
})

test('stops after a few requests if every line gets an error response', async () => {
  const { stoppedBy } = await runImport(...Array.from({ length: 40 }, (_, place) => line(`gone ${place}`)))
  expect([cart, stoppedBy?.outcome]).toEqual([{ tea: 2 }, 'refused'])
  expect(sent.length).toBeLessThan(10)
})
