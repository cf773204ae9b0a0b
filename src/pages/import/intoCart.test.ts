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

/** Our cart, as the back end has it: pieces by item. */
let cart: Record<string, number>
let sent: string[]
let course: { refuses: string; addsSome?: boolean; losesAnswers?: boolean; losesSight?: boolean }
let isInSight: boolean

beforeAll(() => initLanguage('en'))
beforeEach(() => {
  localStorage.clear()
  cart = { tea: 2 }
  sent = []
  course = { refuses: 'gone' }
  isInSight = true
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})
mallApi.tbGlobalItemsToCartList = async () => {
  if (!isInSight) throw lost
  const dataList = Object.entries(cart).map(([itemId, quantity]) => ({ ...line(itemId, quantity) }))
  return { success: true, data: { dataList, totalRecord: dataList.length } }
}
mallApi.tbGlobalAddItemsToCart = async (given) => {
  const lines = given?.param ?? []
  sent.push(lines.map(({ itemId }) => itemId).join(' '))
  const refused = lines.findIndex(({ itemId }) => course.refuses && String(itemId).includes(course.refuses))
  const taken = refused < 0 ? lines : course.addsSome ? lines.slice(0, refused) : []
  for (const { itemId, quantity } of taken) cart[itemId] = (cart[itemId] ?? 0) + quantity
  isInSight = !course.losesSight
  if (course.losesAnswers) throw lost
  return refused < 0 ? { success: true } : { success: false, msg: 'Not sold' }
}
const put = (...lines: MallCartAddItem[]) => runTimersUntil(importIntoCart(lines))

test.each([
  ['none is taken with it', false, ['tea cup gone hat', 'tea cup', 'gone hat', 'gone', 'hat']],
  ['those before it are', true, ['tea cup gone hat', 'gone hat', 'gone', 'hat']],
])('a line that is refused keeps none of the others out: %s', async (_, addsSome, requests) => {
  course.addsSome = addsSome
  const { refused, end } = await put(line('tea'), line('cup', 3), line('gone'), line('hat'))
  expect(cart).toEqual({ tea: 3, cup: 3, hat: 1 })
  expect(importedLines().sort()).toEqual(keys('cup', 'hat', 'tea'))
  expect(refused.map(({ line: { itemId }, reply }) => [itemId, reply.msg])).toEqual([['gone', 'Not sold']])
  expect([sent, end]).toEqual([requests, undefined])
})

test('a lost answer doubles nothing, whatever is chosen next', async () => {
  course.losesAnswers = true
  expect(await put(line('tea'), line('cup'))).toEqual({ refused: [] })
  course.losesSight = true
  expect(await put(line('hat'), line('bag'))).toMatchObject({ end: { outcome: 'unknown' } })
  expect(importedLines()).toEqual(keys('tea', 'cup'))
  course = { refuses: '' }
  isInSight = true
  expect(await put(line('bag'), line('pen'))).toEqual({ refused: [] })
  expect(importedLines()).toEqual(keys('tea', 'cup', 'hat', 'bag', 'pen'))
  expect(cart).toEqual({ tea: 3, cup: 1, hat: 1, bag: 1, pen: 1 })
})

test('who opens the import anew while it is at work, and chooses the same, gets nothing twice', async () => {
  const lines = [line('gone'), line('cup'), line('hat')]
  await runTimersUntil(Promise.all([importIntoCart(lines), importIntoCart(lines)]))
  expect(cart).toEqual({ tea: 2, cup: 1, hat: 1 })
})

test.each([
  ['the first nine', (place: number) => place < 9],
  ['every other', (place: number) => place % 2 === 0],
])('a long cart gives all that can be had, and names what is gone: %s', async (_, isGone) => {
  const lines = Array.from({ length: 40 }, (_, place) => line(`${isGone(place) ? 'gone' : 'tea'} ${place}`))
  const gone = lines.filter((_, place) => isGone(place))
  const { refused, end } = await put(...lines)
  expect([Object.keys(cart).length, end]).toEqual([1 + lines.length - gone.length, undefined])
  expect(refused.map(({ line }) => line)).toEqual(gone)
})

test('what refuses everything is not asked about each line', async () => {
  const { end } = await put(...Array.from({ length: 40 }, (_, place) => line(`gone ${place}`)))
  expect([cart, end?.outcome]).toEqual([{ tea: 2 }, 'refused'])
  expect(sent.length).toBeLessThan(10)
})
